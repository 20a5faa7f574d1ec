#pragma once

#include "host/frame/Task.h"

#include <functional>

namespace Host {

/// Calls `show` now and in every frame in which no more than `seconds` have passed, with the time that has. So the last
/// call may come just short of the end.
Task<> EachFrameFor(float seconds, std::move_only_function<void(float elapsed)> show, CancellationToken token);

}  // namespace Host
