// Reads keys directly, without an action:
//
//     if (Host::Keys::WentDown("q")) { ... }
//     const float sideways = Host::Keys::Axis("Horizontal");
#pragma once

#include <string>
#include <string_view>

namespace Host::Keys {

/// Keys have the same names as in bindings; "Jump" is the space bar. An unknown name is an error.
bool IsHeld(std::string_view key);
bool WentDown(std::string_view key);

/// Returns what the player's keyboard shows on the key: "Z" for "w" on a French one. Where that is not known, it is the
/// key's name in capitals. Empty for a name that no key has.
std::string Label(std::string_view key);

/// Changes with the labels, such as when the player chooses another keyboard layout.
int LabelVersion();

/// Returns a value from -1 to 1. "Horizontal" uses A and D or the arrow keys, "Vertical" uses S and W or the arrow
/// keys.
float Axis(std::string_view name);

}  // namespace Host::Keys
