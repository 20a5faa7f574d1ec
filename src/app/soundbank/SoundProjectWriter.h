// Writes all sound files of the game into a content folder: the sound banks to `streaming/`, and the tables that list
// them, with their catalogue, to `sound/`.
#pragma once

#include "app/soundbank/SoundSources.h"
#include "host/sound/banks/SoundKeys.h"

#include <filesystem>

namespace SoundBank {

void WriteSoundProject(const SoundSources& sources, const Host::SoundKeys& keys, const std::filesystem::path& output);

}  // namespace SoundBank
