// Mixes all voices into the output, block by block. `Mix` is called by the output device's thread or, without a device,
// by the main thread in each frame.
//
// `Mix` never waits, allocates or frees memory, or reads a file. The main thread controls the mixer by orders:
// functions that run before the next block. The main thread also destroys them, with everything that they captured:
//
//     mixer.Send({[voice](SoundMixer& each) { each.Start(*voice); }});
#pragma once

#include "host/sound/mixer/MixerVoice.h"
#include "host/sound/mixer/SoundReports.h"

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

namespace Host {

class SoundMixer {
public:
    using Order = std::move_only_function<void(SoundMixer&)>;

    SoundMixer();
    ~SoundMixer();

    // To be called from the main thread.

    /// Sends orders that take effect together, before the same block. Each must own what it refers to, by a shared
    /// pointer.
    void Send(std::vector<Order> orders);

    /// Returns the tags and beats passed since the last call, in order of time.
    ScratchList<SoundReport> TakeReports() { return m_reports.Take(); }

    // May be called from any thread.

    /// Returns the number of frames mixed so far. Advances at the end of each block.
    std::int64_t Clock() const { return m_clock.load(); }

    // To be called by orders.

    void Start(MixerVoice& voice);
    SoundBuses& Buses() { return *m_buses; }
    void SwapBuses(std::shared_ptr<SoundBuses>& buses) { m_buses.swap(buses); }
    void AddTap(LevelTap& tap);
    void RemoveTap(LevelTap& tap);

    // One thread at a time: the output device's, or else the main thread.

    /// Mixes `count` frames and writes them as pairs of left and right.
    void Mix(int count, float* interleaved);

private:
    struct Letter;

    void RunOrders();
    void MixOneBlock(int count, float* interleaved);
    void MixVoices(int count, std::int64_t clock);

    std::shared_ptr<SoundBuses> m_buses = std::make_shared<SoundBuses>();
    MixerVoice* m_voices = nullptr;
    LevelTap* m_taps = nullptr;
    std::unique_ptr<MixSpace> m_space = std::make_unique<MixSpace>();
    SoundReports m_reports;
    std::atomic<std::int64_t> m_clock = 0;
    std::atomic<Letter*> m_sent = nullptr;  // newest first
    std::atomic<Letter*> m_done = nullptr;
};

}  // namespace Host
