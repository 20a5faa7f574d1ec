// Which window systems the computer has.
#pragma once

#include <string>

namespace Host {

/// Returns the window systems that are there, as a list for SDL. Empty without a display: left alone, SDL would end up
/// with a driver that shows nothing. A headset needs X11.
std::string WindowSystems(bool hasHeadset = false);

}  // namespace Host
