// Draws into a window, and into a headset if there is one, and tells the input module what the player does there.
#pragma once

#include "host/picture/DrawDevice.h"

#include <memory>
#include <string>

namespace Host {

/// Needs a running frame loop and input module.
std::unique_ptr<DrawDevice> OpenWindowDevice(const std::string& title, glm::ivec2 size, bool wantsHeadset);

}  // namespace Host
