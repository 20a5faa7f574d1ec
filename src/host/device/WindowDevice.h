// Opens a device that draws into a window, and into a headset if there is one. It also passes the player's input to the
// input module.
#pragma once

#include "host/picture/DrawDevice.h"

#include <memory>
#include <string>

namespace Host {

/// Requires a running frame loop and input module. `size` is in pixels.
std::unique_ptr<DrawDevice> OpenWindowDevice(const std::string& title, glm::ivec2 size, bool wantsHeadset);

}  // namespace Host
