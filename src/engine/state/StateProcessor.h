// Saves the game at the place to which the player is going: in the scene that he is about to enter, or elsewhere in the
// current scene.
#pragma once

#include "host/frame/Task.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <string>

namespace Fennic::Velin {

struct StateLocation;

namespace StateProcessor {

/// Makes the place the current location, and auto-saves. The location changes even if auto-save is locked, so that
/// later saves in that scene also lead to this place.
Host::Task<> AutoSaveWithLocation(const StateLocation& location);
Host::Task<> AutoSaveWithLocation(const std::string& scene, int spawnIndex, const glm::vec3& position,
                                  const glm::quat& rotation);

}  // namespace StateProcessor
}  // namespace Fennic::Velin
