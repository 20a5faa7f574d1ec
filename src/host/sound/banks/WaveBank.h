// The ".awb" file, all numbers little-endian: "FNWB", version, wave count, 4 zero bytes; for each wave its offset from
// the file's start and its size, 8 bytes each; then the sound files as they are.
//
// The sound files may be enciphered. That keeps them from casual listening and protects nothing more: whoever has the
// program has the key.
#pragma once

#include "host/sound/banks/SoundBytes.h"

#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <vector>

namespace Host {

/// Key 0 leaves everything as it is.
struct WaveKey {
    std::uint64_t key = 0;
    std::uint64_t nonce = 0;
};

/// Enciphers and deciphers, which is the same. `at` counts from the first wave's first byte.
void Cipher(WaveKey key, std::int64_t at, std::span<std::byte> bytes);

class WaveBank {
public:
    /// Throws `MissingFileException` or `FormatException`.
    explicit WaveBank(const std::filesystem::path& file);

    std::size_t Count() const { return m_places.size(); }

    /// The sound file at `index`, read with `key`.
    std::shared_ptr<const SoundBytes> Wave(std::size_t index, WaveKey key) const;

private:
    struct Place {
        std::int64_t offset = 0;
        std::int64_t size = 0;
    };
    class Part;

    std::shared_ptr<const SoundBytes> m_file;
    std::vector<Place> m_places;
    std::int64_t m_begin = 0;  // of the first wave
};

/// Writes such a file. The same waves give the same bytes.
void WriteWaveBank(const std::filesystem::path& file, const std::vector<std::vector<std::byte>>& waves, WaveKey key);

}  // namespace Host
