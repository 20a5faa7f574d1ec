// What the companion does once she has led the way to a guidance point.
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Solvane::Lily {

HOST_ENUM(GuidanceMode,
          CallPlayer,     // she turns to the player, and looks at his face
          LookDirection)  // she turns as the point itself is turned

}  // namespace Fennic::Solvane::Lily
