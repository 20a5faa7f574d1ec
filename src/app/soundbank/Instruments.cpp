#include "app/soundbank/Instruments.h"

#include "app/soundbank/Loudness.h"
#include "host/base/Errors.h"
#include "host/sound/mixer/SoundScore.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <fluidsynth.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <regex>
#include <span>

namespace SoundBank {
namespace {

constexpr int Rate = Host::MixRate;
constexpr const char* FontFile = "/usr/share/sounds/sf3/FluidR3Mono_GM.sf3";

/// Returns the key's number: 60 for "c4".
int NumberOf(const std::string& key) {
    static const std::regex form("([a-g])(b?)([0-8])");
    std::smatch parts;
    if (!std::regex_match(key, parts, form)) {
        throw Host::FormatException(fmt::format("There is no key '{}'. Keys are called \"c4\" or \"bb3\".", key));
    }
    constexpr std::string_view Octave = "c d ef g a b";  // the blanks are the black keys
    const auto step = static_cast<int>(Octave.find(key.front()) - parts[2].length());
    return 12 * (std::stoi(parts[3]) + 1) + step;
}

/// Plays the instruments of the font, without any effects.
class Synthesizer {
public:
    Synthesizer() {
        fluid_settings_setnum(m_settings.get(), "synth.sample-rate", Rate);
        fluid_settings_setint(m_settings.get(), "synth.reverb.active", 0);
        fluid_settings_setint(m_settings.get(), "synth.chorus.active", 0);
        fluid_settings_setint(m_settings.get(), "synth.dynamic-sample-loading", 1);
        m_synth.reset(new_fluid_synth(m_settings.get()));
        const int font = fluid_synth_sfload(m_synth.get(), FontFile, 0);
        if (font == FLUID_FAILED) {
            throw Host::FileException(
                fmt::format("'{}' cannot be read. It is in the package fluidr3mono-gm-soundfont.", FontFile));
        }
        m_font = fluid_synth_get_sfont_by_id(m_synth.get(), font);
    }

    std::vector<float> Play(const std::string& instrument, const std::vector<int>& keys, std::size_t count) {
        fluid_preset_t* const preset = Find(instrument);
        fluid_synth_program_select(m_synth.get(), 0, fluid_sfont_get_id(m_font), fluid_preset_get_banknum(preset),
                                   fluid_preset_get_num(preset));
        Strike(keys, 1);  // a voice of the synthesizer begins a little differently when it is used for the first time
        return Strike(keys, count);
    }

private:
    fluid_preset_t* Find(const std::string& name) const {
        std::vector<std::string> names;
        fluid_sfont_iteration_start(m_font);
        while (fluid_preset_t* const preset = fluid_sfont_iteration_next(m_font)) {
            names.emplace_back(fluid_preset_get_name(preset));
            if (names.back() == name) {
                return preset;
            }
        }
        throw Host::FormatException(
            fmt::format("There is no instrument '{}'. Known are {}.", name, fmt::join(names, ", ")));
    }

    std::vector<float> Strike(const std::vector<int>& keys, std::size_t count) {
        for (const int key : keys) {
            constexpr int Velocity = 90;
            fluid_synth_noteon(m_synth.get(), 0, key, Velocity);
        }
        auto samples = Run(count);
        fluid_synth_all_sounds_off(m_synth.get(), 0);
        Run(1);
        return samples;
    }

    /// Asks for whole blocks only, or the next note would begin later.
    std::vector<float> Run(std::size_t count) {
        const auto block = static_cast<std::size_t>(fluid_synth_get_internal_bufsize(m_synth.get()));
        std::vector<float> left((count + block - 1) / block * block);
        std::vector<float> right(left.size());
        fluid_synth_write_float(m_synth.get(), static_cast<int>(left.size()), left.data(), 0, 1, right.data(), 0, 1);
        std::ranges::transform(left, right, left.begin(), std::plus());
        left.resize(count);
        return left;
    }

    template <auto Delete>
    using Deleter = decltype([](auto* object) { Delete(object); });

    std::unique_ptr<fluid_settings_t, Deleter<delete_fluid_settings>> m_settings{new_fluid_settings()};
    std::unique_ptr<fluid_synth_t, Deleter<delete_fluid_synth>> m_synth;
    fluid_sfont_t* m_font = nullptr;
};

/// Makes all instruments and keys alike in loudness. Chords are softer the more keys they have, as tones are. Only the
/// first two seconds count, so that one wave can go on where another one ends.
void EvenOut(std::vector<float>& samples, std::size_t keys) {
    constexpr float Loudness = 0.25f;  // root mean square of the loudest tenth of a second
    const auto beginning = std::span(samples).first(std::min<std::size_t>(samples.size(), 2 * Rate));
    const float loudest = std::ranges::max(PowersOf(beginning, Rate / 10));
    if (loudest <= 0) {
        throw Host::FormatException("The instrument is silent at these keys.");
    }
    Amplify(samples, Loudness / std::sqrt(loudest * static_cast<float>(keys)));
}

}  // namespace

Host::SoundSamples PlayNotes(const std::string& instrument, const std::vector<std::string>& keys, std::size_t count) {
    std::vector<int> numbers;
    std::ranges::transform(keys, std::back_inserter(numbers), NumberOf);
    static Synthesizer synthesizer;  // reads the font only once
    auto samples = synthesizer.Play(instrument, numbers, count);
    EvenOut(samples, keys.size());
    return {Rate, 1, std::move(samples)};
}

}  // namespace SoundBank
