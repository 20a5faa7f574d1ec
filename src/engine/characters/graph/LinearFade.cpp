/*
 * Turns elapsed clock time into progress, one step per pass of the frame loop.
 */
#include "engine/characters/graph/LinearFade.h"

#include "host/frame/Clock.h"
#include "host/frame/Waits.h"

namespace Fennic::Velin {

Host::Task<> LinearFadeAsync(float seconds, std::move_only_function<void(float progress)> step,
                             Host::CancellationToken token) {
    const double start = Host::Clock::Time();
    for (bool isOver = false; !isOver;) {
        co_await Host::NextPass(token);
        const double elapsed = Host::Clock::Time() - start;
        // With 0 seconds this is true on the first pass, so the division below is never reached.
        isOver = elapsed + Host::Clock::Tolerance >= seconds;
        step(isOver ? 1 : static_cast<float>(elapsed / seconds));
    }
}

}  // namespace Fennic::Velin
