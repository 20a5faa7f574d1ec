/*
 * Eases a popup towards a target relative to its parent's current place, once per late frame. The
 * flags choose the target and the speed, and m_isMoving lets a popup that has arrived rest until a
 * flag or its parent changes.
 */
#include "game/investigation/probe_log/diagram/CircleMover.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/objects/Transform.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {
namespace {

constexpr float ArrivalDistanceSquared = 0.001f;

}  // namespace

void CircleMover::Init(const glm::vec3& originalPosition, Host::Ref<CircleMover> parent) {
    m_originalPosition = originalPosition;
    m_parent = std::move(parent);
}

glm::vec3 CircleMover::Target() const {
    const glm::vec3 centre = m_parent->Place()->LocalPosition();
    const glm::vec3 offset = m_originalPosition - m_parent->m_originalPosition;
    if (m_isFactCombinationMode) {
        return centre + offset * m_factCombinationRate;
    }
    if (m_isSelected) {
        return centre + offset;
    }
    // Puts the two circles edge to edge on the line to the popup's own place. With both radii at
    // 0.04 the centres end up 0.08 apart.
    return centre + Host::Normalised(m_originalPosition - centre) * (m_radius + m_parent->m_radius);
}

// A root returns before m_isMoving is ever cleared, so its flag stays true once enabled. That is
// why only a parent that has a parent itself keeps its children moving.
void CircleMover::OnLateFrame() {
    if (!m_parent || m_isStopped) {
        return;
    }
    // A popup that has arrived goes on with a parent that has not, or it would be left behind.
    m_isMoving |= m_parent->m_parent && m_parent->m_isMoving;
    if (!m_isMoving) {
        return;
    }
    const glm::vec3 target = Target();
    const float speed = m_isFactCombinationMode || m_isSelected ? m_spreadSpeed : m_shrinkSpeed;
    const float share = Host::Clock::FrameShare(speed * Host::Clock::FixedStep());
    const glm::vec3 next(glm::vec2(Host::Lerp(Place()->LocalPosition(), target, share)), 0);
    Place()->SetLocalPosition(next);
    // Compares squares to spare a root: 0.001 is a distance of about 0.032. The popup stops where
    // it is, without a jump to the target.
    m_isMoving = glm::dot(target - next, target - next) >= ArrivalDistanceSquared;
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
