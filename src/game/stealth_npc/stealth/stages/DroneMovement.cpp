#include "game/stealth_npc/stealth/stages/DroneMovement.h"

#include "game/stealth_npc/stealth/senses/EnemyAttack.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::Stealth {

void DroneMovement::StartAimPlayer() {
    BeginTurn(m_stealthPlayer->TransformCenter());
    m_isAimingPlayer = true;
}

void DroneMovement::Shoot() {
    m_animator->Fire("Shoot");
    m_enemyAttack->TryAttack(m_shootTarget->Position());
}

Host::Ref<Host::Transform> DroneMovement::CurrentLookAt() const {
    return m_lookAtTargets.empty() ? nullptr : m_lookAtTargets[m_currentTargetIndex];
}

void DroneMovement::OnFrame() {
    if (StealthTimeManager::IsPaused()) {
        return;
    }
    if (m_isRotating) {
        const glm::vec3 way = m_rotateTarget->Position() - Place()->Position();
        if (m_turn.Advance(*Place(), way, m_isAimingPlayer ? m_aimDuration : m_rotateDuration)) {
            EndTurn();
        }
    } else if (!m_lookAtTargets.empty() && StealthTimeManager::Time() - m_startRestTime >= m_restDuration) {
        m_currentTargetIndex = (m_currentTargetIndex + 1) % m_lookAtTargets.size();
        BeginTurn(CurrentLookAt());
        if (m_hideLaserSightWhenRotating) {
            m_laserSight->Self()->SetActive(false);
        }
    }
}

void DroneMovement::BeginTurn(const Host::Ref<Host::Transform>& target) {
    m_rotateTarget = target;
    m_turn.Begin(*Place());
    m_animator->Set("IsMoving", true);
    m_isRotating = true;
}

void DroneMovement::EndTurn() {
    const bool hasAimed = std::exchange(m_isAimingPlayer, false);
    m_isRotating = false;
    m_startRestTime = StealthTimeManager::Time() - (hasAimed ? m_restDuration : 0);
    m_animator->Set("IsMoving", false);
    if (m_laserSight && (hasAimed || m_hideLaserSightWhenRotating)) {
        m_laserSight->Self()->SetActive(true);
    }
    if (hasAimed) {
        Shoot();
    }
}

}  // namespace Fennic::Solvane::Stealth
