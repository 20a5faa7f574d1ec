#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Solvane::Stealth {

/// How a shot flies. Only a shot with a target to trace steers.
HOST_ENUM(ShootTraceType, Straight,
          Homing,  // it turns towards the target
          BadAim)  // it starts 0.3 m off the line, and is pushed away from the target

}  // namespace Fennic::Solvane::Stealth
