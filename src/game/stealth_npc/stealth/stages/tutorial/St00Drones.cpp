/*
 * Decides when a drone notices the player, and lets a noise draw another drone away. The areas
 * test their condition on each fixed step and again on entry, then attack and play a sequence. For
 * the listening drone, a sorter publishes each noise as accepted or failed, and the movement
 * subscribes to both. An accepted noise takes the movement from Idle through Looking and Moving to
 * End, and leaving Idle also ends the watch of its area.
 */
#include "game/stealth_npc/stealth/stages/tutorial/St00Drones.h"

#include "engine/entities/BaseEntity.h"
#include "engine/scenes/wiring/BaseObjectReferenceResolver.h"
#include "game/stealth_npc/stealth/run/StealthPlayer.h"
#include "game/stealth_npc/stealth/senses/EnemyAttack.h"
#include "game/stealth_npc/stealth/senses/StealthSound.h"
#include "game/stealth_npc/stealth/stages/DroneMovement.h"
#include "game/stealth_npc/stealth/stages/tutorial/PlayIfSet.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::Stealth {
namespace {

// Relies on `ClosestPoint` giving back the point itself when it lies inside, so the distance is
// then about zero.
bool Contains(const Host::Collider& collider, const glm::vec3& point) {
    constexpr float Rounding = 0.001f;  // in metres
    return glm::distance(collider.ClosestPoint(point), point) < Rounding;
}

}  // namespace

// ---- The areas ----

void BaseSt00DroneArea::OnFixedStep() {
    m_collider->SetEnabled(IsWatched());
}

// An area that has just been switched on can report the player before its first `OnFixedStep` has switched the trigger
// off, so this asks again whether it is watched.
void BaseSt00DroneArea::OnEntered(const Host::Ref<Host::Collider>& other) {
    if (StealthPlayerCollider::On(other) && IsWatched() && !IsPlaying(m_sequence)) {
        Attack();
        PlayIfSet(m_sequence);
    }
}

bool St00Drone01Area::IsWatched() const {
    // Each option can only narrow the watch; with all three off, the area is watched all the time.
    return (!m_checkLookTarget || m_droneMovement->CurrentLookAt() == m_target) &&
           !(m_dontDetectWhenRotating && m_droneMovement->IsRotating()) &&
           !(m_dontDetectWhenCrouch && m_stealthPlayer->IsCrouch());
}

void St00Drone01Area::Attack() {
    m_droneMovement->StartAimPlayer();
}

// ---- The listening drone ----

void St00Drone03SoundListener::OnCreated() {
    m_soundListener->OnSoundListenedAsObservable().Subscribe([this](const auto& sound) { Sort(sound); }).AddTo(this);
}

void St00Drone03SoundListener::Sort(const Host::Ref<StealthSound>& sound) {
    // The hit test comes first, so a noise in both colliders counts as a hit. A hit is also
    // published as accepted below, while the failed branch returns before that, so each noise
    // reaches just one of the two subjects.
    if (Contains(*m_cyllinderCollider, sound->Position())) {
        m_soundSource->PlaySound();
        const auto entity = m_resolver ? m_resolver->GetEntity() : nullptr;
        if (const auto animator = entity ? entity->Self()->GetBelow<Host::StateAnimator>() : nullptr) {
            animator->Fire("Hit");
        }
    } else if (!Contains(*m_detectAreaCollider, sound->Position())) {
        return m_subjectFailed.Publish();
    }
    m_subjectListened.Publish(sound);
}

void St00Drone03Movement::Shoot() {
    m_animator->Fire("Shoot");
    m_enemyAttack->TryAttack(m_shootTarget->Position());
}

void St00Drone03Movement::OnCreated() {
    m_soundListener->OnSoundListenedAsObservable().Subscribe([this](const auto& sound) { Follow(*sound); }).AddTo(this);
    m_soundListener->OnSoundListenFailedAsObservable().Subscribe([this] { Ignore(); }).AddTo(this);
}

void St00Drone03Movement::Follow(const StealthSound& sound) {
    // Only an idle drone accepts a noise, so later ones cannot change the target during the turn
    // or the flight.
    if (m_state == DroneState::Idle) {
        m_state = DroneState::Looking;
        m_targetPosition = sound.Position();
        m_turn.Begin(*Place());
        m_animator->Set("IsMoving", true);
        PlayIfSet(m_moveSequence);
    }
}

void St00Drone03Movement::Ignore() {
    // Only a played failure restarts the interval. With an interval of 5, failed noises at times
    // 3, 6, 9 and 11 play the sequence at 6 and 11.
    if (m_state == DroneState::Idle && StealthTimeManager::Time() - m_lastListenTime >= m_listenInterval) {
        m_lastListenTime = StealthTimeManager::Time();
        PlayIfSet(m_failedSequence);
    }
}

void St00Drone03Movement::OnFrame() {
    if (m_state == DroneState::Looking) {
        // The turn ignores the difference in height, but the flight below goes to the full
        // position of the noise.
        const glm::vec3 way = Host::ProjectOnPlane(m_targetPosition - Place()->Position(), Host::Axis::Up);
        if (m_turn.Advance(*Place(), way, m_rotateDuration)) {
            m_state = DroneState::Moving;
            // Taken when the turn is done, so that the flight's progress does not include the time
            // spent turning.
            m_startPosition = Place()->Position();
            m_startMoveTime = StealthTimeManager::Time();
        }
    } else if (m_state == DroneState::Moving) {
        // The end test compares with exactly 1, so it relies on the progress stopping there. The
        // easing is slow at both ends: a quarter of the time covers an eighth of the way, and half
        // the time covers half.
        const float progress = ProgressSince(m_startMoveTime, m_moveDuration);
        Place()->SetPosition(
            glm::mix(m_startPosition, m_targetPosition, Host::EaseValue(Host::Ease::InOutQuad, progress)));
        if (progress == 1) {
            m_state = DroneState::End;
            m_animator->Set("IsMoving", false);
        }
    }
}

}  // namespace Fennic::Solvane::Stealth
