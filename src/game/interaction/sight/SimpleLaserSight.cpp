/*
 * Casts one ray per update and hands both ends of the beam to each enabled drawer on the object.
 * The beam ends at the hit point, or at the full length when nothing is hit. The drawers do no
 * casting of their own: they move a marker, set two line points or place, turn and stretch a
 * model.
 */
#include "game/interaction/sight/SimpleLaserSight.h"

#include "foundation/core/Required.h"
#include "host/base/Math.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Queries.h"

namespace Fennic::Solvane::LaserSight {

void SimpleLaserSight::OnCreated() {
    m_drawers = Self()->GetAll<BaseLaserSightDrawer>();
}

void SimpleLaserSight::ForceUpdateLaser() {
    const Host::Transform& origin = m_originTransform ? *m_originTransform : *Place();
    const Host::Ray beam{origin.Position(), origin.Forward()};
    // Only the cast starts at the offset; the drawers still get the origin itself as the start.
    const auto hit = Host::Physics::Cast({beam.At(m_raycastOffset), beam.direction}, m_maxLaserLength, {m_layerMask});
    for (const auto& drawer : m_drawers) {
        if (drawer && drawer->IsEnabled()) {
            drawer->OnUpdateLaser(hit.has_value(), beam.origin, hit ? hit->point : beam.At(m_maxLaserLength));
        }
    }
}

// ---- Drawers ----

void LaserSightDrawerDestination::OnCreated() {
    Required(*this, m_targetTransform);
}

void LaserSightDrawerDestination::OnUpdateLaser(bool isHit, const glm::vec3& /*origin*/, const glm::vec3& destination) {
    if (m_showOnlyHit) {
        m_targetTransform->Self()->SetActive(isHit);
    }
    // After a miss with `m_showOnlyHit`, the hidden marker keeps its last position.
    if (isHit || !m_showOnlyHit) {
        m_targetTransform->SetPosition(destination);
    }
}

void LaserSightDrawerLine::OnCreated() {
    Required(*this, m_lineRenderer);
}

void LaserSightDrawerLine::OnUpdateLaser(bool /*isHit*/, const glm::vec3& origin, const glm::vec3& destination) {
    m_lineRenderer->SetPointCount(2);
    m_lineRenderer->SetPoint(0, origin);
    m_lineRenderer->SetPoint(1, destination);
}

void LaserSightDrawerObject::OnCreated() {
    Required(*this, m_pivotPosition);
    Required(*this, m_pivotRotation);
    Required(*this, m_pivotScale);
}

void LaserSightDrawerObject::OnUpdateLaser(bool /*isHit*/, const glm::vec3& origin, const glm::vec3& destination) {
    m_pivotPosition->SetPosition(origin);
    m_pivotRotation->SetRotation(Host::LookRotation(destination - origin));
    m_pivotScale->SetLocalScale(ScaleFor(glm::distance(origin, destination)));
}

// Keeps the width and sets only z: a scale of (0.1, 0.1, 4) becomes (0.1, 0.1, 5) at 5 m.
glm::vec3 LaserSightDrawerObject::ScaleFor(float length) const {
    return {glm::vec2(m_pivotScale->LocalScale()), length};
}

void SearchLightDrawerObject::OnCreated() {
    LaserSightDrawerObject::OnCreated();
    // Taken before the first update, which overwrites the local scale. From (0.2, 0.2, 1), a 5 m
    // beam gives (1, 1, 5).
    m_defaultScale = m_pivotScale->LocalScale();
}

}  // namespace Fennic::Solvane::LaserSight
