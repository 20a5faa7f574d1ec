// Creates the lip movements of the spoken lines. A voice cue whose name is a number belongs to the scenario line with
// that row, and gets the clip "Velin/LipSync/LANGUAGE/ROW" in both languages.
//
// The clip animates the blend shape "MouthOpen" of the child "Face" by the loudness of the voice. The mouth is closed
// at the beginning and at the end of the clip.
#pragma once

#include "app/soundbank/SoundTables.h"

#include <vector>

namespace SoundBank {

/// Returns the clips of the sheet; none if it has no voices.
std::vector<Table> MakeLipClips(const Sheet& sheet);

}  // namespace SoundBank
