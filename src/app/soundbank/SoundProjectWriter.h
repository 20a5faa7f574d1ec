// Writes everything that the game needs for its sounds into one content folder: the banks below `streaming/`; below
// `sound/` the tables that list them, with their catalogue.
#pragma once

#include "app/soundbank/SoundSources.h"
#include "host/sound/banks/SoundKeys.h"

#include <filesystem>

namespace SoundBank {

void WriteSoundProject(const SoundSources& sources, const Host::SoundKeys& keys, const std::filesystem::path& output);

}  // namespace SoundBank
