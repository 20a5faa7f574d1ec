// Spreads long work over several frames, so that none of them stalls:
//
//     Host::FrameBudget budget(6);
//     for (auto& item : items) {
//         Prepare(item);
//         co_await budget.YieldIfSpentAsync(token);
//     }
//
// How many frames that takes depends on the speed of the computer, so nothing may count on a number.
#pragma once

#include "host/frame/Stopwatch.h"
#include "host/frame/Task.h"

namespace Host {

class FrameBudget {
public:
    /// The work may take so much real time in each frame, counted from now.
    explicit FrameBudget(double milliseconds) : m_milliseconds(milliseconds) {}

    /// Ends inside the call while there is time left. Otherwise it ends in the next frame, with a fresh budget.
    Task<> YieldIfSpentAsync(CancellationToken token);

    /// Multiplies all budgets; 1 by default. Two values make a run independent of the computer: with infinity all work
    /// ends in the frame in which it began, and with 0 each step takes a frame.
    static void SetFactor(double factor);

private:
    double m_milliseconds;
    Stopwatch m_watch;
};

}  // namespace Host
