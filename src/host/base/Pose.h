// Where something stands and how it is turned, as a plain value:
//
//     const Host::Pose before = door->Place()->GetPose();
//     marker->Place()->SetPose({hit.point, Host::LookRotation(hit.normal)});
#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

namespace Host {

struct Pose {
    glm::vec3 position{0};
    glm::quat rotation{1, 0, 0, 0};
};

struct ScaledPose {
    glm::vec3 position{0};
    glm::quat rotation{1, 0, 0, 0};
    glm::vec3 scale{1};
};

}  // namespace Host
