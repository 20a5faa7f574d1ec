#pragma once

#include "host/frame/Task.h"

#include <functional>

namespace Host {

/// Calls `show` now and in each frame until `seconds` have passed, with the progress from 0 to 1. The last call passes
/// exactly 1; for 0 seconds it is the only one. Time counts as for `Delay`.
Task<> EachFrameFor(float seconds, std::move_only_function<void(float progress)> show, CancellationToken token = {});

}  // namespace Host
