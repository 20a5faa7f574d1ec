// What the mixer has to tell: tags and beats that playbacks have passed. One thread adds, another takes; neither waits.
#pragma once

#include "host/base/Scratch.h"

#include <atomic>
#include <cstdint>
#include <memory>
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
    /// False while the other side lags so far behind that a block's reports might not find room.
    bool HasRoom() const { return m_added.load() - m_taken.load() < Capacity / 2; }

    void Add(const SoundReport& report) {
        const std::uint64_t added = m_added.load(std::memory_order_relaxed);
        if (added - m_taken.load(std::memory_order_acquire) < Capacity) {
            m_reports[added % Capacity] = report;
            m_added.store(added + 1, std::memory_order_release);
        }
    }

    /// Everything added so far, by time.
    ScratchList<SoundReport> Take();

private:
    static constexpr std::uint64_t Capacity = 16384;

    std::vector<SoundReport> m_reports = std::vector<SoundReport>(Capacity);
    std::atomic<std::uint64_t> m_added = 0;
    std::atomic<std::uint64_t> m_taken = 0;
};

}  // namespace Host
