#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Solvane::Elevator {

HOST_ENUM(ElevatorButtonState,
          NotAvailable,            // it does not react; the lowest such floor counts as the one where the car stands
          AvailableAndNotMovable,  // a press plays its refusal
          AvailableAndMovable)     // a press plays its trip

}  // namespace Fennic::Solvane::Elevator
