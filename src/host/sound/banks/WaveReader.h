// Loads the samples that playbacks are about to need, and unloads those of long recordings that are no longer needed.
//
// While an output device is open, a thread reads ahead. Without a device, the main thread reads before each block, so
// that every run gives the same samples.
#pragma once

#include "host/sound/mixer/MixerVoice.h"

#include <condition_variable>
#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace Host {

class SoundMixer;

class WaveReader {
public:
    explicit WaveReader(const SoundMixer& mixer) : m_mixer(mixer) {}
    ~WaveReader() { StopThread(); }

    /// Loads samples for this playback until it is over.
    void Follow(std::shared_ptr<const MixerVoice> voice);

    /// Called before each block that the main thread mixes. Does nothing while the reading thread runs.
    void ReadInPlace();

    void StartThread();
    void StopThread();

    /// Returns one line for each recording that could not be read since the last call.
    std::vector<std::string> TakeErrors();

private:
    /// A piece of a recording.
    struct Part {
        std::shared_ptr<SoundWave> wave;
        std::int64_t index = 0;

        friend auto operator<=>(const Part&, const Part&) = default;
    };

    /// An unloaded piece, kept until the mixer no longer reads it, and the mixer's clock when it was unloaded.
    struct Dropped {
        SoundWave::Piece piece;
        std::int64_t clock = 0;
    };

    void Run();
    void Pass();
    void FindWanted();
    void AddReachable(const MixerVoice& voice, const SoundScore::Track& track);
    void AddParts(const SoundScore::Track& track, double from, double to);
    void LoadWanted();
    void DropUnwanted();

    const SoundMixer& m_mixer;

    std::mutex m_mutex;  // protects the fields from here to `m_isStopping`
    std::condition_variable m_news;
    std::vector<std::shared_ptr<const MixerVoice>> m_arrived;
    std::vector<std::string> m_errors;
    bool m_isStopping = false;
    std::thread m_thread;

    // Used by the reading thread while it runs, else by the main thread.
    std::vector<std::shared_ptr<const MixerVoice>> m_voices;
    std::vector<Part> m_wanted;  // sorted
    std::vector<Part> m_held;    // the loaded pieces of long recordings
    std::vector<Dropped> m_dropped;
};

}  // namespace Host
