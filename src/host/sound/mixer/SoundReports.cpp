#include "host/sound/mixer/SoundReports.h"

#include "host/base/SortByInsertion.h"

namespace Host {

ScratchList<SoundReport> SoundReports::Take() {
    ScratchList<SoundReport> taken;
    std::uint64_t next = m_taken.load(std::memory_order_relaxed);
    const std::uint64_t end = m_added.load(std::memory_order_acquire);
    for (; next != end; ++next) {
        taken.push_back(m_reports[next % Capacity]);
    }
    m_taken.store(next, std::memory_order_release);
    // Playbacks are mixed one after the other, each for a whole block.
    SortByInsertion(taken, &SoundReport::at);
    return taken;
}

}  // namespace Host
