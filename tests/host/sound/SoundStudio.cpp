/*
 * Makes sound data for the tests, and a sound system that they step by hand. Sheet turns the waves
 * named in the cues into FLAC tones, writes the bank and registers it with the running system,
 * which therefore has to exist first. SoundStudio collects the system's errors until TakeErrors
 * empties the list.
 */
#include "SoundStudio.h"

#include "host/sound/banks/SoundBankWriter.h"

#include <unistd.h>

#include <fstream>
#include <numbers>
#include <regex>

namespace Host {

SoundBanks::SoundBanks() : folder(std::filesystem::temp_directory_path() / fmt::format("sound-{}", getpid())) {
    std::filesystem::create_directories(folder);
}

SoundBanks::~SoundBanks() {
    std::filesystem::remove_all(folder);
}

SoundSamples SoundBanks::Tone(double hertz, double ms) {
    SoundSamples samples;
    // At 48000 Hz a millisecond has 48 samples, so 100 ms give 4800 values.
    samples.values.resize(static_cast<std::size_t>(std::lround(ms * 48)));
    for (std::size_t i = 0; i < samples.values.size(); ++i) {
        const double turns = hertz * static_cast<double>(i) / 48000;
        samples.values[i] = static_cast<float>(0.5 * std::sin(2 * std::numbers::pi * turns));
    }
    return samples;
}

std::shared_ptr<CueSheet> SoundBanks::Sheet(const std::string& name, const std::vector<std::string>& cues,
                                            WaveKey key) {
    SoundBankWriter bank;
    const std::regex wave("\"wave\": *\"(([0-9]+):([0-9]+))\"");
    for (const std::string& cue : cues) {
        // For "440:1000" the groups are 440:1000, 440 and 1000: the wave's name, its hertz and its
        // milliseconds.
        for (std::sregex_iterator each(cue.begin(), cue.end(), wave), end; each != end; ++each) {
            bank.AddWave((*each)[1], WriteFlac(Tone(std::stod((*each)[2]), std::stod((*each)[3]))));
        }
        bank.AddCue(cue);
    }
    const std::string path = (folder / name).string();
    bank.Write(path, key);
    return SoundSystem::Running().RegisterSheet(name, path + ".acb", path + ".awb");
}

void SoundBanks::Project(const std::string& json) {
    const auto file = folder / "project.acf";
    std::ofstream(file) << json;
    SoundSystem::Running().RegisterProject(file);
}

// The system is declared before the error list and the subscription, so it exists when the
// subscription is made and outlives it.
SoundStudio::SoundStudio()
    : m_errorSubscription(
          system.ErrorsAsObservable().Subscribe([this](const std::string& line) { m_errors.push_back(line); })) {}

void SoundStudio::RunFrames(int count) {
    for (int i = 0; i < count; ++i) {
        system.BeginFrame(0.02, ++m_frame);
        system.EndFrame();
    }
}

}  // namespace Host
