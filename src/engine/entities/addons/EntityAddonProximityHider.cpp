/*
 * Measures the distance from the tracked head to a point on the target each frame, and writes the
 * matching factor into an alpha element of the entity. Without an entity there is no element, and
 * the frames do nothing.
 */
#include "engine/entities/addons/EntityAddonProximityHider.h"

#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

namespace Fennic::Velin {

void EntityAddonProximityHider::OnAwake() {
    constexpr int Priority = 13;
    if (HasEntity()) {
        // Starts at 1, so the entity's alpha is unchanged until the first measurement.
        m_alphaConteiner = Entity()->CreateAlphaOverrideElement(Priority, 1);
    }
}

void EntityAddonProximityHider::OnFrame() {
    const auto& hub = Platform::VRPlatformManager::Instance();
    if (m_alphaConteiner && hub && hub->HeadObject()) {
        const glm::vec3 head = hub->HeadObject()->MyTransform()->Position();
        m_alphaConteiner->SetValue(AlphaAt(glm::distance(head, Target()->PointToWorld(m_targetOffset))));
    }
}

// With the defaults, 0.1875 m is halfway between the limits and gives 0.25. At 0.25 m the factor
// is 0.5, and just beyond it jumps to 1.
float EntityAddonProximityHider::AlphaAt(float distance) const {
    if (distance <= m_distanceOverlap) {
        return m_alphaOverlap;
    }
    if (distance > m_distanceProximity) {
        return 1;
    }
    // The checks above leave only distances beyond the overlap and up to the proximity, so the
    // divisor is positive.
    const float share = (distance - m_distanceOverlap) / (m_distanceProximity - m_distanceOverlap);
    return std::lerp(m_alphaOverlap, m_alphaProximity, share);
}

}  // namespace Fennic::Velin
