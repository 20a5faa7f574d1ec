// How the player moves and turns, as the options keep it.
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Velin {

/// What the movement stick does.
HOST_ENUM(StickManipulationModeType, Hybrid, MovementOnly, TeleportOnly)

HOST_ENUM(TurnModeType, Snap, Smooth)

}  // namespace Fennic::Velin
