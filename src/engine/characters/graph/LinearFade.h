// The linear timing of all fades in an animation graph. It uses scaled time, and continues across scene loads.
#pragma once

#include "host/frame/Task.h"

#include <functional>

namespace Fennic::Velin {

/// Calls `step` once per frame, from the next frame on, with a progress that rises linearly from 0 to 1. The last call
/// passes exactly 1; for 0 seconds it is the only call.
Host::Task<> LinearFadeAsync(float seconds, std::move_only_function<void(float progress)> step,
                             Host::CancellationToken token);

}  // namespace Fennic::Velin
