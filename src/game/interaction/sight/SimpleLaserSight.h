// A beam along an object's forward axis that ends at the first collider, triggers included. `SimpleLaserSight` casts it
// late in every frame, and the drawers on the same object show it:
//
//     { "$type": "SimpleLaserSight", "m_layerMask": ["Environment"], "m_maxLaserLength": 5 },
//     { "$type": "LaserSightDrawerLine", "m_lineRenderer": "#beam" }
#pragma once

#include "host/objects/Layers.h"
#include "host/objects/Transform.h"
#include "host/picture/visuals/LineVisual.h"

namespace Fennic::Solvane::LaserSight {

class BaseLaserSightDrawer : public Host::Component {
    HOST_TYPE(BaseLaserSightDrawer, Host::Component)

public:
    /// Both points are in world space.
    virtual void OnUpdateLaser(bool isHit, const glm::vec3& origin, const glm::vec3& destination) = 0;
};

class SimpleLaserSight final : public Host::Component {
    HOST_TYPE(SimpleLaserSight, Host::Component, HOST_FIELD(m_layerMask), HOST_FIELD(m_maxLaserLength),
              HOST_FIELD(m_originTransform), HOST_FIELD(m_raycastOffset), HOST_OPERATION(ForceUpdateLaser))

public:
    /// Casts and draws the beam inside the call.
    void ForceUpdateLaser();

protected:
    void OnCreated() override;
    void OnLateFrame() override { ForceUpdateLaser(); }

private:
    Host::LayerMask m_layerMask{0};
    float m_maxLaserLength = 30;                   // metres
    Host::Ref<Host::Transform> m_originTransform;  // if not set, the component's own
    float m_raycastOffset = 0;                     // metres at the start of the beam that hit nothing

    std::vector<Host::Ref<BaseLaserSightDrawer>> m_drawers;  // found on the object at creation
};

/// Puts a marker at the beam's end.
class LaserSightDrawerDestination final : public BaseLaserSightDrawer {
    HOST_TYPE(LaserSightDrawerDestination, BaseLaserSightDrawer, HOST_FIELD(m_targetTransform),
              HOST_FIELD(m_showOnlyHit))

public:
    void OnUpdateLaser(bool isHit, const glm::vec3& origin, const glm::vec3& destination) override;

protected:
    void OnCreated() override;

private:
    Host::Ref<Host::Transform> m_targetTransform;
    bool m_showOnlyHit = true;  // the marker's object is off while the beam hits nothing
};

/// Draws the beam as a line, which needs "m_isInWorld": true.
class LaserSightDrawerLine final : public BaseLaserSightDrawer {
    HOST_TYPE(LaserSightDrawerLine, BaseLaserSightDrawer, HOST_FIELD(m_lineRenderer))

public:
    void OnUpdateLaser(bool isHit, const glm::vec3& origin, const glm::vec3& destination) override;

protected:
    void OnCreated() override;

private:
    Host::Ref<Host::LineVisual> m_lineRenderer;
};

/// Stretches a model along the beam. The model is 1 m long, and runs from its origin along z.
class LaserSightDrawerObject : public BaseLaserSightDrawer {
    HOST_TYPE(LaserSightDrawerObject, BaseLaserSightDrawer, HOST_FIELD(m_pivotPosition), HOST_FIELD(m_pivotRotation),
              HOST_FIELD(m_pivotScale))

public:
    void OnUpdateLaser(bool isHit, const glm::vec3& origin, const glm::vec3& destination) final;

protected:
    void OnCreated() override;

    /// Returns the local scale of `m_pivotScale` for a beam of `length` metres.
    virtual glm::vec3 ScaleFor(float length) const;

    Host::Ref<Host::Transform> m_pivotPosition;
    Host::Ref<Host::Transform> m_pivotRotation;
    Host::Ref<Host::Transform> m_pivotScale;
};

/// Stretches a cone of light along the beam, and scales it along all three axes.
class SearchLightDrawerObject final : public LaserSightDrawerObject {
    HOST_TYPE(SearchLightDrawerObject, LaserSightDrawerObject)

protected:
    void OnCreated() override;
    glm::vec3 ScaleFor(float length) const override { return m_defaultScale * length; }

private:
    glm::vec3 m_defaultScale{1};
};

}  // namespace Fennic::Solvane::LaserSight
