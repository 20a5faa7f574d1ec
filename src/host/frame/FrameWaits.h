// The waits for frames, as the frame loop sees them. Only Waits.cpp and the loop itself include this.
#pragma once

#include "host/frame/Clock.h"
#include "host/frame/Task.h"

#include <vector>

namespace Host {

class FrameWait : public Tasks::State {
public:
    /// `earliest` is the number of the first frame, or fixed step, in which the wait can end unless it is cancelled.
    FrameWait(std::int64_t earliest, CancellationToken token) : m_earliest(earliest), m_token(std::move(token)) {}

    /// Reuses the memory of finished waits, because many tasks wait in every frame.
    static void* operator new(std::size_t size);
    static void operator delete(void* memory, std::size_t size);

    bool IsCancelled() const { return m_token.IsCancelled(); }
    bool IsDue(const Clock::Reading& now) { return now.count >= m_earliest && Test(now); }

private:
    virtual bool Test(const Clock::Reading&) { return true; }

    std::int64_t m_earliest;
    CancellationToken m_token;
};

/// The waits at one point of the frame, in the order in which they began.
class FrameWaits {
public:
    void Add(Tasks::StateRef wait) { m_new.push_back(std::move(wait)); }

    /// Ends the waits that are due, in order. Each task that continues runs to its next wait before the next one is
    /// tested.
    void Pass(const Clock::Reading& now);

    /// Ends only the waits that were cancelled.
    void PassCancelled();

private:
    template <class Ended>
    void RemoveWhere(Ended hasEnded);

    std::vector<Tasks::StateRef> m_waits;
    std::vector<Tasks::StateRef> m_new;  // since the last pass began
};

}  // namespace Host
