// The body of a player in a headset: how high his eyes are above the floor of his room, where he stands in it, and
// which way he faces. Scripts describe it by changes, as in "body: aside 0.8"; words/AllWords.h lists them all.
#pragma once

#include "app/playthrough/Script.h"
#include "host/base/Pose.h"
#include "host/headset/Headset.h"

#include <optional>

namespace Fennic::Solvane {

/// Returns the height of his eyes, in metres, if the change is about a body that has always been so: "eyes 1.15".
std::optional<float> EyesOf(Arguments change);

/// Returns the pose of his head, in his room, after any change. Throws `FormatException` if there is no such change.
Host::Pose HeadAfter(Arguments change, Host::Pose head);

/// Returns where a hand is while it does nothing.
Host::Pose HandAtRest(Host::Hand hand, const Host::Pose& head);

}  // namespace Fennic::Solvane
