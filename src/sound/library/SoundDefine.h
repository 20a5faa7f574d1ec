// The words that the sound library and its users share. Their numbers stand in content.
#pragma once

#include "host/objects/types/Enum.h"

namespace FNSound {

/// What a cue is; each kind has a channel of its own.
HOST_ENUM(SoundDataType, BGM, SE, Voice)

/// The language that is spoken. The names are the endings of cue sheets and of cues that exist in both.
HOST_ENUM(EnumLanguage, _ja, _en)

HOST_ENUM(HandType, Left, Right, Both, None)

/// Whether steps are heard as the player moves.
HOST_ENUM(Enum_SASMode, ON, OFF)

}  // namespace FNSound
