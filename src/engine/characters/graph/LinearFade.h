// The clock of all fades in an animation graph. It runs on scaled time, which goes on across scene loads.
#pragma once

#include "host/frame/Task.h"

#include <functional>

namespace Fennic::Velin {

/// Calls `step` at every update from the next one on, with a progress that rises evenly from 0. The last call passes
/// exactly 1; for 0 seconds that is the only one.
Host::Task<> LinearFadeAsync(float seconds, std::move_only_function<void(float progress)> step,
                             Host::CancellationToken token);

}  // namespace Fennic::Velin
