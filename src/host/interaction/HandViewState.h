// Decides whether the player's hand stays visible while it holds a thing. Interactables implement `IHandStateProvider`;
// for those that do not, the hand is hidden.
#pragma once

#include "host/objects/types/Enum.h"

namespace Host {

HOST_ENUM(HandViewState, Disable, Enable)

class IHandStateProvider {
public:
    virtual ~IHandStateProvider() = default;
    virtual HandViewState State() const = 0;
};

}  // namespace Host
