// A cue made ready for the mixer: its time line in frames of the mixer, and the recordings on it. It never changes
// once it is made, so that mixer, reader and main thread read it side by side.
#pragma once

#include "host/sound/banks/SoundWave.h"

#include <cmath>
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

namespace Host {

struct SoundCue;

/// Frames a second and frames that are mixed in one go. Changes spread over one block.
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

    /// A stretch of the time line after which the playback jumps. A cue without blocks is one section.
    struct Section {
        double begin = 0;
        double end = 0;
        int next = -1;  // -1: the cue is over
    };

    struct Place {
        int section = 0;
        double position = 0;
    };

    struct Beat {
        double begin = 0;
        double length = 0;

        /// How many beats lie before a place on the time line.
        std::int64_t CountBefore(double position) const {
            return position <= begin ? 0 : static_cast<std::int64_t>(std::ceil((position - begin) / length));
        }
    };

    std::vector<Track> tracks;
    std::vector<Section> sections;
    bool hasBlocks = false;
    std::optional<Beat> beat;
    std::vector<double> tags;  // places, in the order of the cue's tags

    /// `waves` are those of the cue's tracks. Throws `FormatException` when the time line makes no sense.
    SoundScore(const SoundCue& cue, const std::vector<std::shared_ptr<SoundWave>>& waves);

    /// Where a playback stands that began in a section and has played for so long. Empty when it is over by then.
    std::optional<Place> PlaceAfter(int firstSection, double played) const;

    double Length() const { return sections.back().end; }

    /// Whether a playback that nobody stops goes on for ever.
    bool IsEndless() const;
};

}  // namespace Host
