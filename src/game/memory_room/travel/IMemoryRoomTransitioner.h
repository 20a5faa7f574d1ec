// Moves the player between the story and the memory room. Menus and devices should do nothing while a move is under
// way:
//
//     if (m_memoryRoomTransitioner && m_memoryRoomTransitioner->IsLoading()) { return; }
//
// A move returns false if it was refused; nothing has changed then. `effectPosition` is the point in world space where
// its effect plays: at the pocket watch, or at the chapter's node.
#pragma once

#include "host/frame/Task.h"

#include <glm/vec3.hpp>

namespace Fennic::Solvane::MemoryRoom {

class IMemoryRoomTransitioner {
public:
    virtual ~IMemoryRoomTransitioner() = default;

    /// Whether a move is under way.
    virtual bool IsLoading() const = 0;

    /// Returns to the chapter from which the player came to the room, and starts it from its beginning. Refused if he
    /// did not come from a chapter.
    virtual Host::Task<bool> LoadCurrentSequenceAsync(glm::vec3 effectPosition) = 0;
    /// Starts a chapter that was chosen on the chart.
    virtual Host::Task<bool> LoadDezuzadChapterSequenceAsync(int dezuzadEntitySequenceId, glm::vec3 effectPosition) = 0;
    /// Takes the player from the story to the pocket-watch room. Refused unless he has received the watch and the
    /// current scene allows its use.
    virtual Host::Task<bool> LoadMemoryRoomSceneAsync(glm::vec3 effectPosition) = 0;

    /// Whether a move may start. It may not while the engine is busy, a normal sequence plays, the screen is faded, the
    /// system menu is open, or another move is under way.
    virtual bool CheckIsTransitionPermitted() const = 0;
    /// Whether the pocket watch would take the player away now: from the story to the room, or from the room back.
    virtual bool CheckIsPocketWatchUsable() const = 0;
};

}  // namespace Fennic::Solvane::MemoryRoom
