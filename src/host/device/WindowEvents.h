// Converts events of the window system to those of the input module.
#pragma once

#include "host/input/DeviceEvents.h"

#include <optional>
#include <vector>

union SDL_Event;

namespace Host {

/// Returns the converted event. Empty for events that the input module does not use. Positions become pixels from the
/// bottom, so they need the window's height in pixels, and the number of pixels in a unit of the window system.
std::optional<DeviceEvent> ToDeviceEvent(const SDL_Event& event, int windowHeight, const glm::vec2& density);

/// Returns what the player's keyboard shows on each key that prints a Latin letter, a digit or a sign. Keyboards with
/// other letters have Latin ones beside them, which are those of a standard keyboard.
std::vector<KeyLabelEvent> ReadKeyLabels();

}  // namespace Host
