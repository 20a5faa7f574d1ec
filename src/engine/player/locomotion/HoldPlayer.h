// Keeps the player from walking, turning and teleporting until the end of the caller's scope:
//
//     const auto still = HoldPlayer();
#pragma once

#include "engine/player/locomotion/LocomotionController.h"
#include "foundation/core/ReserveScope.h"

namespace Fennic::Velin {

/// Holds nothing without an engine. Under `NoMoveBySequence`, a command can still let the player move.
inline ReserveScope HoldPlayer(
    ILocomotionController::ModeReserveType type = ILocomotionController::ModeReserveType::DisableBySystem) {
    const auto locomotion = LocomotionController::Find();
    return ReserveScope(locomotion ? locomotion->CreateReserveTokenLocomotionMode(type) : nullptr);
}

}  // namespace Fennic::Velin
