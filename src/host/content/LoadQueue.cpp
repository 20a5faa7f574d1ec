#include "host/content/LoadQueue.h"

#include "host/frame/Clock.h"
#include "host/frame/FrameLoop.h"
#include "host/frame/Stopwatch.h"

#include <algorithm>
#include <thread>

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
    // Most files are read within a moment. Waiting for them here saves a frame for each asset that names the next one.
    constexpr double Moment = 1;  // in milliseconds
    const double patience = std::min(m_budget.value_or(0), Moment);
    const Stopwatch watch;
    for (int loads = 1; !m_waiting.empty(); ++loads) {
        if (s_frames > 0) {
            m_waiting.front().job.Finish();  // so that a simulated disk takes the same course on any computer
        }
        const auto findNext = [this] { return std::ranges::find_if(m_waiting, &JobHandle::IsDone, &Load::job); };
        auto next = findNext();
        while (next == m_waiting.end() && watch.Milliseconds() < patience) {
            std::this_thread::yield();
            next = findNext();
        }
        if (next == m_waiting.end()) {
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
