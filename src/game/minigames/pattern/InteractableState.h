// What a button of the pattern game is to the player.
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Solvane::SubQuest {

HOST_ENUM(InteractableState,
          Invisible,  // its object is switched off
          Locked,     // it is dark and sits back, and a press gives no answer
          Touchable)  // it is lit, and a press is the next answer

}  // namespace Fennic::Solvane::SubQuest
