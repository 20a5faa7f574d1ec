// A cue prepared for the mixer: its time line in mixer frames, and the recordings on it. It never changes after its
// creation, so that several threads can read it at the same time.
#pragma once

#include "host/sound/banks/SoundWave.h"

#include <cmath>
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

namespace Host {

struct SoundCue;

/// The mixer's sample rate, and the number of frames in a block. Changes of volume and filter are spread over one
/// block.
constexpr int MixRate = 48000;
constexpr int BlockFrames = 256;

constexpr double FramesOfMs(double ms) {
    return ms * (MixRate / 1000.0);
}
constexpr double MsOfFrames(double frames) {
    return frames / (MixRate / 1000.0);
}

struct SoundScore {
    struct Track {
        std::shared_ptr<SoundWave> wave;
        double begin = 0;

        double End() const { return begin + static_cast<double>(wave->Frames()) * MixRate / wave->Rate(); }
    };

    /// A part of the time line: a block, or the whole cue if it has no blocks. At its end the playback jumps to `next`.
    struct Section {
        double begin = 0;
        double end = 0;
        int next = -1;  // the section that follows; -1: the cue ends
    };

    struct Place {
        int section = 0;
        double position = 0;
    };

    struct Beat {
        double begin = 0;
        double length = 0;

        /// Returns how many beats lie before a position on the time line.
        std::int64_t CountBefore(double position) const {
            return position <= begin ? 0 : static_cast<std::int64_t>(std::ceil((position - begin) / length));
        }
    };

    std::vector<Track> tracks;
    std::vector<Section> sections;
    bool hasBlocks = false;
    std::optional<Beat> beat;
    std::vector<double> tags;  // their positions, in the order of the cue's tags

    /// `waves` has one recording for each of the cue's tracks. Throws `FormatException` if the time line is invalid.
    SoundScore(const SoundCue& cue, const std::vector<std::shared_ptr<SoundWave>>& waves);

    /// Returns the position of a playback that began in section `firstSection` and has played for `played` frames.
    /// Empty if it is over by then.
    std::optional<Place> PlaceAfter(int firstSection, double played) const;

    double Length() const { return sections.back().end; }

    /// Whether the cue loops for ever unless it is stopped.
    bool IsEndless() const;
};

}  // namespace Host
