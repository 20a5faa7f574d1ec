// Textures as the graphics driver has them, brought up to date when they are used.
#pragma once

#include "host/device/GlNames.h"
#include "host/picture/Texture.h"

#include <cstdint>

namespace Host {

/// The texture's copy on the device, with its present pixels.
GLuint UpToDateTexture(const Texture& texture);

/// What to bind for drawing into `target`. It keeps what is drawn until its pixels are written in memory.
GLuint FramebufferOf(const TargetTexture& target);

/// Called after drawing into it: makes its smaller levels from the new picture.
void FinishTarget(const TargetTexture& target);

}  // namespace Host
