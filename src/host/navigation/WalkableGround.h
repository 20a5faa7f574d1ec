// Makes the solid colliders at and below its object walkable for `PathWalker`s. The ground is built once, when it is
// first needed, from all enabled colliders without a `Body`. For things that move later, use `PathObstacle`.
//
// There can be several grounds, even in the same place. A path never leads from one to another.
#pragma once

#include "host/content/PreparedAhead.h"
#include "host/objects/Component.h"

#include <memory>
#include <vector>

namespace Host {

class Collider;
class GroundMesh;
struct GroundTriangle;

class WalkableGround final : public Component, public PreparedAhead {
    HOST_TYPE(WalkableGround, Component, HOST_FIELD(m_walkerRadius), HOST_FIELD(m_walkerHeight),
              HOST_FIELD(m_stepHeight), HOST_FIELD(m_slopeLimit))

public:
    WalkableGround();
    ~WalkableGround() override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class NavigationWorld;

    std::unique_ptr<GroundMesh> Build();
    std::unique_ptr<GroundMesh> MeshOf(const std::vector<GroundTriangle>& triangles) const;
    std::vector<GroundTriangle> FindTriangles() const;

    /// Whether the collider is part of the ground. Loose things and persons are not, even below its object.
    bool Includes(const Ref<Collider>& collider) const;
    std::move_only_function<void()> PrepareAhead() override;

    // The size and abilities of the walkers, in metres and degrees.
    float m_walkerRadius = 0.3f;
    float m_walkerHeight = 1.8f;
    float m_stepHeight = 0.3f;
    float m_slopeLimit = 45;

    // Made while the scene was loading; used only if the colliders are still the same when the mesh is needed.
    std::unique_ptr<GroundMesh> m_meshAhead;
    std::vector<GroundTriangle> m_trianglesAhead;
};

/// Assigns the ground at and below its object to an area, 0 to 15. The area masks of walkers allow or exclude it.
/// Ground without this component belongs to area 0.
class GroundArea final : public Component {
    HOST_TYPE(GroundArea, Component, HOST_FIELD(m_area))

public:
    int Area() const { return m_area; }

    /// Sets the area. Has no effect on ground that is already built.
    void SetArea(int area) { m_area = area; }

private:
    int m_area = 0;
};

}  // namespace Host
