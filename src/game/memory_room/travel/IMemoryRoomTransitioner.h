// The three moves between the story and the memory room. Menus and devices keep still while one is under way:
//
//     if (m_memoryRoomTransitioner && m_memoryRoomTransitioner->IsLoading()) { return; }
//
// A move gives false when it was refused, and then nothing has changed. `effectPosition` is where its effect plays, in
// world space: at the pocket watch, or at the chapter's node.
#pragma once

#include "host/frame/Task.h"

#include <glm/vec3.hpp>

namespace Fennic::Solvane::MemoryRoom {

class IMemoryRoomTransitioner {
public:
    virtual ~IMemoryRoomTransitioner() = default;

    /// Whether a move is under way.
    virtual bool IsLoading() const = 0;

    /// Returns to the chapter that was left for the room, and begins it anew. Refused when none was left.
    virtual Host::Task<bool> LoadCurrentSequenceAsync(glm::vec3 effectPosition) = 0;
    /// Starts a chapter of the chart.
    virtual Host::Task<bool> LoadDezuzadChapterSequenceAsync(int dezuzadEntitySequenceId, glm::vec3 effectPosition) = 0;
    /// Leaves the story for the pocket-watch room. Refused unless the story has opened the watch and allows its use.
    virtual Host::Task<bool> LoadMemoryRoomSceneAsync(glm::vec3 effectPosition) = 0;

    /// False while the engine is busy, a normal sequence plays, the screen is faded, the system menu is up, or another
    /// move is under way.
    virtual bool CheckIsTransitionPermitted() const = 0;
};

}  // namespace Fennic::Solvane::MemoryRoom
