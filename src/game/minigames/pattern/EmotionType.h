// The emotion of an NPC who offers the pattern game. It determines the colour of the frames of his buttons.
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Solvane::SubQuest {

HOST_ENUM(EmotionType, Angry, Sad, Fear, Shock, GiveUp)

}  // namespace Fennic::Solvane::SubQuest
