// Draws into a window, and tells the input module what the player does there.
#pragma once

#include "host/picture/DrawDevice.h"

#include <memory>
#include <string>

namespace Host {

/// Needs a running frame loop and input module.
std::unique_ptr<DrawDevice> OpenWindowDevice(const std::string& title, glm::ivec2 size);

}  // namespace Host
