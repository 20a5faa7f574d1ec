// Changes to a position in the story.
#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

namespace Fennic::Velin {

class ParamStoryline;
struct StateLocation;

namespace StateLocationUpdater {

/// No scene and no place. The sequence stays.
void Reset(StateLocation& stateLocation);

/// Where a node of the story begins.
void SetStartParameterByParamStoryline(StateLocation& stateLocation, const ParamStoryline& storyline);

void SetStartParameterByPosition(StateLocation& stateLocation, const glm::vec3& position, const glm::quat& rotation);

/// Where the player stands now, and in which scene.
void SetStartParameterByPlayerPosition(StateLocation& stateLocation);

// ---- Of the saved game ----

void UpdateOnStoryStart();
void UpdateSpawnIndex(int spawnIndex);

}  // namespace StateLocationUpdater
}  // namespace Fennic::Velin
