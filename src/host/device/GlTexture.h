// Uploads textures to the graphics driver. Only changed ones are uploaded again.
#pragma once

#include "host/device/GlNames.h"
#include "host/picture/materials/Texture.h"

#include <cstdint>

namespace Host {

/// Binds the texture to the active texture unit, and uploads its changes.
void BindTexture(const Texture& texture);

/// Returns the framebuffer for drawing into `target`. The drawn image stays until code writes the texture's pixels.
GLuint FramebufferOf(const TargetTexture& target);

/// Updates the mip levels of `target`. Call it after drawing into it.
void FinishTarget(const TargetTexture& target);

}  // namespace Host
