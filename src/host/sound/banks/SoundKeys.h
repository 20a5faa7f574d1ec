// The keys with which the recordings of cue sheets are encrypted. They are read from a file, never kept in the code:
//
//     { "bgm": 1, "se": 2, "voice": 3 }
#pragma once

#include <cstdint>
#include <filesystem>
#include <string_view>

namespace Host {

/// One key for each kind of sheet; 0 means not encrypted.
struct SoundKeys {
    std::uint64_t bgm = 0;
    std::uint64_t se = 0;
    std::uint64_t voice = 0;

    /// Returns the key for a cue sheet. The beginning of the sheet's name tells its kind.
    std::uint64_t For(std::string_view sheet) const;

    /// Reads the keys; missing ones are 0. Throws `FormatException` for an invalid file; the text never shows a key.
    static SoundKeys Read(const std::filesystem::path& file);
};

}  // namespace Host
