// Saves the game as if the player stood somewhere else, such as in the scene that he is about to enter.
#pragma once

#include "host/frame/Task.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <string>

namespace Fennic::Velin {

struct StateLocation;

namespace StateProcessor {

/// The scene becomes that of the current location, also when the auto-save is locked. The rest stands only in the file.
Host::Task<> AutoSaveWithLocation(const StateLocation& location);
Host::Task<> AutoSaveWithLocation(const std::string& scene, int spawnIndex, const glm::vec3& position,
                                  const glm::quat& rotation);

}  // namespace StateProcessor
}  // namespace Fennic::Velin
