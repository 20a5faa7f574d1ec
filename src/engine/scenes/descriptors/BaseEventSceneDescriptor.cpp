/*
 * Connects an event scene to the story: it looks up the background for the current node, places
 * the player on entry, and has the content of the scene's sequences preloaded. EnterScene first
 * drops old load requests and then uses up the reserved spawn location, if it is meant for this
 * scene. RegisterPreloads reads the sequence and load components that the base class gathers
 * during start-up, so it has to run after them. The token it receives is held until the descriptor
 * is destroyed.
 */
#include "engine/scenes/descriptors/BaseEventSceneDescriptor.h"

#include "engine/core/contracts/PreloadSet.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/entities/loading/PreloadController.h"
#include "engine/entities/loading/PreloadRegisterToken.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/placed/BaseLoadComponent.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/state/StorylineController.h"

namespace Fennic::Velin {

std::optional<std::string> BaseEventSceneDescriptor::GetSceneNameByStoryline() const {
    const int index = VelinManager::Storyline()->CurrentBackgroundIndex();
    // With three entries, index 2 returns the last one, while -1, 3 or an empty entry return none.
    if (index < 0 || index >= std::ssize(m_scenesToggledByStoryline) || m_scenesToggledByStoryline[index].empty()) {
        return std::nullopt;
    }
    return m_scenesToggledByStoryline[index];
}

void BaseEventSceneDescriptor::RequestQuitSceneToStoryline(int returnValue) const {
    VelinManager::Storyline()->EndCurrentStoryline(returnValue);
}

void BaseEventSceneDescriptor::EnterScene(SceneLoadOption loadOption) {
    VelinManager::Sequence()->ResetLoadRequests();
    if (loadOption.IsPlayerPlaced()) {
        PlacePlayer();
    }
}

void BaseEventSceneDescriptor::PlacePlayer() {
    const auto& reserved = VelinManager::Scenes()->ReservedSpawnLocation();
    if (reserved && reserved->VelinSceneName != SceneName()) {  // it belongs to a later scene change
        SetPlayerToSpawn(0);
        return;
    }
    // Without a reservation this leads to spawn point 0. The reservation is cleared only after its
    // use, so that it places the player once.
    SetPlayerToLocation(reserved);
    VelinManager::Scenes()->ClearReservedSpawnLocation();
}

void BaseEventSceneDescriptor::RegisterPreloads() {
    std::vector<std::shared_ptr<PreloadSet>> sets;
    for (const auto& sequence : Sequences()) {
        // Entries of destroyed components are empty and add a null set to the join.
        sets.push_back(sequence ? sequence->Processor()->ReaderPreloads() : nullptr);
    }
    for (const auto& loader : AssetLoaders()) {
        sets.push_back(loader ? loader->PreloadSet() : nullptr);
    }
    sets.push_back(VelinManager::Sequence()->GetRequirePreloadSet());
    m_preloadToken = VelinManager::Preloads()->RegisterPreload(PreloadSet::CreateJoin(sets), this);
}

void BaseEventSceneDescriptor::OnDescriptorDestroy() {
    // There is no token if the start-up ended before the preloads were registered.
    if (m_preloadToken) {
        m_preloadToken->Dispose();
    }
}

}  // namespace Fennic::Velin
