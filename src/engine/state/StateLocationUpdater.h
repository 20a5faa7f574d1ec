// Functions that change a position in the story.
#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

namespace Fennic::Velin {

class ParamStoryline;
struct StateLocation;

namespace StateLocationUpdater {

/// Clears the scene and the player's place in it. The sequence stays.
void Reset(StateLocation& stateLocation);

/// Sets the scene and the spawn point at which a node of the story begins.
void SetStartParameterByParamStoryline(StateLocation& stateLocation, const ParamStoryline& storyline);

void SetStartParameterByPosition(StateLocation& stateLocation, const glm::vec3& position, const glm::quat& rotation);

/// Sets the current scene, and the place where the player stands in it now.
void SetStartParameterByPlayerPosition(StateLocation& stateLocation);

// ---- Changes to the current location of the saved game ----

void UpdateOnStoryStart();
void UpdateSpawnIndex(int spawnIndex);

}  // namespace StateLocationUpdater
}  // namespace Fennic::Velin
