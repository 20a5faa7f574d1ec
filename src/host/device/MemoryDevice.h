// Opens a device that draws into memory and needs no display.
#pragma once

#include "host/picture/DrawDevice.h"

#include <memory>

namespace Host {

std::unique_ptr<DrawDevice> OpenMemoryDevice(glm::ivec2 size);

}  // namespace Host
