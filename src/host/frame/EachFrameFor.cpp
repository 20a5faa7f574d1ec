/*
 * Shows the progress, then waits a frame, and leaves the final 1 to a call after the loop.
 */
#include "host/frame/EachFrameFor.h"

#include "host/frame/PlayTime.h"
#include "host/frame/Waits.h"

namespace Host {

Task<> EachFrameFor(float seconds, std::move_only_function<void(float progress)> show, CancellationToken token) {
    const PlayTime time;
    // Stopping within the tolerance avoids an extra frame just short of 1; for 0 seconds the
    // division is never reached.
    for (double elapsed = 0; elapsed + Clock::Tolerance < seconds; elapsed += time.FrameTime()) {
        show(static_cast<float>(elapsed / seconds));
        co_await NextFrame(token);
    }
    show(1);
}

}  // namespace Host
