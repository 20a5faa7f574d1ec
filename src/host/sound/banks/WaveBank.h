// Reads and writes wave banks (".awb"), which hold the recordings of a cue sheet. All numbers are little-endian:
// "FNWB", version, wave count, 4 zero bytes; for each wave its offset from the file's start and its size, 8 bytes each;
// then the complete sound files.
//
// The sound files may be encrypted. That only prevents casual listening: whoever has the program has the key.
#pragma once

#include "host/sound/banks/SoundBytes.h"

#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <vector>

namespace Host {

/// Key 0 means not encrypted.
struct WaveKey {
    std::uint64_t key = 0;
    std::uint64_t nonce = 0;
};

/// Encrypts or decrypts, which is the same operation. `at` is the offset of `bytes` from the first wave's first byte.
void Cipher(WaveKey key, std::int64_t at, std::span<std::byte> bytes);

class WaveBank {
public:
    /// Opens a wave bank. Throws `MissingFileException` or `FormatException`.
    explicit WaveBank(const std::filesystem::path& file);

    std::size_t Count() const { return m_places.size(); }

    /// Returns the sound file at `index`, decrypted with `key`.
    std::shared_ptr<const SoundBytes> Wave(std::size_t index, WaveKey key) const;

private:
    struct Place {
        std::int64_t offset = 0;
        std::int64_t size = 0;
    };
    class Part;

    std::shared_ptr<const SoundBytes> m_file;
    std::vector<Place> m_places;
    std::int64_t m_begin = 0;  // the offset of the first wave in the file
};

/// Writes a wave bank. The same waves always give the same bytes.
void WriteWaveBank(const std::filesystem::path& file, const std::vector<std::vector<std::byte>>& waves, WaveKey key);

}  // namespace Host
