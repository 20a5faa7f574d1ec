/*
 * Turns the loudness of spoken lines into clips that open and close a mouth. For each voiced cue
 * the sound energy is gathered around evenly spaced keys, scaled by the line's own peak and
 * written as JSON, once for each of two languages.
 */
#include "app/soundbank/LipClips.h"

#include "host/sound/banks/SoundFile.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>

namespace SoundBank {
namespace {

/// Keys in a second: enough for three to a syllable.
constexpr double KeyRate = 20;

/// Shares of a line's greatest loudness: up to the first the mouth is shut, from the second on it is wide open.
constexpr float Silent = 0.1f;
constexpr float Loud = 0.65f;

// "12" is a row number, while "12a" and an empty name are not.
bool IsRowNumber(const std::string& name) {
    return !name.empty() && name.find_first_not_of("0123456789") == std::string::npos;
}

/// The energy of the cue's sound around each key.
std::vector<float> EnergiesOf(const Host::SoundCue& cue, const std::vector<Wave>& waves) {
    // Starts with one key, so that `ClipOf` has a first one to shut even if the cue has no tracks.
    std::vector<float> energies(1);
    for (const Host::CueTrack& track : cue.tracks) {
        const Wave& wave = *std::ranges::find(waves, track.wave, &Wave::name);
        const auto samples = Host::SoundFile(std::make_shared<Host::SoundBytesInMemory>(wave.file)).ReadAll();
        // The values of all channels lie in one row, so the channels count too: 48000 Hz in stereo
        // gives 4800 values for each key.
        const double samplesPerKey = samples.rate * samples.channels / KeyRate;
        // The added half centres each key on its time. A track at 100 ms starts at 2.5, so key 2,
        // which stands for 0.1 s, takes its sound up to 125 ms.
        const double firstKey = std::max(track.atMs, 0.0) / 1000 * KeyRate + 0.5;
        for (std::size_t i = 0; i < samples.values.size(); ++i) {
            const auto key = static_cast<std::size_t>(firstKey + static_cast<double>(i) / samplesPerKey);
            if (key >= energies.size()) {
                energies.resize(key + 1);
            }
            // Dividing by the values per key makes this a mean square, which does not depend on
            // the wave's rate or channels. Tracks that overlap add up.
            energies[key] += static_cast<float>(samples.values[i] * samples.values[i] / samplesPerKey);
        }
    }
    return energies;
}

std::string ClipOf(std::vector<float> energies) {
    // The mouth is shut at the first key and at one added after the last, so no clip leaves it
    // open.
    energies.front() = 0;
    energies.push_back(0);
    // The lower bound keeps a silent line from dividing by zero; its mouth stays shut.
    const float greatest = std::max(std::ranges::max(energies), 1e-9f);
    nlohmann::json keys = nlohmann::json::array();
    for (const float energy : energies) {
        // The root turns energy into loudness. A key with a quarter of the greatest energy has
        // half the loudness, and (0.5 - 0.1) / 0.55 = 0.73 is written as 73.
        const float open = std::clamp((std::sqrt(energy / greatest) - Silent) / (Loud - Silent), 0.0f, 1.0f);
        keys.push_back({static_cast<double>(keys.size()) / KeyRate, std::lround(open * 100)});
    }
    return fmt::format(R"({{"tracks": [{{"of": "Face", "shape": "MouthOpen", "keys": {}}}]}})", keys.dump());
}

}  // namespace

std::vector<Table> MakeLipClips(const Sheet& sheet) {
    std::vector<Table> clips;
    const auto add = [&](const Host::SoundCue& cue, Language language, std::string_view languageName) {
        const std::string path = fmt::format("{}/{}", languageName, cue.name);
        clips.push_back({"MotionClip", "lips/" + path, "Velin/LipSync/" + path,
                         ClipOf(EnergiesOf(cue, sheet.waves[static_cast<std::size_t>(language)]))});
    };
    for (const CueGroup& group : sheet.groups) {
        for (const Cue& each : group.cues) {
            // Only cues of a voice sheet that are named by a row number get clips, one in each
            // language from that language's own waves.
            if (sheet.IsVoice() && IsRowNumber(each.cue.name)) {
                add(each.cue, Language::Japanese, "Japanese");
                add(each.cue, Language::English, "English");
            }
        }
    }
    return clips;
}

}  // namespace SoundBank
