/*
 * Casts rays, stores each result, and tells receivers about changes of collider. A raycaster only
 * sets request flags on a receiver, which raises the events itself later. The beam's tail reads
 * the stored result, while the validator casts anew.
 */
#include "game/devices/puzzle/rays/PuzzleRaycaster.h"

#include "game/devices/puzzle/checks/PuzzleUIException.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Queries.h"

namespace Fennic::Solvane::Puzzle {

void PuzzleReceivedRayChecker::RaiseRequested() {
    // The flag is cleared before the event, so a new request from a listener is kept for the next
    // call.
    if (std::exchange(m_isRequiredSuccessEvent, false)) {
        m_successEvent.Invoke();
    }
    if (std::exchange(m_isRequiredFailureEvent, false)) {
        m_failureEvent.Invoke();
    }
}

// ---- Casting ----

PuzzleRaycasterData PuzzleRaycasterBase::Raycast() {
    using Host::Physics::Triggers;
    const Host::Ray ray{m_ray->Position(), m_ray->Forward()};
    const Triggers triggers = m_queryTriggerInteraction == TriggerRule::Ignore ? Triggers::Ignore : Triggers::Include;
    if (const auto hit = Host::Physics::Cast(ray, m_maxDistance, {m_layerMask, triggers})) {
        return m_value = {hit->collider, hit->point};
    }
    // A miss still has an end point, at full range, so a beam can be drawn to it.
    return m_value = {nullptr, ray.At(m_maxDistance)};
}

void PuzzleRaycaster::OnFrame() {
    if (m_enableRaycast) {
        UpdateReceivers();
    } else if (const auto receiver = std::exchange(m_rayChecker, nullptr)) {
        receiver->RequestFailureEvent();
        // Forgetting the collider makes the same one count as new when the ray is switched on
        // again.
        m_value.m_collider = m_toldCollider = nullptr;
    }
}

void PuzzleRaycaster::UpdateReceivers() {
    const Host::Ref<Host::Collider> hit = Raycast().m_collider;
    // A miss is recorded too, so returning to the same collider requests success again. The
    // receiver is kept meanwhile, and gets its failure when another collider is hit.
    if (std::exchange(m_toldCollider, hit) == hit || !hit) {
        return;
    }
    const auto before = std::exchange(m_rayChecker, hit->Self()->Get<PuzzleReceivedRayChecker>());
    if (m_rayChecker) {
        m_rayChecker->RequestSuccessEvent();
    }
    // Two colliders on one scene object can share a receiver, which then gets no failure.
    if (before && before != m_rayChecker) {
        before->RequestFailureEvent();
    }
}

void PuzzleRaycaster::RaycastRecursively() {
    UpdateReceivers();
    if (!m_value.m_collider) {
        m_rayChecker = nullptr;
    }
}

void PuzzleRaycaster::SendFailureEvent() {
    if (m_value.m_collider && m_rayChecker) {
        m_rayChecker->RequestFailureEvent();
    }
}

// ---- What follows a ray ----

bool PuzzleRaycastValidator::Validate() {
    const Host::Ref<Host::Collider> hit = m_raycaster->Raycast().m_collider;
    // The test of `hit` keeps a miss from matching an empty entry in the targets.
    return hit && std::ranges::find(m_targets, hit) != m_targets.end();
}

void PrismLaserRaycastTail::OnCreated() {
    m_parent = m_tail->Parent();
    if (!m_parent) {
        throw PuzzleUIException(fmt::format("\"{}\" does not have the parent", m_tail->ObjectName()));
    }
}

void PrismLaserRaycastTail::OnLateFrame() {
    if (m_parent) {
        // The stored point is in world space, but the tail is placed relative to its parent.
        m_tail->SetLocalPosition(m_parent->PointToLocal(m_raycaster->Value().m_point));
    }
}

}  // namespace Fennic::Solvane::Puzzle
