// Lip movements for the spoken lines, so that nobody has to write them by hand. A voice cue whose name is a number
// belongs to the scenario line with that row, and gets the clip "Velin/LipSync/LANGUAGE/ROW" in both languages.
//
// The clip opens the blend shape "MouthOpen" of the child "Face" as far as the voice is loud. The mouth is shut at the
// clip's beginning and at its end.
#pragma once

#include "app/soundbank/SoundTables.h"

#include <vector>

namespace SoundBank {

/// None for a sheet without voices.
std::vector<Table> MakeLipClips(const Sheet& sheet);

}  // namespace SoundBank
