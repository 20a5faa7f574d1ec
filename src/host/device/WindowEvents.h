// Converts events of the window system to those of the input module.
#pragma once

#include "host/input/DeviceEvents.h"

#include <optional>

union SDL_Event;

namespace Host {

/// Returns the converted event. Empty for events that the input module does not use. `windowHeight` is needed because
/// positions here count from the bottom.
std::optional<DeviceEvent> ToDeviceEvent(const SDL_Event& event, int windowHeight);

}  // namespace Host
