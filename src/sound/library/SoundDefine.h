// The enumerations of the sound library. Content stores their numbers.
#pragma once

#include "host/objects/types/Enum.h"

namespace FNSound {

/// The kinds of cues: music, sound effects and speech. Each kind has its own channel.
HOST_ENUM(SoundDataType, BGM, SE, Voice)

/// The language of speech. The names are the suffixes of the cue sheets and cues that exist in both languages.
HOST_ENUM(EnumLanguage, _ja, _en)

HOST_ENUM(HandType, Left, Right, Both, None)

/// Whether steps are heard as the player moves.
HOST_ENUM(Enum_SASMode, ON, OFF)

}  // namespace FNSound
