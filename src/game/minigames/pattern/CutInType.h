// The events that the pattern game announces by a banner. Banners.h says how each is shown.
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Solvane::SubQuest {

HOST_ENUM(CutInType,
          GameStart,     // the panel opens
          GameClear,     // all patterns are solved, and a life was lost
          GameOver,      // the last life is lost
          Memory_Start,  // a pattern is about to be shown
          TimeUp,        // the time to answer has run out
          Miss,          // the answer was wrong
          Perfect,       // all patterns are solved without losing a life
          Play_Start,    // the player may answer
          Play_Clear)    // one pattern is solved

}  // namespace Fennic::Solvane::SubQuest
