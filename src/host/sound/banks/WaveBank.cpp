/*
 * Reads and writes wave banks: a head, a table of places, then the recordings. The constructor
 * checks the table once, and `Wave` hands out views that read from the shared file and decrypt on
 * demand. Writer and reader must count cipher offsets alike, from the first wave's first byte, or
 * the result is noise.
 */
#include "host/sound/banks/WaveBank.h"

#include "host/base/Errors.h"
#include "host/sound/banks/LittleEndian.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <fstream>
#include <span>

namespace Host {
namespace {

constexpr std::uint32_t Mark = 0x42574e46;  // "FNWB"
constexpr std::uint32_t Version = 1;
constexpr std::int64_t HeadSize = 16;
constexpr std::int64_t EntrySize = 16;

// Each step can be undone, so different inputs always give different results, and neighbouring
// block numbers give pads that look unrelated.
constexpr std::uint64_t Mix(std::uint64_t z) {
    z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
    z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
    return z ^ (z >> 31);
}

template <std::unsigned_integral T>
T ReadNumber(const SoundBytes& file, std::int64_t at) {
    // Starts as zeros, so that bytes which are not read count as 0.
    std::array<std::byte, sizeof(T)> bytes{};
    file.Read(at, bytes);
    return LoadLittle<T>(bytes);
}

template <std::unsigned_integral T>
void WriteNumber(std::ostream& file, T value) {
    std::array<std::byte, sizeof(T)> bytes{};
    StoreLittle<T>(bytes, value);
    file.write(reinterpret_cast<const char*>(bytes.data()), sizeof(T));
}

}  // namespace

// XORs the bytes with a pad that depends only on the key, the nonce and the position. Doing it
// twice restores the bytes, and any range can be decrypted without what precedes it.
void Cipher(WaveKey key, std::int64_t at, std::span<std::byte> bytes) {
    if (key.key == 0) {
        return;
    }
    std::array<std::byte, 8> pad{};
    for (std::size_t i = 0; i < bytes.size(); ++i) {
        const auto place = static_cast<std::uint64_t>(at) + i;
        // One pad serves 8 positions. A range may start inside such a block: with `at` 6 and 4
        // bytes, the first two use pad bytes 6 and 7, then a new pad gives bytes 0 and 1.
        if (i == 0 || place % 8 == 0) {
            StoreLittle<std::uint64_t>(pad, Mix(key.key + key.nonce + (place / 8 + 1) * 0x9E3779B97F4A7C15));
        }
        bytes[i] ^= pad[place % 8];
    }
}

// A view of one wave as if it were a file of its own. It shares ownership of the bank's file, so
// it may outlive the `WaveBank`.
class WaveBank::Part final : public SoundBytes {
public:
    Part(std::shared_ptr<const SoundBytes> file, Place place, std::int64_t begin, WaveKey key)
        : m_file(std::move(file)), m_place(place), m_begin(begin), m_key(key) {}

    std::int64_t Size() const override { return m_place.size; }

    std::size_t Read(std::int64_t at, std::span<std::byte> bytes) const override {
        // Stops at the wave's end, so that a read never runs on into the next wave; at or past the
        // end, nothing is left.
        const auto left = static_cast<std::size_t>(std::clamp<std::int64_t>(m_place.size - at, 0, m_place.size));
        const auto count = m_file->Read(m_place.offset + at, bytes.first(std::min(bytes.size(), left)));
        // Only the bytes that were really read are decrypted, at their place relative to the first
        // wave.
        Cipher(m_key, m_place.offset + at - m_begin, bytes.first(count));
        return count;
    }

private:
    std::shared_ptr<const SoundBytes> m_file;
    Place m_place;
    std::int64_t m_begin;
    WaveKey m_key;
};

WaveBank::WaveBank(const std::filesystem::path& file) : m_file(OpenSoundBytes(file)) {
    const std::int64_t count = ReadNumber<std::uint32_t>(*m_file, 8);
    // The table must fit into the file before any entry is read. The count has 32 bits, so the
    // product cannot overflow.
    if (ReadNumber<std::uint32_t>(*m_file, 0) != Mark || ReadNumber<std::uint32_t>(*m_file, 4) != Version ||
        HeadSize + count * EntrySize > m_file->Size()) {
        throw FormatException(fmt::format("'{}' is no wave bank.", file.string()));
    }
    for (std::int64_t i = 0; i < count; ++i) {
        const std::int64_t entry = HeadSize + i * EntrySize;
        const auto offset = ReadNumber<std::uint64_t>(*m_file, entry);
        const auto size = ReadNumber<std::uint64_t>(*m_file, entry + 8);
        const auto fileSize = static_cast<std::uint64_t>(m_file->Size());
        // Subtracts instead of adding, because `offset + size` could wrap around. What passes also
        // fits into the signed fields.
        if (offset > fileSize || size > fileSize - offset) {
            throw FormatException(fmt::format("The wave bank '{}' is cut off.", file.string()));
        }
        m_places.push_back({static_cast<std::int64_t>(offset), static_cast<std::int64_t>(size)});
    }
    m_begin = m_places.empty() ? 0 : m_places.front().offset;
}

std::shared_ptr<const SoundBytes> WaveBank::Wave(std::size_t index, WaveKey key) const {
    return std::make_shared<Part>(m_file, m_places.at(index), m_begin, key);
}

void WriteWaveBank(const std::filesystem::path& file, const std::vector<std::vector<std::byte>>& waves, WaveKey key) {
    std::ofstream stream(file, std::ios::binary);
    WriteNumber(stream, Mark);
    WriteNumber(stream, Version);
    WriteNumber(stream, static_cast<std::uint32_t>(waves.size()));
    WriteNumber(stream, std::uint32_t{0});
    // The recordings follow the table directly. For two waves of 10 and 20 bytes this is 16 + 2 *
    // 16 = 48, and the offsets are 48 and 58.
    const auto begin = static_cast<std::uint64_t>(HeadSize + EntrySize * std::ssize(waves));
    std::uint64_t offset = begin;
    for (const auto& wave : waves) {
        WriteNumber(stream, offset);
        WriteNumber(stream, std::uint64_t{wave.size()});
        offset += wave.size();
    }
    std::int64_t at = 0;
    // Takes a copy of each wave, since the cipher works in place and the caller's data must stay
    // as it is.
    for (auto wave : waves) {
        Cipher(key, at, wave);
        stream.write(reinterpret_cast<const char*>(wave.data()), std::ssize(wave));
        at += std::ssize(wave);
    }
    // A stream that failed earlier stays failed, so this one check also covers opening and every
    // write.
    if (!stream.flush()) {
        throw FileException(fmt::format("'{}' cannot be written.", file.string()));
    }
}

}  // namespace Host
