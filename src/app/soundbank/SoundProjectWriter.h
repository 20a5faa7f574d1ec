// Writes everything that the game needs for its sounds into one content folder: the banks below `streaming/`; below
// `sound/` the tables that list them, with their catalogue.
#pragma once

#include "app/soundbank/SoundSources.h"

#include <cstdint>
#include <filesystem>
#include <string_view>

namespace SoundBank {

/// One key for each kind of sheet, with which its recordings are enciphered; 0 leaves them plain.
struct Keys {
    std::uint64_t bgm = 0;
    std::uint64_t se = 0;
    std::uint64_t voice = 0;

    std::uint64_t For(std::string_view sheet) const;
};

/// { "bgm": 1, "se": 2, "voice": 3 }; what is left out is 0. Throws `Host::Exception`, whose text never shows a key.
Keys ReadKeys(const std::filesystem::path& file);

void WriteSoundProject(const SoundSources& sources, const Keys& keys, const std::filesystem::path& output);

}  // namespace SoundBank
