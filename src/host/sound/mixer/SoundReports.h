// A lock-free queue of the tags and beats that playbacks have passed, from the mixer's thread to the main thread.
#pragma once

#include "host/base/Scratch.h"

#include <atomic>
#include <cstdint>
#include <vector>

namespace Host {

struct SoundReport {
    static constexpr int IsBeat = -1;

    std::int64_t at = 0;  // the mixer's clock
    std::uint32_t playback = 0;
    int tag = IsBeat;       // an index into the cue's tags
    std::int64_t beat = 0;  // counted from the cue's first one
};

class SoundReports {
public:
    /// Whether the reports of another block fit. False if the main thread has not called `Take` for too long.
    bool HasRoom() const { return m_added.load() - m_taken.load() < Capacity / 2; }

    void Add(const SoundReport& report) {
        const std::uint64_t added = m_added.load(std::memory_order_relaxed);
        if (added - m_taken.load(std::memory_order_acquire) < Capacity) {
            m_reports[added % Capacity] = report;
            m_added.store(added + 1, std::memory_order_release);
        }
    }

    /// Removes and returns all reports, in order of time.
    ScratchList<SoundReport> Take();

private:
    static constexpr std::uint64_t Capacity = 16384;

    std::vector<SoundReport> m_reports = std::vector<SoundReport>(Capacity);
    std::atomic<std::uint64_t> m_added = 0;
    std::atomic<std::uint64_t> m_taken = 0;
};

}  // namespace Host
