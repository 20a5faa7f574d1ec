/*
 * Finds the loaded room by asking the scene controller for each scene name in turn. The first hit
 * wins, so if two rooms are loaded at once, the one that comes earlier in `MemoryRoomSceneType` is
 * reported.
 */
#include "game/memory_room/progress/MemoryRoomSceneJudger.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/VelinSceneController.h"

namespace Fennic::Solvane::MemoryRoom {

MemoryRoomSceneType MemoryRoomSceneJudger::JudgeMemoryRoomSceneType() const {
    return FindLoadedRoom().value_or(MemoryRoomSceneType::PocketWatch);
}

std::optional<MemoryRoomSceneType> MemoryRoomSceneJudger::FindLoadedRoom() const {
    for (std::size_t type = 0; type < m_sceneNames.size(); ++type) {
        std::shared_ptr<Velin::ManagedScene> scene;
        if (Velin::VelinManager::Scenes()->TryGetManagedScene(m_sceneNames[type], scene)) {
            // The index is the type: a hit on the name at index 2 gives `Investigation`.
            return static_cast<MemoryRoomSceneType>(type);
        }
    }
    return std::nullopt;
}

}  // namespace Fennic::Solvane::MemoryRoom
