// Tells the four room scenes apart by their names.
#pragma once

#include "game/memory_room/progress/IMemoryRoomSceneJudger.h"

#include <array>
#include <optional>
#include <string>

namespace Fennic::Solvane::MemoryRoom {

// Keeps only the names and looks the scenes up on each call, so the answer follows scenes as they
// load and unload.
class MemoryRoomSceneJudger final : public IMemoryRoomSceneJudger {
public:
    // The names must come in the order of the enum. All four are strings, so the compiler does not
    // notice a swap.
    MemoryRoomSceneJudger(const std::string& titleSceneName, const std::string& pocketWatchSceneName,
                          const std::string& investigationSceneName, const std::string& afterThemeSongSceneName)
        : m_sceneNames{titleSceneName, pocketWatchSceneName, investigationSceneName, afterThemeSongSceneName} {}

    MemoryRoomSceneType JudgeMemoryRoomSceneType() const override;
    // `JudgeMemoryRoomSceneType` cannot answer this, because it returns `PocketWatch` when no room
    // is loaded too.
    bool IsMemoryRoomScene() const override { return FindLoadedRoom().has_value(); }

private:
    std::optional<MemoryRoomSceneType> FindLoadedRoom() const;

    std::array<std::string, 4> m_sceneNames;  // by `MemoryRoomSceneType`
};

}  // namespace Fennic::Solvane::MemoryRoom
