// The small values that the sound system returns to its callers.
#pragma once

#include "host/objects/types/Enum.h"

#include <array>
#include <cstddef>
#include <cstdint>
#include <span>
#include <string>

namespace Host {

/// The state of a player. Callers rely on the numbers of these values.
HOST_ENUM(PlayerStatus, Stop, Prep, Playing, PlayEnd, Error)

/// The id of a playback that does not exist. `0xffffffff` is never a valid id either.
constexpr std::uint32_t NoPlayback = 0;

/// A marker on a cue's time line that a playback has passed.
struct SequencerTag {
    std::string tag;
    std::uint32_t playback = NoPlayback;
};

/// A position in music: bars and beats, counted from 0 on the cue's time line.
struct BeatPosition {
    int bar = 0;
    int beat = 0;
    float progress = 0;  // 0 to 1 within the beat
    float beatsPerMinute = 0;
    int beatsPerBar = 0;
};

/// The level of each channel: RMS and peak over the last 50 ms, and the highest peak of the last second.
struct SoundLevels {
    int channels = 0;
    std::array<float, 8> rms{};
    std::array<float, 8> peak{};
    std::array<float, 8> peakHold{};

    /// Writes the fields in their order, little-endian: one int32, then 24 floats.
    void Write(std::span<std::byte, 100> record) const;
};

}  // namespace Host
