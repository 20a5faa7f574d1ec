// Plays notes on recorded instruments: those of the sound font FluidR3Mono_GM.
#pragma once

#include "host/sound/banks/SoundFile.h"

#include <string>
#include <vector>

namespace SoundBank {

/// Returns the first `count` frames of the keys, struck together and held, at an even loudness. A key is called "c4",
/// or "bb3" if it is a flat, and an instrument as in the font: "Music Box".
Host::SoundSamples PlayNotes(const std::string& instrument, const std::vector<std::string>& keys, std::size_t count);

}  // namespace SoundBank
