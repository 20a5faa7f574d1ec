/*
 * Splits a running count of beats into bar, beat and progress.
 */
#include "host/sound/banks/SoundCue.h"

#include <cstdint>

namespace Host {

// With 4 beats per bar, 9.5 beats give bar 2, beat 1 and progress 0.5, all counted from 0.
BeatPosition BeatAt(const CueBeat& beat, double beats) {
    const auto whole = static_cast<std::int64_t>(beats);
    return {static_cast<int>(whole / beat.perBar), static_cast<int>(whole % beat.perBar),
            static_cast<float>(beats - static_cast<double>(whole)), static_cast<float>(beat.perMinute), beat.perBar};
}

}  // namespace Host
