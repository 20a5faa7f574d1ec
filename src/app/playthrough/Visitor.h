// Somebody who plays with mouse and keyboard, and takes as long over everything as a player does:
//
//     co_await Visitor::LookAtAsync(door->Place()->Position());
//     co_await Visitor::WalkAsync(2);
//
// The game cannot tell him from a player: all that he does reaches it as events of the devices.
#pragma once

#include "host/frame/Task.h"
#include "host/input/DeviceEvents.h"

#include <glm/vec3.hpp>

namespace Fennic::Solvane::Visitor {

Host::Task<> LookAtAsync(glm::vec3 point);

/// With his laser, which leaves his hand a little below his eyes.
Host::Task<> PointAtAsync(glm::vec3 point);

/// To the right, evenly over so many seconds.
Host::Task<> TurnAsync(float degrees, float seconds);

/// Straight ahead.
Host::Task<> WalkAsync(float seconds);

Host::Task<> PressAsync(Host::MouseButton button);
Host::Task<> ReleaseAsync(Host::MouseButton button);

}  // namespace Fennic::Solvane::Visitor
