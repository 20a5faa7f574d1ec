/*
 * Keeps the player's health, position and footsteps, and turns them into events and noises for
 * others. Outside a pause, each frame first copies the poses of the head and the feet, and during
 * a run the speed of the feet then drives the steps. A hit passes through sound, flash and
 * vignette and ends in one of two subjects, which the emitter forwards to content.
 */
#include "game/stealth_npc/stealth/run/StealthPlayer.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "foundation/data/GameObjectExtension.h"
#include "foundation/math/VelocityEstimatorAdvanced.h"
#include "game/stealth_npc/stealth/run/PlayerDamageEffects.h"
#include "game/stealth_npc/stealth/run/StealthTimeManager.h"
#include "game/stealth_npc/stealth/senses/StealthSound.h"
#include "host/frame/Clock.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

namespace Fennic::Solvane::Stealth {

using Velin::VelinManager;

// ---- The player ----

void StealthPlayer::Damage(int damage) {
    // A dead player takes no more hits, so his death is published once until his health is
    // restored.
    if (m_health <= 0) {
        return;
    }
    m_soundDamage->PlaySound();
    m_health -= damage;
    if (m_playerDamageEffect) {
        m_playerDamageEffect->DoFlash();
    }
    // The index is the health that is lost. A hit of 5 at full health 3 leaves -2 and asks for
    // index 5, and the vignette falls back on its last entry if the list is shorter.
    m_vignette->PlayVignette(m_healthMax - m_health, Lifetime()).Forget();
    if (m_health < 1) {
        m_subjectOnDied.Publish();
    } else {
        m_subjectOnDamaged.Publish(m_health);
    }
}

void StealthPlayer::OnStarted() {
    GameObjectExtension::GetOrAddComponent<StealthCollider>(m_colliderHead->Self())->Parent = this;
    m_stealthGameManager->OnStartStealthAsObservable().Subscribe([this] { Respawn(); }).AddTo(this);
    m_velocityEstimatorFoot =
        GameObjectExtension::GetOrAddComponent<VelocityEstimatorAdvanced>(m_soundFootstep->Self());
    // Without this his health would stay at its initial 0, and `Damage` would ignore every hit
    // until a run starts.
    Respawn();
}

void StealthPlayer::OnFrame() {
    if (StealthTimeManager::IsPaused()) {
        return;
    }
    FollowTheRig();
    if (m_enableFootstep && m_footstepMaxVelocity > 0 && m_stealthGameManager->IsInProgress()) {
        MakeFootsteps();
    }
}

void StealthPlayer::FollowTheRig() {
    if (const auto& rig = Platform::VRPlatformManager::Instance()) {
        const Host::Pose head = rig->HeadObject()->Place()->GetPose();
        m_transformCenter->SetPose({head.position + glm::vec3(0, m_heightOffset, 0), head.rotation});
    }
    // Until the engine is ready, the crouch state and the foot keep their last values.
    if (VelinManager::IsExistAndInitialized()) {
        m_isCrouch = VelinManager::Locomotion()->IsCrouch();
        m_transformFoot->SetPose(VelinManager::Objects()->Player()->Standpoint()->GetPose());
    }
}

void StealthPlayer::MakeFootsteps() {
    const float pace = glm::length(m_velocityEstimatorFoot->GetVelocityEstimate()) / m_footstepMaxVelocity;
    const float stepsPerSecond = m_footstepFrequency * m_curveFootstepFrequency(pace);
    // Adds the part of a step that falls in this frame: 2 steps per second and a frame of 0.02 s
    // add 0.04, so a step is due every 25 frames. When the curve gives 0 the progress is dropped,
    // and the next walk begins with a whole interval.
    m_valueNextFootstep = stepsPerSecond > 0 ? m_valueNextFootstep + stepsPerSecond * Host::Clock::FrameTime() : 0;
    if (m_valueNextFootstep >= 1) {
        // Keeps the surplus for the next step, so that the rate does not depend on the length of
        // the frames.
        m_valueNextFootstep -= 1;
        m_soundFootstep->SetAudioHearRange(m_footstepRange * m_curveFootstepRange(pace));
        m_soundFootstep->SetVolume(m_footstepVolume * m_curveFootstepVolume(pace));
        m_soundFootstep->PlayListenable();
    }
}

// ---- His companions ----

Host::Ref<StealthPlayerCollider> StealthPlayerCollider::On(const Host::Ref<Host::Collider>& collider) {
    return collider->Self()->Get<StealthPlayerCollider>();
}

void AreaEventEmitter::OnEntered(const Host::Ref<Host::Collider>& other) {
    if (StealthPlayerCollider::On(other)) {
        m_eventOnHit.Invoke();
    }
}

void PlayerEventEmitter::OnCreated() {
    m_stealthPlayer->OnDamagedAsObservable()
        .Subscribe([this](int health) { m_eventsOnDamage.Invoke(health); })
        .AddTo(this);
    m_stealthPlayer->OnDiedAsObservable().Subscribe([this] { m_eventsOnDied.Invoke(); }).AddTo(this);
}

void PlayerEventEmitter::OnFrame() {
    if (!StealthTimeManager::IsPaused() && m_stealthPlayer->IsCrouch() != m_prevIsCrouch) {
        // The two values differ here, so the negation takes over the new one.
        m_prevIsCrouch = !m_prevIsCrouch;
        (m_prevIsCrouch ? m_eventOnCrouch : m_eventOnStand).Invoke();
    }
}

}  // namespace Fennic::Solvane::Stealth
