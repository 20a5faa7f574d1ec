// Moves its object to another pose for a player with a mouse. A window shows far less above and below than a headset,
// and he would not see all of it otherwise:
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
    // Relative to the parent, in metres and degrees.
    glm::vec3 m_position{0};
    glm::vec3 m_rotation{0};
};

}  // namespace Fennic::Solvane::Interaction
