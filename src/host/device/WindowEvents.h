// From the window system's events to the records of the input module.
#pragma once

#include "host/input/DeviceEvents.h"

#include <optional>

union SDL_Event;

namespace Host {

/// Nothing for events that the input module does not need. `windowHeight` turns places round: they count upwards here.
std::optional<DeviceEvent> ToDeviceEvent(const SDL_Event& event, int windowHeight);

}  // namespace Host
