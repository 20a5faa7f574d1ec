// Creates sound banks during a test, with a sound system that needs no device. Frames last 20 ms.
#pragma once

#include "host/sound/SoundPlayer.h"
#include "host/sound/SoundSystem.h"
#include "host/sound/banks/CueSheet.h"
#include "host/sound/banks/SoundFile.h"
#include "host/sound/banks/WaveBank.h"
#include "host/sound/mixer/SoundCapture.h"

#include <filesystem>
#include <string>
#include <vector>

namespace Host {

/// Writes sound banks to a temporary folder, and registers them with the running sound system.
class SoundBanks {
public:
    SoundBanks();
    ~SoundBanks();

    /// Returns a mono sine wave with an amplitude of 0.5.
    static SoundSamples Tone(double hertz, double ms);

    /// Writes and registers a sheet with these cues. Waves are tones, named by their hertz and milliseconds:
    /// "440:1000".
    std::shared_ptr<CueSheet> Sheet(const std::string& name, const std::vector<std::string>& cues, WaveKey key = {});

    /// Writes and registers the project settings.
    void Project(const std::string& json);

    const std::filesystem::path folder;
};

class SoundStudio : public SoundBanks {
public:
    SoundStudio();

    void RunFrames(int count);

    /// Returns the errors since the last call.
    std::vector<std::string> TakeErrors() { return std::exchange(m_errors, {}); }

    SoundSystem system;

private:
    int m_frame = 0;
    std::vector<std::string> m_errors;
    Subscription m_errorSubscription;
};

}  // namespace Host
