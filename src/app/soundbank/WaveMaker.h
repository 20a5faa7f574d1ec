// Creates the waves of a sheet from their descriptions:
//
//     "ok":    { "tone":  { "hz": [880, 1320], "ms": 120, "attackMs": 5, "decayMs": 100 } }
//     "third": { "notes": { "instrument": "Music Box", "keys": ["g5", "bb5"], "ms": 900, "decayMs": 250 } }
//     "step":  { "noise": { "low": 0.2, "high": 0.6, "ms": 90, "decayMs": 80 } }
//     "hello": { "say": "Good morning.", "voice": "en" }
//     "wind":  { "file": "wind.flac" }
//
// Notes can leave out their first "fromMs": strings need some time to speak, and a wave can go on where another ends.
#pragma once

#include <nlohmann/json_fwd.hpp>

#include <cstddef>
#include <filesystem>
#include <vector>

namespace SoundBank {

class WaveMaker {
public:
    /// `recordings` is the folder of the waves that name a "file". All other waves are stored in the folder `cache`,
    /// and only created if they are not there; empty for no cache. Several programs may use the same cache.
    WaveMaker(std::filesystem::path recordings, std::filesystem::path cache)
        : m_recordings(std::move(recordings)), m_cache(std::move(cache)) {}

    /// Returns the wave as a sound file. The same description always gives the same bytes, except for speech, which is
    /// a soft murmur if no voice is installed. Throws `Host::Exception` if it fails.
    std::vector<std::byte> Make(const nlohmann::json& wave) const;

private:
    std::filesystem::path m_recordings;
    std::filesystem::path m_cache;
};

}  // namespace SoundBank
