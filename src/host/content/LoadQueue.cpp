#include "host/content/LoadQueue.h"

#include "host/frame/FrameLoop.h"
#include "host/frame/Stopwatch.h"

namespace Host {

LoadQueue::LoadQueue() : m_hooked(FrameLoop::Running().AddBefore(FrameSlot::Started, [this] { Run(); })) {}

Task<> LoadQueue::TurnAsync() {
    return m_waiting.emplace_back().Async();
}

void LoadQueue::Run() {
    const Stopwatch watch;
    while (!m_waiting.empty()) {
        const TaskSource<> next = std::move(m_waiting.front());
        m_waiting.pop_front();
        next.SetResult();
        if (m_budget && watch.Milliseconds() > *m_budget) {
            break;
        }
    }
}

}  // namespace Host
