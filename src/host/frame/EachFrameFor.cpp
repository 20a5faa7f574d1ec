#include "host/frame/EachFrameFor.h"

#include "host/frame/Clock.h"
#include "host/frame/Waits.h"

namespace Host {

Task<> EachFrameFor(float seconds, std::move_only_function<void(float elapsed)> show, CancellationToken token) {
    for (float elapsed = 0; elapsed <= seconds;) {
        show(elapsed);
        elapsed += Clock::FrameTime();
        co_await NextFrame(token);
    }
}

}  // namespace Host
