// Whether the player goes on seeing his hand while it holds a thing. Things that say nothing hide it.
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
