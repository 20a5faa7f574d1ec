/*
 * Rewrites where a story location puts the player, either by the index of a spawn point or by a
 * free position and rotation. The functions that take a StateLocation change just that object and
 * leave its sequence alone. The last two reach the saved game through the state controller
 * instead.
 */
#include "engine/state/StateLocationUpdater.h"

#include "engine/core/contracts/IEntityPlayer.h"
#include "engine/core/contracts/IVelinObjectController.h"
#include "engine/core/contracts/IVelinSceneController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/state/ParamStoryline.h"
#include "engine/state/StateStoryline.h"
#include "engine/state/VelinStateController.h"
#include "host/objects/Transform.h"

namespace Fennic::Velin::StateLocationUpdater {

void Reset(StateLocation& stateLocation) {
    stateLocation.VelinSceneName.clear();
    SetStartParameterByPosition(stateLocation, {0, 0, 0}, glm::identity<glm::quat>());
}

void SetStartParameterByParamStoryline(StateLocation& stateLocation, const ParamStoryline& storyline) {
    // Position and rotation keep what an earlier call stored, because the node supplies no values
    // for them.
    stateLocation.VelinSceneName = storyline.TargetScene;
    stateLocation.SpawnIndex = storyline.SpawnIndex;
}

void SetStartParameterByPosition(StateLocation& stateLocation, const glm::vec3& position, const glm::quat& rotation) {
    stateLocation.SpawnPosition = position;
    stateLocation.SpawnRotation = rotation;
    // A free position and a spawn point exclude each other, so the index is invalidated. Reset
    // relies on this to drop the old spawn point.
    stateLocation.SpawnIndex = VelinDefine::InvalidIndex;
}

void SetStartParameterByPlayerPosition(StateLocation& stateLocation) {
    const auto player = Neighbours::Need<IVelinObjectController>().Player();
    const glm::quat view = player->Standpoint()->Rotation();
    // The name is read without a null check, so callers must make sure that a current scene
    // exists.
    stateLocation.VelinSceneName = Neighbours::Need<IVelinSceneController>().GetCurrentManagedScene()->Name();
    // His head may be over a table or behind a wall, but his body never is.
    SetStartParameterByPosition(stateLocation, player->MyTransform()->Position(), view);
}

void UpdateOnStoryStart() {
    Reset(*VelinManager::States()->GetFileStoryline()->CurrentLocation);
}

void UpdateSpawnIndex(int spawnIndex) {
    VelinManager::States()->SetCurrentSpawnIndex(spawnIndex);
}

}  // namespace Fennic::Velin::StateLocationUpdater
