/*
 * Compares the time worked since the last restart with the scaled budget, and waits a frame once
 * it is spent.
 */
#include "host/frame/FrameBudget.h"

#include "host/frame/Waits.h"

namespace Host {
namespace {

double s_factor = 1;

}  // namespace

Task<> FrameBudget::YieldIfSpentAsync(CancellationToken token) {
    if (m_watch.Milliseconds() >= m_milliseconds * s_factor) {
        co_await NextFrame(std::move(token));
        // Restarts after the wait, so the time between the frames is not charged to the new
        // budget.
        m_watch.Restart();
    }
}

void FrameBudget::SetFactor(double factor) {
    s_factor = factor;
}

}  // namespace Host
