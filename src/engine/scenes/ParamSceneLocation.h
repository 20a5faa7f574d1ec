// A place at which the player enters a scene.
#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <string>

namespace Fennic::Velin {

/// What every record of a place holds, whatever else it adds.
struct IParamSceneLocation {
    std::string VelinSceneName;
    int SpawnIndex = 0;  // of one of the scene's spawn points; negative for the exact position and rotation below
    glm::vec3 SpawnPosition{0};
    glm::quat SpawnRotation{0, 0, 0, 0};  // all zeros count as no turn
};

struct ParamSceneLocation : IParamSceneLocation {};

}  // namespace Fennic::Velin
