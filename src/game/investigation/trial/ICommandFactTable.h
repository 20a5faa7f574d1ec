// The interface with which the command `CommandFactTable` drives a board of fact cards. A sequence plays `Load`, one
// `Step` for each phase, `Start`, a looping general interaction, and at last `Complete`.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/types/Enum.h"

namespace Fennic::Velin {

HOST_ENUM(FactTableMode,
          Step,      // introduces the targets of the next phase
          Complete,  // removes the cards that were not placed, and gives the targets their final look
          Start,     // begins the first phase as soon as the general interaction waits for the player
          Load)      // starts afresh with the preset whose address is the prop's argument string

class ICommandFactTable {
public:
    virtual ~ICommandFactTable() = default;

    /// Only `Load` takes time, and can be cancelled. A mode without a name does nothing.
    virtual Host::Task<> ChangeModeAsync(FactTableMode mode, Host::CancellationToken token = {}) = 0;
};

}  // namespace Fennic::Velin
