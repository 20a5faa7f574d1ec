#include "app/soundbank/Speech.h"

#include "app/soundbank/Loudness.h"
#include "host/base/ScratchFolder.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <numbers>
#include <numeric>
#include <vector>

extern char** environ;

namespace SoundBank {
namespace {

constexpr int Rate = 48000;

/// Runs a program with its arguments as they are, no shell between. False when it is missing or fails.
bool Run(std::vector<std::string> words) {
    std::vector<char*> arguments;
    std::ranges::transform(words, std::back_inserter(arguments), [](std::string& word) { return word.data(); });
    arguments.push_back(nullptr);
    pid_t process = 0;
    int status = 1;
    return posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments.data(), environ) == 0 &&
           waitpid(process, &status, 0) == process && status == 0;
}

Host::SoundSamples Murmur(const std::string& text) {
    constexpr std::size_t LetterFrames = 60 * Rate / 1000;
    const auto isLetter = [](char byte) { return (byte & 0xc0) != 0x80; };  // one of UTF-8's first bytes
    const auto letters = static_cast<std::size_t>(std::ranges::count_if(text, isLetter));
    Host::SoundSamples samples{Rate, 1, std::vector<float>(std::max<std::size_t>(letters, 1) * LetterFrames)};
    for (std::size_t i = 0; i < samples.values.size(); ++i) {
        const double letter = static_cast<double>(i) / LetterFrames;
        const double swell = std::sin(std::numbers::pi * (letter - std::floor(letter)));
        const double hertz = 140 + 30 * std::sin(letter * 0.9);
        const double turns = hertz * static_cast<double>(i) / Rate;
        samples.values[i] = static_cast<float>(0.15 * swell * std::sin(2 * std::numbers::pi * turns));
    }
    return samples;
}

/// Brings each line to the same loudness, so that no voice is harder to understand than the others. Only the loud
/// stretches count, not the pauses between words.
void EvenOut(Host::SoundSamples& speech) {
    constexpr float Loudness = 0.105f;  // root mean square of the loud stretches
    auto powers = PowersOf(speech.values, static_cast<std::size_t>(speech.rate) / 20);
    const float loudest = powers.empty() ? 0 : std::ranges::max(powers);
    if (loudest <= 0) {
        return;
    }
    std::erase_if(powers, [&](float power) { return power < 0.01f * loudest; });
    const float mean = std::accumulate(powers.begin(), powers.end(), 0.0f) / static_cast<float>(powers.size());
    Amplify(speech.values, Loudness / std::sqrt(mean));
}

}  // namespace

Host::SoundSamples Speak(const std::string& text, const std::string& voice) {
    const Host::ScratchFolder scratch;
    const std::string textFile = scratch.Path() / "line.txt";
    const std::string soundFile = scratch.Path() / "line.wav";
    std::ofstream(textFile) << text;
    if (!Run({"espeak-ng", "-v", voice, "-w", soundFile, "-f", textFile}) || !std::filesystem::exists(soundFile)) {
        return Murmur(text);
    }
    auto speech = Host::SoundFile(Host::OpenSoundBytes(soundFile)).ReadAll();
    EvenOut(speech);
    return speech;
}

}  // namespace SoundBank
