// Keys asked for directly, without an action:
//
//     if (Host::Keys::WentDown("q")) { ... }
//     const float sideways = Host::Keys::Axis("Horizontal");
#pragma once

#include <string_view>

namespace Host::Keys {

/// By the names that bindings use, or "Jump" for the space bar. An unknown one is an error.
bool IsHeld(std::string_view key);
bool WentDown(std::string_view key);

/// From -1 to 1: "Horizontal" is A and D or the arrows, "Vertical" S and W or the arrows.
float Axis(std::string_view name);

}  // namespace Host::Keys
