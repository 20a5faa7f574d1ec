// A simulated player, who plays with mouse and keyboard, or with the simulated headset if there is one. All his actions
// take as long as those of a real player:
//
//     co_await SimulatedPlayer::LookAtAsync(door->Place()->Position());
//     co_await SimulatedPlayer::WalkAsync(2);
//
// Everything he does reaches the game through the input devices, so the game cannot tell him from a real player. Points
// are in world space.
#pragma once

#include "host/frame/Task.h"
#include "host/headset/Headset.h"
#include "host/headset/SimulatedHeadset.h"
#include "host/input/DeviceEvents.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

namespace Fennic::Solvane::SimulatedPlayer {

// ---- With either device ----

Host::Task<> LookAtAsync(glm::vec3 point);

/// Looks at the point and aims the laser of his right hand at it.
Host::Task<> PointAtAsync(glm::vec3 point);

/// Turns to the right by `degrees`, at an even speed, within `seconds`.
Host::Task<> TurnAsync(float degrees, float seconds);

/// Walks straight ahead for `metres`, or until something stops him.
Host::Task<> WalkAsync(float metres);

/// Turns to the point and walks straight on until he has reached it. Throws `TimeoutException` if something stops him.
Host::Task<> WalkToAsync(glm::vec3 point);

/// Turns his right hand to a direction. With the mouse, he looks in that direction instead.
Host::Task<> AimAsync(glm::vec3 direction);

/// Moves his laser along an arc, or in a headset his right hand. The arc begins at `centre + spoke` and goes `degrees`
/// about the axis.
Host::Task<> CircleAsync(glm::vec3 centre, glm::vec3 axis, glm::vec3 spoke, float degrees);

/// Holds the T key or pushes the right stick forward, or releases it.
Host::Task<> SetTeleportingAsync(bool isHeld);

/// Crouches or stands up again, by the left Ctrl key or a click of the left stick.
Host::Task<> ToggleCrouchAsync();

/// In a headset, the left button is the right hand's trigger and the right button is its grip.
Host::Task<> PressAsync(Host::MouseButton button);
Host::Task<> ReleaseAsync(Host::MouseButton button);

/// Presses the left button and releases it.
Host::Task<> ClickAsync();

/// Waits for `seconds` of real time, which also passes while the game is paused, but not while he sees the loading
/// sign.
Host::Task<> WaitAsync(double seconds);

bool SeesLoadingSign();

/// How long the running frame has tried his patience, in seconds: not at all while he sees the loading sign.
double PatienceSpent();

// ---- With the keyboard ----

/// Presses or releases a key. Names are those of the input bindings: "w", "0", "f4", "space".
Host::Task<> SetKeyAsync(std::string_view name, bool isDown);

// ---- With the headset. Without one these throw `InvalidOperationException` ----

/// Changes his body within `seconds`, as in "aside 0.8" (see Body.h). His hands come along.
Host::Task<> ChangeBodyAsync(std::string change, float seconds);

/// The controller of the left or the right hand.
Host::SimulatedHeadset::Controller& ControllerOf(Host::Hand hand);

/// Moves one hand or both to the point, in a straight line. Throws if the point is out of reach, or below the floor of
/// his real room.
Host::Task<> ReachAsync(Host::Hand hands, glm::vec3 point);

/// Lets one hand or both sink to where they hang while they do nothing.
Host::Task<> RestHandsAsync(Host::Hand hands);

/// Moves one hand or both by `way`, in metres to the player's right, up and ahead.
Host::Task<> MoveHandsAsync(Host::Hand hands, glm::vec3 way);

/// Recentres the view by the headset's own means.
Host::Task<> RecentreAsync();

/// Pushes the stick of one hand or both to the right and ahead, each from -1 to 1, and keeps it there.
Host::Task<> SetStickAsync(Host::Hand hands, glm::vec2 tilt);

/// Presses a button of the hand's controller and releases it.
Host::Task<> PressControlAsync(Host::Hand hand, Host::HandControl control);

/// Sets whether the headset tracks one hand or both.
Host::Task<> SetTrackedAsync(Host::Hand hands, bool isTracked);

Host::Task<> SetGripAsync(Host::Hand hands, bool isClosed);
Host::Task<> SetTriggerAsync(Host::Hand hands, bool isPulled);

}  // namespace Fennic::Solvane::SimulatedPlayer
