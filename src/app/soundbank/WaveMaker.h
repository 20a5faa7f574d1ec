// Makes the recordings of a sheet from what its author wrote:
//
//     "ok":    { "tone":  { "hz": [880, 1320], "ms": 120, "attackMs": 5, "decayMs": 100 } }
//     "step":  { "noise": { "low": 0.2, "high": 0.6, "ms": 90, "decayMs": 80 } }
//     "hello": { "say": "Good morning.", "voice": "en" }
//     "wind":  { "file": "wind.flac" }
#pragma once

#include <nlohmann/json_fwd.hpp>

#include <cstddef>
#include <filesystem>
#include <vector>

namespace SoundBank {

/// The wave as a sound file. `folder` is where recordings lie. The same text gives the same bytes, but for speech,
/// which is a soft murmur where no voice is installed. Throws `Host::Exception`.
std::vector<std::byte> MakeWave(const nlohmann::json& wave, const std::filesystem::path& folder);

}  // namespace SoundBank
