/*
 * Moves the current location of the saved game to a destination, then starts an auto-save and
 * returns its task.
 */
#include "engine/state/StateProcessor.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/StateLocation.h"
#include "engine/state/VelinStateController.h"

namespace Fennic::Velin::StateProcessor {

Host::Task<> AutoSaveWithLocation(const StateLocation& location) {
    // The sequence index of the given location is not passed on.
    return AutoSaveWithLocation(location.VelinSceneName, location.SpawnIndex, location.SpawnPosition,
                                location.SpawnRotation);
}

Host::Task<> AutoSaveWithLocation(const std::string& scene, int spawnIndex, const glm::vec3& position,
                                  const glm::quat& rotation) {
    VelinStateController& states = *VelinManager::States();
    // The whole place is set before the save starts, so that it cannot mix the old place with the
    // new.
    states.SetCurrentSceneName(scene);
    states.SetCurrentSpawnIndex(spawnIndex);
    states.SetCurrentSpawnLocation(position);
    states.SetCurrentSpawnRotation(rotation);
    return states.AutoSaveAsync();
}

}  // namespace Fennic::Velin::StateProcessor
