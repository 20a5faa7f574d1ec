#include "host/content/LoadQueue.h"

#include "host/frame/Clock.h"
#include "host/frame/FrameLoop.h"
#include "host/frame/Stopwatch.h"

namespace Host {
namespace {

// The pace of a simulated slow disk.
int s_frames = 0;
int s_loads = 0;

std::int64_t s_turnCount = 0;

}  // namespace

LoadQueue::LoadQueue() : m_hooked(FrameLoop::Running().AddBefore(FrameSlot::Started, [this] { Run(); })) {}

Task<> LoadQueue::TurnAsync() {
    return m_waiting.emplace_back().Async();
}

void LoadQueue::Run() {
    if (s_frames > 0 && Clock::FrameCount() % s_frames != 0) {
        return;
    }
    const Stopwatch watch;
    for (int loads = 1; !m_waiting.empty(); ++loads) {
        const TaskSource<> next = std::move(m_waiting.front());
        m_waiting.pop_front();
        ++s_turnCount;
        next.SetResult();
        if (s_frames > 0 ? loads == s_loads : m_budget && watch.Milliseconds() > *m_budget) {
            break;
        }
    }
}

void LoadQueue::SetPace(int frames, int loads) {
    s_frames = frames;
    s_loads = loads;
}

std::int64_t LoadQueue::TurnCount() {
    return s_turnCount;
}

}  // namespace Host
