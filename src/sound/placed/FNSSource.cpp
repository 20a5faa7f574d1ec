/*
 * Turns calls, enabling, movement and contacts with the listener into requests to the
 * SoundManager. Each start goes through Request, which sends the object's instance id, and
 * StopSound and OnDestroyed use the same id to stop the sounds. A source enabled while its cue is
 * already playing only marks itself as waiting. When a looping source is destroyed, it looks for
 * such a waiting source and lets it take the loop over.
 */
#include "sound/placed/FNSSource.h"

#include "host/frame/Clock.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"
#include "sound/library/FNSPositionUtil.h"
#include "sound/library/FNSoundListener.h"
#include "sound/library/SoundManager.h"
#include "sound/library/VelocityEstimator.h"
#include "sound/library/channels/SEManager.h"

#include <glm/geometric.hpp>

#include <algorithm>

namespace FNSound {

// ---- Playing ----

std::string FNSSource::GetLanguageCueName() const {
    // The resolved name serves to compare cues. Request sends the raw PlayCue along with the flag
    // instead.
    return ChangeLanguageFromSuffix ? SoundManager::CueInLanguage(PlayCue) : PlayCue;
}

void FNSSource::PlaySound() {
    Request(false);
}

// A takeover ignores the authored PlayerId and forces Monophonic, so that a cue that is already
// playing goes on instead of starting a second time. The waiting mark is cleared before the
// checks, so even a request that is dropped ends the wait.
void FNSSource::Request(bool isTakingOver) {
    m_waitsForItsTurn = false;
    if (!SoundManager::HasInstance() || PlayCue.empty() ||
        (OmitPlaybackWhileLoading && SoundManager::Instance()->OmitMovePlayback())) {
        return;
    }
    SoundManager::Instance()->FnsSourcePlaySe3D({
        .FnsSourceUniqId = Self()->InstanceId(),
        .CueName = PlayCue,
        .FnsTransform = Place(),
        .PlayerId = isTakingOver ? SEManager::PLAYER_ID_DYNAMIC : PlayerId,
        .StartTime = ResumePlay ? m_lastTime : StartTime,
        .FadeinTimeSec = OmitFadeinChange ? -1 : FadeinTimeSec,
        .FadeinType = FadeinType,
        .EndFadeValue = EndFadeValue,
        .Occlusion = OmitOcclusionChange ? -1 : Occlusion,
        .FadeoutTimeSec = FadeoutTimeSec,
        .FadeoutType = FadeoutType,
        .Monophonic = Monophonic || isTakingOver,
        .ChangeLanguageFromSuffix = ChangeLanguageFromSuffix,
    });
}

// Also gives up the wait: a source that was told to stop can no longer inherit a loop.
void FNSSource::StopSound() {
    m_waitsForItsTurn = false;
    if (SoundManager::HasInstance() && !PlayCue.empty()) {
        SoundManager::Instance()->FnsSourceStopSe3D(Self()->InstanceId());
    }
}

void FNSSource::OnDestroyed() {
    if (!SoundManager::HasInstance()) {
        return;
    }
    const std::uint32_t id = Self()->InstanceId();
    // The heir has to ask while the loop is still playing. If the loops were stopped first, its
    // monophonic request would find nothing to continue.
    if (SoundManager::Instance()->IsFnsSourceLooping(id)) {
        if (const auto heir = FindHeir()) {
            heir->Request(true);
        }
    }
    SoundManager::Instance()->FnsSourceStopLoops(id);
}

// Returns the first match, or null. Names are compared after the language is applied, so with
// English spoken, "X_ja" with the language flag matches a plain "X_en". Other waiting sources keep
// their mark, so the loop can be passed on again when the heir is destroyed.
Host::Ref<FNSSource> FNSSource::FindHeir() const {
    for (const auto& other : Host::SceneObject::FindAll<FNSSource>()) {
        if (other != this && other->m_waitsForItsTurn && other->IsActiveAndEnabled() &&
            other->GetLanguageCueName() == GetLanguageCueName()) {
            return other;
        }
    }
    return nullptr;
}

// ---- By itself ----

void FNSSource::OnEnabled() {
    m_enableTime = Host::Clock::Time();
    if (PlayOnMove && !MoveVelocityEstimator) {
        AttachEstimator();
        return;
    }
    m_lastTime = StartTime;
    const auto effects = SoundManager::SE();
    // A player that is fading out does not count, since its sound is about to end; this source
    // then starts its own.
    const auto goesOn = [cueName = GetLanguageCueName()](const Host::Ref<FNSound3D>& player) {
        return player->IsPlaying(cueName) && !player->FnSoundFade().IsFadingOut();
    };
    m_waitsForItsTurn = PlayOnEnable && effects && std::ranges::any_of(effects->FNSound3DList(), goesOn);
    if (PlayOnEnable && !m_waitsForItsTurn) {
        PlaySound();
    }
}

// An estimator already on the object is used with the settings it has. Only a newly added one is
// configured and started here.
void FNSSource::AttachEstimator() {
    MoveVelocityEstimator = Self()->Get<VelocityEstimator>();
    if (!MoveVelocityEstimator) {
        MoveVelocityEstimator = Self()->Add<VelocityEstimator>();
        MoveVelocityEstimator->SetAverageFrames(3, 5);
        MoveVelocityEstimator->BeginEstimatingVelocity();
    }
}

void FNSSource::OnFrame() {
    // Counted from the latest enabling: a source enabled at 10 seconds ignores movement until 16.
    constexpr double SecondsOfRest = 6;  // while the scene settles
    if (!MoveVelocityEstimator || Host::Clock::Time() < m_enableTime + SecondsOfRest) {
        return;
    }
    if (PlayOnMove && MoveVelocityEstimator->IsChangeDirection()) {
        const glm::vec3 velocity = MoveVelocityEstimator->GetVelocityEstimate();
        // The square of the speed, which saves a root. The default lower limit of 1.7 is thus a
        // speed of about 1.3.
        const float speed = glm::dot(velocity, velocity);
        if (speed >= MovePlayMagnitudeLow) {
            PlayMoving(MovePlayUseFaderEndVaue
                           ? FNSPositionUtil::Map(MovePlayMagnitudeLow, MovePlayMagnitudeHi, MovePlayUseFaderEndVaueLow,
                                                  MovePlayUseFaderEndVaueHi, speed)
                           : EndFadeValue,
                       MovePlayCoolTime);
        }
    }
    if (PlayOnRotate) {
        // Unlike the movement above, this value is compared as it comes, without squaring.
        const float speed = MoveVelocityEstimator->AngularVelocityMagnitude();
        if (speed > RotatePlayMagnitudeLow) {
            PlayMoving(RotatePlayUseFaderEndVaue
                           ? FNSPositionUtil::Map(RotatePlayMagnitudeLow, RotatePlayMagnitudeHi,
                                                  RotatePlayUseFaderEndVaueLow, RotatePlayUseFaderEndVaueHi, speed)
                           : EndFadeValue,
                       RotatePlayCoolTime);
        }
    }
}

// Movement and rotation share one cool-down, set by whichever played last. With the defaults, a
// movement sound at 10 seconds blocks both until 10.2, a rotation sound only until 10.02. The
// volume is written into EndFadeValue, so later calls of PlaySound use it too.
void FNSSource::PlayMoving(float endFadeValue, float coolTime) {
    if (Host::Clock::Time() > m_movePlayTime) {
        EndFadeValue = endFadeValue;
        PlaySound();
        m_movePlayTime = Host::Clock::Time() + coolTime;
    }
}

// ---- Near the listener ----

bool FNSSource::ReactsTo(const Host::Ref<Host::Collider>& other) const {
    return !DisablePlayAndStopDueToColliderReaction && other->Self()->Tag() == FNSoundListener::SoundTag;
}

void FNSSource::OnEntered(const Host::Ref<Host::Collider>& other) {
    if (!ReactsTo(other)) {
        return;
    }
    if (const auto logic = FNSoundListenerLogic::Current()) {
        for (const auto& source : std::vector(logic->FnsSources)) {
            // Sources with the same player give way to the one entered last. A negative PlayerId
            // names no fixed player, so such sources stop nobody.
            if (source && PlayerId >= 0 && source->PlayerId == PlayerId) {
                source->StopSound();
            }
        }
        logic->FnsSources.emplace_back(this);
    }
    PlaySound();
}

void FNSSource::OnLeft(const Host::Ref<Host::Collider>& other) {
    if (!ReactsTo(other)) {
        return;
    }
    StopSound();
    if (const auto logic = FNSoundListenerLogic::Current()) {
        // Erases a single entry, because OnEntered adds one for each contact without looking for
        // duplicates.
        const auto own = std::ranges::find(logic->FnsSources, Host::Ref<FNSSource>(this));
        if (own != logic->FnsSources.end()) {
            logic->FnsSources.erase(own);
        }
    }
}

}  // namespace FNSound
