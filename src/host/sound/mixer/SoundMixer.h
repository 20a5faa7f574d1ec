// Mixes all voices into the output, block by block. `Mix` is called by the output device's thread or, while no device
// asks for samples, by the main thread in each frame.
//
// `Mix` never waits, allocates or frees memory, or reads a file. The main thread controls the mixer by orders:
// functions that run before the next block. The main thread also destroys them, with everything that they captured:
//
//     mixer.Order([voice](SoundMixer& each) { each.Start(*voice); });
//     mixer.SendOrders();
#pragma once

#include "host/sound/mixer/MixerVoice.h"
#include "host/sound/mixer/SoundReports.h"

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <memory>

namespace Host {

class SoundMixer {
public:
    SoundMixer();
    ~SoundMixer();

    // To be called from the main thread.

    /// Adds a function for `SendOrders`. It must own what it refers to, by a shared pointer.
    template <class Function>
    void Order(Function function) {
        struct FunctionOrder final : AnyOrder {
            explicit FunctionOrder(Function work) : call(std::move(work)) {}
            void Run(SoundMixer& mixer) override { call(mixer); }
            Function call;
        };
        AddOrder(std::make_unique<FunctionOrder>(std::move(function)));
    }

    /// Sends the orders added since the last call. They run one after the other, before the same block.
    void SendOrders();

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

    // To be called from the output device's thread, or else from the main thread.

    /// Mixes `count` frames and writes them as pairs of left and right. While the other thread mixes, it writes silence
    /// instead.
    void Mix(int count, float* interleaved);

private:
    /// Orders come and go in every frame in which a sound changes, so their memory is used again.
    struct AnyOrder {
        virtual ~AnyOrder() = default;
        virtual void Run(SoundMixer& mixer) = 0;

        static void* operator new(std::size_t size);
        static void operator delete(void* memory, std::size_t size);

        AnyOrder* next = nullptr;
    };

    void AddOrder(std::unique_ptr<AnyOrder> order);
    void RunOrders();
    void MixOneBlock(int count, float* interleaved);
    void MixVoices(int count, std::int64_t clock);

    std::shared_ptr<SoundBuses> m_buses = std::make_shared<SoundBuses>();
    MixerVoice* m_voices = nullptr;
    LevelTap* m_taps = nullptr;
    std::unique_ptr<MixSpace> m_space = std::make_unique<MixSpace>();
    SoundReports m_reports;
    std::atomic<std::int64_t> m_clock = 0;
    std::atomic_flag m_isMixing;

    // The orders on their way to the mixer's thread and back, each list with the newest first.
    AnyOrder* m_added = nullptr;
    std::atomic<AnyOrder*> m_sent = nullptr;
    std::atomic<AnyOrder*> m_done = nullptr;
};

}  // namespace Host
