/*
 * Turns the description of one wave into the bytes of a sound file. `Make` returns a recording as
 * it is; otherwise `MakeSamples` picks a generator by the member it finds first, and the result is
 * encoded as FLAC. Tones and noise are computed here in mono, while `PlayNotes` and `Speak`
 * deliver the rest. With a cache folder, the encoded bytes are kept under a hash of the
 * description, and later calls read them back.
 */
#include "app/soundbank/WaveMaker.h"

#include "app/soundbank/Instruments.h"
#include "app/soundbank/Speech.h"
#include "host/base/Errors.h"
#include "host/content/ValueReader.h"
#include "host/sound/banks/SoundFile.h"
#include "host/sound/mixer/BandFilter.h"
#include "host/sound/mixer/SoundScore.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <numbers>
#include <random>
#include <string>

namespace SoundBank {
namespace {

using Host::SoundSamples;

constexpr int Rate = Host::MixRate;
constexpr float Peak = 0.5f;

std::size_t FramesOf(double ms) {
    // Written as a negated range so that NaN, which fails both comparisons, is refused too. A
    // length of 1000 ms gives exactly `Rate` frames.
    if (!(ms >= 1 && ms <= 600'000)) {
        throw Host::FormatException("A wave lasts from 1 ms to 10 minutes.");
    }
    return static_cast<std::size_t>(std::lround(ms * Rate / 1000));
}

/// Rises over `attackMs`, or `shortestAttack` if that is longer, and falls, quickly first, over the last `decayMs`.
void Shape(std::vector<float>& samples, const nlohmann::json& json, double shortestAttack = 0) {
    const double attack = std::max(json.value("attackMs", 0.0), shortestAttack) * Rate / 1000;
    const double decay = json.value("decayMs", 0.0) * Rate / 1000;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        const double rise = attack > 0 ? std::min(1.0, static_cast<double>(i) / attack) : 1;
        // Halfway through the decay `fall` is 0.5 and its square 0.25. A decay longer than the
        // wave lowers it from the start: 100 samples with a decay of 200 begin at 0.25.
        const double fall = decay > 0 ? std::min(1.0, static_cast<double>(samples.size() - i) / decay) : 1;
        samples[i] *= static_cast<float>(rise * fall * fall);
    }
}

SoundSamples MakeTone(const nlohmann::json& json) {
    Host::AllowMembers(json, {"hz", "ms", "attackMs", "decayMs"});
    const auto pitches = json.at("hz").get<std::vector<double>>();
    std::vector<float> samples(FramesOf(json.at("ms")));
    for (std::size_t i = 0; i < samples.size(); ++i) {
        double sum = 0;
        for (const double hertz : pitches) {
            sum += std::sin(2 * std::numbers::pi * hertz * static_cast<double>(i) / Rate);
        }
        // The mean of the sines stays within -1 to 1, so a chord does not exceed `Peak` either.
        samples[i] = Peak * static_cast<float>(sum / static_cast<double>(pitches.size()));
    }
    Shape(samples, json);
    return {Rate, 1, std::move(samples)};
}

SoundSamples MakeNotes(const nlohmann::json& json) {
    Host::AllowMembers(json, {"instrument", "keys", "fromMs", "ms", "attackMs", "decayMs"});
    const std::size_t count = FramesOf(json.at("ms"));
    // The notes are played from their beginning and cut afterwards: `ms` 900 with `fromMs` 200
    // asks for 1100 ms and drops the first 200. The limit of 10 minutes therefore holds for the
    // sum.
    const std::size_t all = FramesOf(json["ms"].get<double>() + std::max(0.0, json.value("fromMs", 0.0)));
    auto notes = PlayNotes(json.at("instrument"), json.at("keys"), all);
    // Counts from the end, so exactly `count` values remain however the two lengths were rounded.
    // It needs at least `count` values from `PlayNotes`.
    notes.values.erase(notes.values.begin(), notes.values.end() - static_cast<std::ptrdiff_t>(count));
    Shape(notes.values, json);
    return notes;
}

// The filter fades in over its first block, which would be heard as a click, so that block is made and dropped.
std::vector<float> FilteredNoise(std::size_t count, Host::FrequencyBand band) {
    std::minstd_rand source(1);  // the same series each time
    std::vector<float> samples(Host::BlockFrames + count);
    for (float& sample : samples) {
        constexpr auto Range = static_cast<float>(std::minstd_rand::max());
        sample = 2 * static_cast<float>(source()) / Range - 1;
    }
    Host::BandFilter filter;
    for (std::size_t done = 0; done < samples.size(); done += Host::BlockFrames) {
        float* const row = samples.data() + done;
        filter.Run(&row, 1, static_cast<int>(std::min<std::size_t>(samples.size() - done, Host::BlockFrames)), band);
    }
    samples.erase(samples.begin(), samples.begin() + Host::BlockFrames);
    return samples;
}

/// Noise that does not die away begins where it ends, so that it can loop. Other noise begins softly, without a click.
SoundSamples MakeNoise(const nlohmann::json& json) {
    Host::AllowMembers(json, {"low", "high", "ms", "attackMs", "decayMs"});
    const std::size_t count = FramesOf(json.at("ms"));
    // Half the wave, but at most a quarter of a second, is blended: 90 ms gives a seam of 45 ms,
    // 2000 ms one of 250 ms. The mere presence of `decayMs`, even as 0, turns this off.
    const std::size_t seam = json.contains("decayMs") ? 0 : std::min<std::size_t>(count / 2, Rate / 4);
    const auto noise = FilteredNoise(count + seam, {json.value("low", 0.0f), json.value("high", 1.0f)});
    std::vector<float> samples(noise.begin(), noise.begin() + static_cast<std::ptrdiff_t>(count));
    for (std::size_t i = 0; i < seam; ++i) {
        const float share = static_cast<float>(i) / static_cast<float>(seam);
        // The first sample is `noise[count]`, which follows directly on the last one, `noise[count
        // - 1]`, so the loop has no jump. The squares of the two factors add up to 1, which keeps
        // the loudness even; plain shares would dip in the middle.
        samples[i] = noise[i] * std::sqrt(share) + noise[count + i] * std::sqrt(1 - share);
    }
    const float loudest = std::abs(*std::ranges::max_element(samples, {}, [](float each) { return std::abs(each); }));
    // The floor of 1e-6 avoids a division by zero if the band lets nothing through.
    std::ranges::for_each(samples, [&](float& sample) { sample *= Peak / std::max(loudest, 1e-6f); });
    constexpr double SoftBeginning = 2;  // ms
    // A looped wave gets no soft beginning of its own, because a fade would undo the seam.
    Shape(samples, json, seam == 0 ? SoftBeginning : 0);
    return {Rate, 1, std::move(samples)};
}

std::vector<std::byte> ReadFile(const std::filesystem::path& file) {
    const auto source = Host::OpenSoundBytes(file);
    std::vector<std::byte> bytes(static_cast<std::size_t>(source->Size()));
    source->Read(0, bytes);
    return bytes;
}

SoundSamples MakeSamples(const nlohmann::json& wave) {
    Host::AllowMembers(wave, {"tone", "notes", "noise", "say", "voice"});
    if (wave.contains("tone")) {
        return MakeTone(wave["tone"]);
    }
    if (wave.contains("notes")) {
        return MakeNotes(wave["notes"]);
    }
    if (wave.contains("noise")) {
        return MakeNoise(wave["noise"]);
    }
    if (wave.contains("say")) {
        return Speak(wave["say"], wave.value("voice", "en"));
    }
    throw Host::FormatException("A wave is a tone, notes, a noise, something to say or a file.");
}

/// The file appears whole or not at all. A cache that cannot be used only costs time, so its errors are dropped.
void Keep(const std::vector<std::byte>& bytes, const std::filesystem::path& file) {
    std::error_code ignored;
    std::filesystem::create_directories(file.parent_path(), ignored);
    // The process id keeps programs that share the cache from writing to the same unfinished file.
    // It lies beside `file`, so the rename stays within one folder.
    const std::string unfinished = fmt::format("{}.{}", file.string(), getpid());
    if (std::ofstream(unfinished, std::ios::binary)
            .write(reinterpret_cast<const char*>(bytes.data()), std::ssize(bytes))
            .flush()) {
        std::filesystem::rename(unfinished, file, ignored);
    }
}

}  // namespace

std::vector<std::byte> WaveMaker::Make(const nlohmann::json& wave) const {
    if (wave.contains("file")) {
        return ReadFile(m_recordings / wave["file"].get<std::string>());
    }
    if (m_cache.empty()) {
        return WriteFlac(MakeSamples(wave));
    }
    // `dump` writes members in sorted order, so their order in the sheet does not matter. The name
    // depends on the description alone: after a change to a generator, old files are still found
    // until the cache is emptied.
    const auto kept = m_cache / fmt::format("{:016x}.flac", std::hash<std::string>()(wave.dump()));
    if (access(kept.c_str(), R_OK) == 0) {
        return ReadFile(kept);
    }
    auto bytes = WriteFlac(MakeSamples(wave));
    Keep(bytes, kept);
    return bytes;
}

}  // namespace SoundBank
