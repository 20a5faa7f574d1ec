// The mood of an NPC who offers the pattern game. It chooses the colour of his buttons' frames.
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::Solvane::SubQuest {

HOST_ENUM(EmotionType, Angry, Sad, Fear, Shock, GiveUp)

}  // namespace Fennic::Solvane::SubQuest
