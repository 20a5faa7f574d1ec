// Lets the player walk with the left stick, or with the keys that stand for it. He goes where he looks, stops at walls
// and stays on the ground. Goes on the root of his rig, beside the `CapsuleMover` that is his body.
#pragma once

#include "host/objects/Component.h"

#include <glm/vec3.hpp>

namespace Fennic::Solvane::Visit {

class StickWalk final : public Host::Component {
    HOST_TYPE(StickWalk, Host::Component, HOST_FIELD(m_speed))

protected:
    void OnFrame() override;

private:
    /// There is none until the first room is loaded.
    bool IsOverGround() const;

    /// Where the stick wants to go, level with the ground.
    glm::vec3 WantedVelocity() const;

    float m_speed = 2;  // in metres per second, with the stick pushed to its end
    float m_fallSpeed = 0;
};

}  // namespace Fennic::Solvane::Visit
