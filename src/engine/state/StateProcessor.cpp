#include "engine/state/StateProcessor.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/StateLocation.h"
#include "engine/state/VelinStateController.h"

namespace Fennic::Velin::StateProcessor {

Host::Task<> AutoSaveWithLocation(const StateLocation& location) {
    return AutoSaveWithLocation(location.VelinSceneName, location.SpawnIndex, location.SpawnPosition,
                                location.SpawnRotation);
}

Host::Task<> AutoSaveWithLocation(const std::string& scene, int spawnIndex, const glm::vec3& position,
                                  const glm::quat& rotation) {
    VelinManager::States()->SetCurrentSceneName(scene);
    return VelinManager::States()->AutoSaveAsync(IParamSceneLocation{scene, spawnIndex, position, rotation});
}

}  // namespace Fennic::Velin::StateProcessor
