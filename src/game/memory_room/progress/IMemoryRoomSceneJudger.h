// The memory room has four scenes. This service of the project tells which of them is loaded:
//
//     if (m_sceneJudger->IsMemoryRoomScene()) { ... }
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Solvane::MemoryRoom {

HOST_ENUM(MemoryRoomSceneType,
          Title,           // behind the title's menu
          PocketWatch,     // reached from the story by the watch
          Investigation,   // part of a chapter: the chart depends on the story's current sequence
          AfterThemeSong)  // loaded when a theme song ends

class IMemoryRoomSceneJudger {
public:
    virtual ~IMemoryRoomSceneJudger() = default;

    /// Returns the first of the four scenes that is loaded, or `PocketWatch` if none is.
    virtual MemoryRoomSceneType JudgeMemoryRoomSceneType() const = 0;
    virtual bool IsMemoryRoomScene() const = 0;
};

}  // namespace Fennic::Solvane::MemoryRoom
