#include "sound/library/SoundTracking.h"

#include "foundation/math/Flat.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"
#include "host/streams/TimeStreams.h"
#include "sound/library/FNSPositionUtil.h"
#include "sound/library/SoundManager.h"
#include "sound/library/VelocityEstimator.h"
#include "sound/library/channels/MusicManager.h"
#include "sound/library/channels/SEManager.h"

#include <cmath>

namespace FNSound {
namespace {

/// Milliseconds until the next such part of a beat; 0 without music.
double TimeToBeat(float part) {
    const auto music = SoundManager::Music();
    const auto beat = music ? music->PlayingBeat() : std::nullopt;
    return beat ? std::trunc(beat->Bpm / 60 * 1000 * (part - std::fmod(beat->BeatProgress, part))) : 0;
}

}  // namespace

void SoundTracking::Init(TrackedRig rig, FootStepTuning tuning) {
    m_tuning = std::move(tuning);
    if (!rig.trackingSpace) {
        return;
    }
    for (auto* const part : {&rig.centerEye, &rig.handL, &rig.handR}) {
        *part = *part ? *part : rig.trackingSpace;
    }
    m_rig = std::move(rig);
    CreateVirtualCenter();
    CreateSoundHeadObject();
    Host::Timer(m_tuning.m_sasPRENotProcess, m_tuning.m_sasCheckDuration)
        .Subscribe([this] { CheckMovement(); })
        .AddTo(this);
}

// ---- What follows the rig ----

void SoundTracking::CreateVirtualCenter() {
    const auto& space = m_rig.trackingSpace;
    const glm::vec3 hands = Host::Lerp(m_rig.handL->Position(), m_rig.handR->Position(), 0.5f);
    m_soundForwardObject = Host::SceneObject::Create("<b>[FenSound]</b> SoundForward", space);
    m_soundForwardObject->Place()->SetLocalScale(glm::vec3(0.1f));
    m_soundForwardObject->Place()->SetPosition(Host::Lerp(hands, space->Position() + 2.0f * space->Forward(), 0.25f));
}

void SoundTracking::OnFrame() {
    FollowRigMovement();
    constexpr float Inertia = 0.95f * 0.95f;
    if (!m_soundForwardObject || !m_rig.centerEye || !m_rig.handL || !m_rig.handR) {
        return;
    }
    const Host::Transform& eye = *m_rig.centerEye;
    const glm::vec3 hands = Host::Lerp(m_rig.handL->Position(), m_rig.handR->Position(), 0.5f);
    const glm::vec3 target = Host::Lerp(hands, eye.Position() + 4.0f * eye.Forward(), 0.125f);
    m_preDirection = Host::Lerp(target, m_preDirection, Inertia);
    m_preDirection.y = eye.Position().y;
    m_soundForwardObject->Place()->SetPosition(m_preDirection);
    m_soundForwardObject->Place()->LookAt(eye.Position());
}

void SoundTracking::CreateSoundHeadObject() {
    const auto head = Host::SceneObject::Create("<b>[FenSound]</b> SoundHead", Place());
    RememberHead();
    m_soundHeadVe = head->Add<VelocityEstimator>();
    m_soundHeadVe->SetAverageFrames(3, 5);
    m_soundHeadVe->BeginEstimatingVelocity();
}

void SoundTracking::RememberHead() {
    m_head = m_rig.centerEye->Position();
    m_headInRig = m_rig.trackingSpace->PointToLocal(m_head);
}

// Moves the sound head by as much as the rig has carried the player's head. What the head does by itself is no walking,
// and neither is a turn of the rig about it, a teleport, or a view that only goes up or down. Recentring moves the rig,
// but leaves the head where it is.
void SoundTracking::FollowRigMovement() {
    constexpr float RoundingError = 1e-4f;  // metres in a frame
    constexpr float HighestSpeed = 30;      // beyond it the rig was put somewhere else
    if (!m_soundHeadVe || !m_rig.trackingSpace || !m_rig.centerEye) {
        return;
    }
    const glm::vec3 byRig = Fennic::Flat(m_rig.trackingSpace->PointToWorld(m_headInRig) - m_head);
    const glm::vec3 inAll = Fennic::Flat(m_rig.centerEye->Position() - m_head);
    const glm::vec3 move = glm::length(inAll) < glm::length(byRig) ? inAll : byRig;
    const float way = glm::length(move);
    if (way > RoundingError && way <= HighestSpeed * Host::Clock::FrameTime()) {
        m_soundHeadVe->Place()->Translate(move, Host::Space::World);
    }
    RememberHead();
}

glm::vec3 SoundTracking::HeadVelocity() const {
    return m_soundHeadVe ? m_soundHeadVe->GetVelocityEstimate() : glm::vec3(0);
}

// ---- Steps ----

void SoundTracking::CheckMovement() {
    const glm::vec3 speed = glm::abs(HeadVelocity());
    const double now = Host::Clock::Time();
    if (std::max(speed.x, speed.z) > m_tuning.m_sasMoveThreshold && now + Host::Clock::Tolerance >= m_nextCheckTime) {
        m_nextCheckTime = now + m_tuning.m_sasSkipDuration;
        HorizontalMove();
    }
}

void SoundTracking::HorizontalMove() {
    const glm::vec3 velocity = HeadVelocity();
    const float speed = std::max(std::abs(velocity.x), std::abs(velocity.z));
    if (SasMode() == Enum_SASMode::OFF || m_tuning.m_sasMoveCueName.empty()) {
        return;
    }
    const float squaredSpeed = glm::dot(velocity, velocity);
    MovePlay(squaredSpeed);

    // By default from one step in 2.7 seconds down to one in 0.7. On wood, which is labelled "Light", they are slower.
    const float floor = SoundManager::Instance()->CurrentGlobalLabel("FootStepsFloor") == "Light" ? 0.23f : 1;
    const float haste = Host::Clamp((std::exp(speed * floor * m_tuning.SasMoveForceBias * 3.125f) - 1) / 150, 0, 10);
    const float wait = std::max(m_tuning.SasMoveWaitTime - haste, 0.0f);  // a leap is fast, but no two steps in one
    if (Host::Clock::Time() - m_lastFootStepTime > wait * 0.2) {
        PlayStepOf(squaredSpeed, 1);
    }
}

/// One more step when the player turns back.
void SoundTracking::MovePlay(float squaredSpeed) {
    if (m_soundHeadVe->IsChangeDirection() && Host::Clock::Time() > m_movePlayTime &&
        squaredSpeed >= m_tuning.MovePlayMagnitudeLow) {
        m_movePlayTime = Host::Clock::Time() + m_tuning.MovePlayCoolTime;
        PlayStepOf(squaredSpeed, 0.75f);
    }
}

/// `loudest` is the part of the highest volume that this step can reach.
void SoundTracking::PlayStepOf(float squaredSpeed, float loudest) {
    if (m_tuning.MovePlayUseFaderEndVaue) {
        m_tuning.EndFadeValue = FNSPositionUtil::Map(m_tuning.MovePlayMagnitudeLow, m_tuning.MovePlayMagnitudeHi,
                                                     m_tuning.MovePlayUseFaderEndVaueLow,
                                                     m_tuning.MovePlayUseFaderEndVaueHi * loudest, squaredSpeed);
    }
    m_lastFootStepTime = Host::Clock::Time();
    PlaySASFootStep();
}

void SoundTracking::PlaySASFootStep() {
    if (!SoundManager::Instance()->OmitMovePlayback()) {
        PlayOnBeatAsync(0.0625f, m_tuning.m_sasMoveCueName).Forget();
    }
}

void SoundTracking::PlaySASDuck() {
    m_tuning.EndFadeValue = 1;
    PlayOnBeatAsync(0.25f, m_tuning.m_sasDuckCueName).Forget();
}

Host::Task<> SoundTracking::PlayOnBeatAsync(float part, std::string cueName) {
    if (const double milliseconds = TimeToBeat(part); milliseconds > 0) {
        co_await Host::Delay(milliseconds / 1000, Lifetime());
    }
    m_footSteps.Publish();
    SoundManager::SE()->PlayFoot3DPos(cueName, SEManager::PLAYER_ID_SASFootSteps, 0, FadeType::Volume,
                                      m_tuning.EndFadeValue, true, 0);
}

}  // namespace FNSound
