// Brings the samples that playbacks are about to need, and drops those of long waves that nobody needs any more.
//
// Driven by the frame, it reads in place: every run gives the same samples. While a sound device pulls, a thread of its
// own reads ahead.
#pragma once

#include "host/sound/mixer/MixerVoice.h"

#include <condition_variable>
#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <thread>
#include <vector>

namespace Host {

class SoundMixer;

class WaveReader {
public:
    explicit WaveReader(const SoundMixer& mixer) : m_mixer(mixer) {}
    ~WaveReader() { StopThread(); }

    /// Reads for this playback until it is over.
    void Follow(std::shared_ptr<const MixerVoice> voice);

    /// Before each block that the frame mixes. Does nothing while the thread runs.
    void ReadInPlace();

    void StartThread();
    void StopThread();

    /// What could not be read since the last call, one line each.
    std::vector<std::string> TakeErrors();

private:
    /// A piece that was taken out of its wave, and the mixer's clock at that time.
    struct Dropped {
        SoundWave::Piece piece;
        std::int64_t clock = 0;
    };
    using Wanted = std::map<std::shared_ptr<SoundWave>, std::set<std::int64_t>>;

    void Run();
    void Pass();
    Wanted WhatIsWanted();
    void Read(SoundWave& wave, const std::set<std::int64_t>& pieces);
    void Drop(SoundWave& wave, const std::set<std::int64_t>& wanted);

    const SoundMixer& m_mixer;

    std::mutex m_mutex;  // between main thread and reader, for these
    std::condition_variable m_news;
    std::vector<std::shared_ptr<const MixerVoice>> m_arrived;
    std::vector<std::string> m_errors;
    bool m_isStopping = false;
    std::thread m_thread;

    // Whoever reads: the thread while it runs, else the main thread.
    std::vector<std::shared_ptr<const MixerVoice>> m_voices;
    Wanted m_held;  // the long waves that have pieces
    std::vector<Dropped> m_dropped;
};

}  // namespace Host
