/*
 * Starts an event scene in two phases. The early phase enters the scene, loads the backgrounds and
 * then the additional event scenes, and only afterwards grounds the player. The later phase
 * registers and requests preloads before it unloads sequences. Between scene loads the token is
 * checked, so a cancellation stops the chain once the current load has returned.
 */
#include "engine/scenes/descriptors/SceneDescriptorEvent.h"

#include "engine/core/contracts/IEntityPlayer.h"
#include "engine/core/contracts/IVelinObjectController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/loading/PreloadController.h"
#include "engine/scenes/VelinSceneController.h"

namespace Fennic::Velin {
namespace {

constexpr SceneLoadOption BackgroundOption{false, false};
constexpr SceneLoadOption AdditionalEventOption{true, false};

bool IsBlank(const std::string& name) {
    return name.find_first_not_of(" \t\r\n") == std::string::npos;
}

void ClearLightMaps() {
    Host::Atmosphere::Current().lightMaps.clear();
}

}  // namespace

Host::Task<> SceneDescriptorEvent::InternalInitializeSceneEarlyAsync(SceneLoadOption loadOption, Token token) {
    EnterScene(loadOption);
    co_await WhileBusyAsync(LoadDefinedScenesAsync(token));
    const auto player = Neighbours::Need<IVelinObjectController>().Player();
    // There may be no player yet, and a load option can also leave the player where they are.
    if (player && loadOption.IsPlayerPlaced()) {
        player->MoveToGround();
    }
}

Host::Task<> SceneDescriptorEvent::LoadDefinedScenesAsync(Token token) {
    co_await LoadBackgroundScenesAsync(token);
    for (const std::string& name : ScenesToAddEvt()) {
        if (!IsBlank(name)) {
            co_await VelinManager::Scenes()->LoadSceneAsync(name, false, AdditionalEventOption);
            token.ThrowIfCancelled();
        }
    }
}

Host::Task<> SceneDescriptorEvent::LoadBackgroundScenesAsync(Token token) {
    std::vector<std::string> names = ScenesToAdd();
    if (const auto chosen = GetSceneNameByStoryline()) {
        // The node's choice goes to the front because the front name is the one activated below:
        // choice A with the list {B} gives {A, B}, and A is shown.
        names.insert(names.begin(), *chosen);
    }
    // An empty list must leave here, since `names.front()` needs an element.
    if (names.empty()) {
        co_return;
    }
    for (const std::string& name : names) {
        ClearLightMaps();
        co_await VelinManager::Scenes()->LoadSceneAsync(name, false, BackgroundOption);
        token.ThrowIfCancelled();
    }
    // After several loads, the light maps may come from the last scene rather than the first,
    // which is the one shown. After a single load they belong to the right scene and stay.
    if (names.size() > 1) {
        ClearLightMaps();
    }
    const auto first = co_await VelinManager::Scenes()->GetOrWaitLoadedBackgroundDescriptor(names.front(), token);
    if (!first->SetSceneDescriptorActive(true, true, true, false)) {
        first->ApplySceneOverrides();  // another event scene shows it already, but its light maps have been cleared
    }
}

Host::Task<> SceneDescriptorEvent::InternalInitializeSceneAsync(SceneLoadOption, Token token) {
    RegisterPreloads();
    co_await VelinManager::Preloads()->RequestPreloadAsync(token);
    VelinManager::Sequence()->UnloadUnnessarySequence();
}

}  // namespace Fennic::Velin
