// Textures as the graphics driver has them, brought up to date when they are used.
#pragma once

#include "host/device/GlNames.h"
#include "host/picture/materials/Texture.h"

#include <cstdint>

namespace Host {

/// Makes it the picture of the active texture unit, with its present pixels.
void BindTexture(const Texture& texture);

/// What to bind for drawing into `target`. It keeps what is drawn until its pixels are written in memory.
GLuint FramebufferOf(const TargetTexture& target);

/// Called after drawing into it: makes its smaller levels from the new picture.
void FinishTarget(const TargetTexture& target);

}  // namespace Host
