// A place at which the player enters a scene.
#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <string>

namespace Fennic::Velin {

/// The fields that every kind of location has.
struct IParamSceneLocation {
    std::string VelinSceneName;
    int SpawnIndex = 0;  // the scene's spawn point; if negative, the pose below is used
    glm::vec3 SpawnPosition{0};
    glm::quat SpawnRotation{0, 0, 0, 0};  // all zeros mean no rotation
};

struct ParamSceneLocation : IParamSceneLocation {};

}  // namespace Fennic::Velin
