// Whether a button of the pattern game is shown, and whether a press on it counts.
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Solvane::SubQuest {

HOST_ENUM(InteractableState,
          Invisible,  // the button's object is inactive
          Locked,     // the button is dark and set back, and a press does not count as an answer
          Touchable)  // the button is lit, and a press counts as the next answer

}  // namespace Fennic::Solvane::SubQuest
