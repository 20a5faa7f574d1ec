// The part of the player's locomotion that the core of the engine controls.
#pragma once

#include "foundation/core/ReserveContainer.h"
#include "host/objects/types/Enum.h"

#include <memory>

namespace Fennic::Velin {

class ILocomotionController {
public:
    /// The sources that allow or forbid the player to move, in ascending priority. `MAX` is their number.
    HOST_INNER_ENUM(ModeReserveType, DisableDefault, AllowByParameter, NoMoveBySequence, AllowByCommand,
                    DisableBySystem, MAX)

    virtual ~ILocomotionController() = default;

    /// Called once, before any controller of the engine starts.
    virtual void Initialize() = 0;

    virtual std::shared_ptr<ReserveContainer::ScopeToken> CreateReserveTokenLocomotionMode(ModeReserveType type) = 0;

    /// Drops every reservation but the first that was made.
    virtual void ForceResetToInitialState() = 0;

    /// Lowers the player's eye as in a crouch, or raises it again.
    virtual void SetViewDownedForCrouch(bool isDowned) = 0;
};

}  // namespace Fennic::Velin
