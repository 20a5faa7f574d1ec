// Whether a floor button of a lift reacts to a press, and how.
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Solvane::Elevator {

HOST_ENUM(ElevatorButtonState,
          NotAvailable,            // the button does not react; the lowest such floor counts as the current one
          AvailableAndNotMovable,  // a press plays the refusal
          AvailableAndMovable)     // a press plays the trip

}  // namespace Fennic::Solvane::Elevator
