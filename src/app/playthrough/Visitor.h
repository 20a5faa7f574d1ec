// Somebody who plays with mouse and keyboard, or in the simulated headset when there is one. He takes as long over
// everything as a player does:
//
//     co_await Visitor::LookAtAsync(door->Place()->Position());
//     co_await Visitor::WalkAsync(2);
//
// The game cannot tell him from a player: all that he does reaches it through the devices. Points are in world space.
#pragma once

#include "host/frame/Task.h"
#include "host/headset/Headset.h"
#include "host/headset/SimulatedHeadset.h"
#include "host/input/DeviceEvents.h"

#include <glm/vec3.hpp>

namespace Fennic::Solvane::Visitor {

// ---- With either device ----

Host::Task<> LookAtAsync(glm::vec3 point);

/// Looks at the point and aims the laser of his right hand at it.
Host::Task<> PointAtAsync(glm::vec3 point);

/// Turns to the right, evenly over so many seconds.
Host::Task<> TurnAsync(float degrees, float seconds);

/// Walks straight ahead.
Host::Task<> WalkAsync(float seconds);

/// Faces the point and walks straight on until he is level with it. Throws `TimeoutException` when something stops him.
Host::Task<> WalkToAsync(glm::vec3 point);

/// Turns his right hand along a direction. With the mouse that is done by looking.
Host::Task<> AimAsync(glm::vec3 direction);

/// Draws an arc with his laser, or in a headset with his right hand: from `centre + spoke` round the axis.
Host::Task<> CircleAsync(glm::vec3 centre, glm::vec3 axis, glm::vec3 spoke, float degrees);

/// Holds T, or the right stick forward, or lets go of it.
Host::Task<> SetTeleportingAsync(bool isHeld);

/// Crouches, or stands up again: by left Ctrl, or by a click of the left stick.
Host::Task<> ToggleCrouchAsync();

/// In a headset, the left button is the right hand's trigger and the right button is its grip.
Host::Task<> PressAsync(Host::MouseButton button);
Host::Task<> ReleaseAsync(Host::MouseButton button);

/// Presses the left button and releases it.
Host::Task<> ClickAsync();

/// Waits for seconds of real time, which also pass while the game is paused.
Host::Task<> WaitAsync(double seconds);

// ---- With the keyboard ----

/// Presses or releases a key, by the name that bindings use: "w", "0", "f4", "space".
Host::Task<> SetKeyAsync(std::string_view name, bool isDown);

// ---- With the headset. Without one these throw `InvalidOperationException` ----

/// The controller of the left or the right hand.
Host::SimulatedHeadset::Controller& ControllerOf(Host::Hand hand);

/// Moves one hand or both to the point. Throws when it is out of reach.
Host::Task<> ReachAsync(Host::Hand hands, glm::vec3 point);

/// Moves one hand or both by so many metres to his right, upwards and ahead.
Host::Task<> MoveHandsAsync(Host::Hand hands, glm::vec3 way);

Host::Task<> SetGripAsync(Host::Hand hands, bool isClosed);
Host::Task<> SetTriggerAsync(Host::Hand hands, bool isPulled);

}  // namespace Fennic::Solvane::Visitor
