#include "host/content/LoadQueue.h"

#include "host/frame/Clock.h"
#include "host/frame/FrameLoop.h"
#include "host/frame/Stopwatch.h"

#include <algorithm>
#include <limits>

namespace Host {
namespace {

// The pace of a simulated slow disk.
int s_frames = 0;
int s_loads = 0;

std::int64_t s_turnCount = 0;

}  // namespace

LoadQueue::LoadQueue() : m_hooked(FrameLoop::Running().AddBefore(FrameSlot::Started, [this] { Run(); })) {}

void LoadQueue::Run() {
    if (s_frames > 0 && Clock::FrameCount() % s_frames != 0) {
        return;
    }
    const Stopwatch watch;
    // A simulated disk takes the same course in every run. So what a load asks for now comes later, however fast it is.
    std::size_t candidates = s_frames > 0 ? m_waiting.size() : std::numeric_limits<std::size_t>::max();
    for (int loads = 1;; ++loads, --candidates) {
        const auto end = m_waiting.begin() + static_cast<std::ptrdiff_t>(std::min(candidates, m_waiting.size()));
        const auto next = std::find_if(m_waiting.begin(), end, [](const Load& load) { return load.job.IsDone(); });
        if (next == end) {
            break;
        }
        Continue(next);
        if (s_frames > 0 ? loads == s_loads : m_budget && watch.Milliseconds() > *m_budget) {
            break;
        }
    }
}

void LoadQueue::Continue(std::deque<Load>::iterator load) {
    const Load next = std::move(*load);
    m_waiting.erase(load);
    ++s_turnCount;
    next.turn.SetResult();
}

bool LoadQueue::ContinueNow(const std::function<bool(const AssetEntry&)>& isWanted) {
    const auto found =
        std::ranges::find_if(m_waiting, [&](const Load& load) { return load.asset && isWanted(*load.asset); });
    if (found == m_waiting.end()) {
        return false;
    }
    found->job.Finish();
    Continue(found);
    return true;
}

void LoadQueue::SetPace(int frames, int loads) {
    s_frames = frames;
    s_loads = loads;
}

std::int64_t LoadQueue::TurnCount() {
    return s_turnCount;
}

}  // namespace Host
