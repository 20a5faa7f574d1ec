#include "sound/library/SoundTracking.h"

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

void SoundTracking::Init(TrackedRig rig, float moveThreshold) {
    constexpr double SecondsOfRest = 2;
    constexpr double SecondsBetweenChecks = 0.016;
    if (!rig.trackingSpace) {
        return;
    }
    for (auto* const part : {&rig.centerEye, &rig.handL, &rig.handR}) {
        *part = *part ? *part : rig.trackingSpace;
    }
    m_rig = std::move(rig);
    CreateVirtualCenter();
    CreateSoundHeadObject();
    Host::Timer(SecondsOfRest, SecondsBetweenChecks)
        .Where([this, moveThreshold] {
            const glm::vec3 speed = glm::abs(HeadVelocity());
            return std::max(speed.x, speed.z) > moveThreshold;
        })
        .Subscribe([this] { HorizontalMove(); })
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
    const auto head = Host::SceneObject::Create("<b>[FenSound]</b> SoundHead", m_rig.trackingSpace);
    m_soundHeadVe = head->Add<VelocityEstimator>();
    m_soundHeadVe->SetAverageFrames(3, 5);
    m_soundHeadVe->BeginEstimatingVelocity();
}

glm::vec3 SoundTracking::HeadVelocity() const {
    return m_soundHeadVe ? m_soundHeadVe->GetVelocityEstimate() : glm::vec3(0);
}

// ---- Steps ----

void SoundTracking::HorizontalMove() {
    constexpr float HighestSpeed = 30;  // beyond it the rig was put somewhere else
    const glm::vec3 velocity = HeadVelocity();
    const float speed = std::max(std::abs(velocity.x), std::abs(velocity.z));
    if (m_sasMode == Enum_SASMode::OFF || speed > HighestSpeed) {
        return;
    }
    const float squaredSpeed = glm::dot(velocity, velocity);
    MovePlay(squaredSpeed);

    // From one step in 2.7 seconds down to one in 0.7.
    const float floor = SoundManager::Instance()->CurrentGlobalLabel("FootStepsFloor") == "Light" ? 0.23f : 1;
    const float haste = Host::Clamp((std::exp(speed * floor * 3.125f) - 1) / 150, 0, 10);
    if (Host::Clock::Time() - m_lastFootStepTime > (13.5 - haste) * 0.2) {
        PlayStepOf(squaredSpeed, 1);
    }
}

/// One more step when the player turns back.
void SoundTracking::MovePlay(float squaredSpeed) {
    constexpr double CoolTime = 0.3;
    if (m_soundHeadVe->IsChangeDirection() && Host::Clock::Time() > m_movePlayTime && squaredSpeed >= 1) {
        m_movePlayTime = Host::Clock::Time() + CoolTime;
        PlayStepOf(squaredSpeed, 0.75f);
    }
}

void SoundTracking::PlayStepOf(float squaredSpeed, float loudest) {
    m_endFadeValue = FNSPositionUtil::Map(1, 8, 0.1f, loudest, squaredSpeed);
    m_lastFootStepTime = Host::Clock::Time();
    PlaySASFootStep();
}

void SoundTracking::PlaySASFootStep() {
    if (!SoundManager::Instance()->OmitMovePlayback()) {
        PlayOnBeatAsync(0.0625f, "SAS_AAA_footsteps").Forget();
    }
}

void SoundTracking::PlaySASDuck() {
    m_endFadeValue = 1;
    PlayOnBeatAsync(0.25f, "SAS_AAA_duck").Forget();
}

Host::Task<> SoundTracking::PlayOnBeatAsync(float part, std::string cueName) {
    if (const double milliseconds = TimeToBeat(part); milliseconds > 0) {
        co_await Host::Delay(milliseconds / 1000, Lifetime());
    }
    m_footSteps.Publish();
    SoundManager::SE()->PlayFoot3DPos(cueName, SEManager::PLAYER_ID_SASFootSteps, 0, FadeType::Volume, m_endFadeValue,
                                      true, 0);
}

}  // namespace FNSound
