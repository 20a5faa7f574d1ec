/*
 * Holds the waits at one point of the frame and ends those that are due or cancelled, with memory
 * for them from one shared pool. RemoveWhere first puts the waits from m_new behind the older
 * ones, then tests them in order; ending one lets its task go on inside that test.
 */
#include "host/frame/FrameWaits.h"

#include <memory_resource>

namespace Host {
namespace {

std::pmr::memory_resource& Pool() {
    static std::pmr::unsynchronized_pool_resource pool;
    return pool;
}

bool EndIfCancelled(FrameWait& wait) {
    if (!wait.IsCancelled()) {
        return false;
    }
    wait.Cancel();
    return true;
}

bool EndIfDue(FrameWait& wait, const Clock::Reading& now) {
    try {
        if (!wait.IsDue(now)) {
            return false;
        }
    } catch (...) {
        // A test that throws ends only its own wait, so the pass goes on to the others.
        wait.Fail(std::current_exception());
        return true;
    }
    wait.End();
    return true;
}

}  // namespace

void* FrameWait::operator new(std::size_t size) {
    return Pool().allocate(size);
}

void FrameWait::operator delete(void* memory, std::size_t size) {
    Pool().deallocate(memory, size);
}

void FrameWaits::Pass(const Clock::Reading& now) {
    RemoveWhere([&](FrameWait& wait) { return EndIfCancelled(wait) || EndIfDue(wait, now); });
}

void FrameWaits::PassCancelled() {
    RemoveWhere(EndIfCancelled);
}

template <class Ended>
void FrameWaits::RemoveWhere(Ended hasEnded) {
    std::ranges::move(m_new, std::back_inserter(m_waits));
    m_new.clear();
    // Whoever goes on may begin new waits, but those are kept apart.
    auto kept = m_waits.begin();
    // If only B of A, B, C ends, C swaps places with it and the erase drops B.
    for (auto& wait : m_waits) {
        if (!hasEnded(wait.template As<FrameWait>())) {
            std::swap(*kept++, wait);
        }
    }
    m_waits.erase(kept, m_waits.end());
}

}  // namespace Host
