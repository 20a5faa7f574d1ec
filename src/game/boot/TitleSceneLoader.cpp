/*
 * Loads the configured title scene through the engine's scene controller, after checking that the
 * engine is ready.
 */
#include "game/boot/TitleSceneLoader.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/VelinSceneController.h"

namespace Fennic::Solvane::TitleSceneLoad::Impl {

Host::Task<> SolvaneTitleSceneLoader::LoadAsync() {
    // The check comes first because the scene controller is reached through the engine hub.
    if (!Velin::VelinManager::IsExistAndInitialized()) {
        throw TitleSceneLoaderException("VelinManager singleton instance is not initialized");
    }
    co_await Velin::VelinManager::Scenes()->LoadAndUnloadSingleSceneAsync(m_sceneName, {});
}

}  // namespace Fennic::Solvane::TitleSceneLoad::Impl
