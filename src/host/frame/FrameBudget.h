// Spreads long work over several frames, so that none of them stalls:
//
//     Host::FrameBudget budget(6);
//     for (auto& item : items) {
//         Prepare(item);
//         co_await budget.YieldIfSpentAsync(token);
//     }
//
// The number of frames depends on the speed of the computer, so no code may rely on it.
#pragma once

#include "host/frame/Stopwatch.h"
#include "host/frame/Task.h"

namespace Host {

class FrameBudget {
public:
    /// Allows the work so much real time in each frame, counted from now.
    explicit FrameBudget(double milliseconds) : m_milliseconds(milliseconds) {}

    /// Continues at once while there is time left. Otherwise waits for the next frame, which has a fresh budget.
    Task<> YieldIfSpentAsync(CancellationToken token);

    /// Multiplies all budgets; 1 by default. Two values make a run independent of the computer's speed: with infinity
    /// all work ends in the frame in which it began, and with 0 each step takes a frame.
    static void SetFactor(double factor);

private:
    double m_milliseconds;
    Stopwatch m_watch;
};

}  // namespace Host
