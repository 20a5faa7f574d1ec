// A headset shows far more above and below than a window does. This puts its object elsewhere for a player with a
// mouse, so that he sees all of it:
//
//     "$position": [0, -0.2, 0.45],
//     "$components": [ { "$type": "DesktopPose", "m_position": [0.2, 0.1, 0.45], "m_rotation": [0, 25, 0] } ]
#pragma once

#include "host/objects/Component.h"

#include <glm/vec3.hpp>

namespace Fennic::Solvane::Interaction {

class DesktopPose final : public Host::Component {
    HOST_TYPE(DesktopPose, Host::Component, HOST_FIELD(m_position), HOST_FIELD(m_rotation))

protected:
    void OnCreated() override;

private:
    // Both as seen from the parent, in metres and degrees.
    glm::vec3 m_position{0};
    glm::vec3 m_rotation{0};
};

}  // namespace Fennic::Solvane::Interaction
