// The keys with which the recordings of cue sheets are enciphered. They lie in a file of their own, never in the code:
//
//     { "bgm": 1, "se": 2, "voice": 3 }
#pragma once

#include <cstdint>
#include <filesystem>
#include <string_view>

namespace Host {

/// One for each kind of sheet; 0 leaves them plain.
struct SoundKeys {
    std::uint64_t bgm = 0;
    std::uint64_t se = 0;
    std::uint64_t voice = 0;

    /// The kind is in the beginning of the sheet's name.
    std::uint64_t For(std::string_view sheet) const;

    /// What the file leaves out is 0. Throws `FormatException`, whose text never shows a key.
    static SoundKeys Read(const std::filesystem::path& file);
};

}  // namespace Host
