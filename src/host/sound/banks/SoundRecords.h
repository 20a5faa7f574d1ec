// The small values with which the sound system answers.
#pragma once

#include "host/objects/types/Enum.h"

#include <array>
#include <cstddef>
#include <cstdint>
#include <span>
#include <string>

namespace Host {

/// What a player does; the numbers are those that callers print and compare.
HOST_ENUM(PlayerStatus, Stop, Prep, Playing, PlayEnd, Error)

/// The id of a playback that does not exist. All ones mean the same.
constexpr std::uint32_t NoPlayback = 0;

/// A marker on a cue's time line that a playback has passed.
struct SequencerTag {
    std::string tag;
    std::uint32_t playback = NoPlayback;
};

/// Where a cue stands in its music. Bars and beats count from 0, by the place on the cue's time line.
struct BeatPosition {
    int bar = 0;
    int beat = 0;
    float progress = 0;  // 0 to 1 within the beat
    float beatsPerMinute = 0;
    int beatsPerBar = 0;
};

/// How loud something was: RMS and peak over the last 50 ms, hold over the last second.
struct SoundLevels {
    int channels = 0;
    std::array<float, 8> rms{};
    std::array<float, 8> peak{};
    std::array<float, 8> peakHold{};

    /// The fields in this order, little-endian: an int32, then 24 floats.
    void Write(std::span<std::byte, 100> record) const;
};

}  // namespace Host
