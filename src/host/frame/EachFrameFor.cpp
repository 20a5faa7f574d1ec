#include "host/frame/EachFrameFor.h"

#include "host/frame/Clock.h"
#include "host/frame/Waits.h"

namespace Host {

Task<> EachFrameFor(float seconds, std::move_only_function<void(float progress)> show, CancellationToken token) {
    const double start = Clock::Time();
    for (double elapsed = 0; elapsed + Clock::Tolerance < seconds; elapsed = Clock::Time() - start) {
        show(static_cast<float>(elapsed / seconds));
        co_await NextFrame(token);
    }
    show(1);
}

}  // namespace Host
