// Lets `PathWalker`s find their way over the solid colliders below its object: those that stand still and are on when
// somebody first needs the ground. What moves later is a `PathObstacle`.
//
// Several grounds may be there at once, even in the same place. A path stays on one of them.
#pragma once

#include "host/objects/Component.h"

#include <glm/vec3.hpp>

#include <memory>

namespace Host {

class GroundMesh;

class WalkableGround final : public Component {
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

    std::unique_ptr<GroundMesh> Build() const;

    // Whom it has to bear.
    float m_walkerRadius = 0.3f;
    float m_walkerHeight = 1.8f;
    float m_stepHeight = 0.3f;
    float m_slopeLimit = 45;
};

/// Gives the ground on its object and below it a number from 0 to 15, which the area masks of walkers let in or keep
/// out. Without one it is 0.
class GroundArea final : public Component {
    HOST_TYPE(GroundArea, Component, HOST_FIELD(m_area))

public:
    int Area() const { return m_area; }

    /// To be set before the ground is switched on.
    void SetArea(int area) { m_area = area; }

private:
    int m_area = 0;
};

}  // namespace Host
