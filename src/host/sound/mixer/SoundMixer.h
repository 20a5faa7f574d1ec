// Mixes everything that sounds, block by block. Either a sound device pulls it, on a thread of its own, or the frame
// pushes it; see `Mix`.
//
// The driving thread never waits, allocates, frees or reads a file. The main thread sends orders: functions that run
// before the next block. They are made and dropped on the main thread, with all that they hold:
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

    // Main thread.

    /// The orders take effect together. Whom they name must live until they are over, so they share its ownership.
    void Send(std::vector<Order> orders);

    /// The tags and beats passed since the last call, by time.
    ScratchList<SoundReport> TakeReports() { return m_reports.Take(); }

    // Any thread.

    /// Frames mixed so far. It moves at the end of each block.
    std::int64_t Clock() const { return m_clock.load(); }

    // Orders.

    void Start(MixerVoice& voice);
    SoundBuses& Buses() { return *m_buses; }
    void SwapBuses(std::shared_ptr<SoundBuses>& buses) { m_buses.swap(buses); }
    void AddTap(LevelTap& tap);
    void RemoveTap(LevelTap& tap);

    // The one thread that drives.

    /// Mixes `count` frames: pairs of left and right.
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
