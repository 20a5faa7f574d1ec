/*
 * Adjusts guards in the late frame: the speed of the walker, the twist and bend of the bones, and
 * the weight of one blend shape. The walker and bone adjusters do nothing while StealthTimeManager
 * is paused, and the bones also need a run in progress. Copying a pose and measuring a distance
 * happen only on request.
 */
#include "game/stealth_npc/stealth/guards/BodyAdjusters.h"

#include "game/stealth_npc/stealth/guards/StealthEnemy.h"
#include "game/stealth_npc/stealth/run/StealthTimeManager.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/navigation/PathWalker.h"
#include "host/picture/visuals/SkinVisual.h"

float Fennic::MoveSecondCalculator::Calculate() const {
    return glm::distance(m_startTransform->Position(), m_endTransform->Position());
}

namespace Fennic::Solvane::Stealth {

void EnemyWalkSpeedAdjuster::OnLateFrame() {
    if (!StealthTimeManager::IsPaused() && !m_nmAgent->IsStopped()) {
        // The velocity is set anew in each late frame, so SetSlow and SetNormal take effect at the
        // next one.
        m_nmAgent->SetVelocity(m_nmAgent->DesiredVelocity() * (m_isSlow ? m_slowSpeed : 1));
    }
}

void EnemyDirectionAdjuster::OnLateFrame() {
    if (!StealthTimeManager::IsPaused() && m_gameManager->IsInProgress()) {
        Twist();
        Pitch();
    }
}

void EnemyDirectionAdjuster::Twist() {
    const glm::vec3 velocity = Host::ProjectOnPlane(m_navMeshAgent->Velocity(), Host::Axis::Up);
    // A speed of zero would divide by zero, so it counts as standing still.
    const float pace = m_navMeshAgent->Speed() == 0 ? 0 : glm::length(velocity) / m_navMeshAgent->Speed();
    const float aside = Host::SignedAngle(m_rootTransform->Forward(), velocity, Host::Axis::Up);
    // The slower he walks, the less he twists. At half speed, 90 degrees aside with a limit of 60
    // gives a goal of 30; a frame of 0.02 s with a spine speed of 5 then covers a tenth of the way
    // there.
    m_currentSpineAngle = Host::LerpAngle(m_currentSpineAngle, pace * Host::Clamp(aside, -m_spineLimit, m_spineLimit),
                                          Host::Clock::FrameTime() * m_spineSpeed);
    m_rootBone->Turn({0, m_currentSpineAngle, 0});
    m_spineBone->Turn({0, -m_currentSpineAngle, 0});
}

void EnemyDirectionAdjuster::Pitch() {
    const glm::vec3 ahead = m_rootTransform->Forward();
    // In normal mode both directions are the same, so the goal is zero and an earlier bend eases
    // away.
    const glm::vec3 aim = m_enemy->IsNormalMode() ? ahead : m_enemy->PositionLastAware() - m_pitchVecRoot->Position();
    const float limit = m_enemy->IsPlayerInSight() ? m_pitchLimitPlayerInSight : m_pitchLimit;
    // Only angles from -limit to 0 bend him: with a limit of 30, -40 becomes -30, and 10 becomes
    // 0. The sign is turned round for the bone.
    const float angle = Host::Clamp(Host::SignedAngle(ahead, aim, Host::Axis::Right), -limit, 0);
    m_currentPitchAngle = Host::LerpAngle(m_currentPitchAngle, angle, Host::Clock::FrameTime() * m_pitchSpeed);
    m_pitchBone->Turn({-m_currentPitchAngle, 0, 0});
}

void StealthMotionBlendChanger::OnLateFrame() {
    // After SetIndex the former shape is no longer written here.
    m_skinnedMeshRenderer->SetShapeWeight(m_index, static_cast<float>(m_value));
}

void PositionSync::SyncPosition() {
    const auto originals = m_source->Children();
    for (Host::Transform* const child : Place()->Children()) {
        // Children without a namesake keep their pose, and of several namesakes the first one
        // counts.
        const auto original = std::ranges::find(originals, child->ObjectName(), &Host::Transform::ObjectName);
        if (original != originals.end()) {
            child->SetPose((*original)->GetPose());
        }
    }
}

}  // namespace Fennic::Solvane::Stealth
