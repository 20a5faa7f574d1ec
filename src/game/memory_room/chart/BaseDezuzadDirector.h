// Gives the story's commands access to the chart: `CommandDezuzadDirector` finds the room's director through this
// class.
#pragma once

#include "foundation/core/SingletonComponent.h"
#include "host/frame/Task.h"

namespace Fennic::Solvane::MemoryRoom {

class IDezuzadDirector {
public:
    virtual ~IDezuzadDirector() = default;

    virtual bool IsDirecting() const = 0;

    /// Closes the chapters of the shown day one after the other, then turns the carousel to the next day. The player
    /// cannot move meanwhile.
    virtual Host::Task<> PlayStepOverSecondDayAsync(Host::CancellationToken token) = 0;
};

class BaseDezuzadDirector : public SingletonComponent<BaseDezuzadDirector>, public IDezuzadDirector {
    HOST_TYPE(BaseDezuzadDirector, SingletonComponent)
};

}  // namespace Fennic::Solvane::MemoryRoom
