// Saves the game where the player is going: in the scene that he is about to enter, or at another place of his scene.
#pragma once

#include "host/frame/Task.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <string>

namespace Fennic::Velin {

struct StateLocation;

namespace StateProcessor {

/// The place becomes the current location, also when the auto-save is locked. So whatever saves the game later, while
/// he is in that scene, does not send him elsewhere in it.
Host::Task<> AutoSaveWithLocation(const StateLocation& location);
Host::Task<> AutoSaveWithLocation(const std::string& scene, int spawnIndex, const glm::vec3& position,
                                  const glm::quat& rotation);

}  // namespace StateProcessor
}  // namespace Fennic::Velin
