// Uploads textures to the graphics driver. Only what has changed is uploaded again.
#pragma once

#include "host/device/GlState.h"
#include "host/picture/materials/Texture.h"

namespace Host {

/// Binds the texture to a texture unit, and uploads its changes.
void BindTexture(GlState& state, GLint unit, const Texture& texture);

/// Returns the framebuffer for drawing into `target`. The drawn image stays until code writes the texture's pixels.
GLuint FramebufferOf(GlState& state, const TargetTexture& target);

/// Updates the mip levels of `target`. Call it after drawing into it.
void FinishTarget(GlState& state, const TargetTexture& target);

}  // namespace Host
