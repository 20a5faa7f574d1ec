// Opens a device that draws into a window, and into a headset if there is one. It also passes the player's input to the
// input module.
#pragma once

#include "host/device/Devices.h"
#include "host/picture/DrawDevice.h"

#include <memory>

namespace Host {

/// Requires a running frame loop and input module.
std::unique_ptr<DrawDevice> OpenWindowDevice(const PictureOptions& options);

}  // namespace Host
