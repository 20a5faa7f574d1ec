// A render target with depth and optional anti-aliasing, which can be read as a texture afterwards.
#pragma once

#include "host/base/Color.h"
#include "host/device/GlNames.h"

#include <glm/vec2.hpp>

namespace Host {

class GlCanvas {
public:
    /// Sets size in pixels, samples per pixel and format. Creates the images again only if something has changed. If
    /// the device refuses that many samples, there are fewer. With more than 1, call `Resolve` before reading the
    /// texture.
    void Resize(glm::ivec2 size, int samples, GLint format);

    glm::ivec2 Size() const { return m_size; }

    /// Makes this the target of all following draws.
    void Bind() const;

    /// Clear colour and depth, or only depth. Both also bind the canvas.
    void Clear(const Color& color) const;
    void ClearDepth() const;

    /// The texture with the image, as of the last `Resolve`.
    GLuint Texture() const { return m_texture; }

    /// Updates `Texture` from the drawn samples.
    void Resolve() const;

    /// The framebuffer of the resolved image, for copying from it.
    GLuint Framebuffer() const { return m_framebuffer; }

private:
    /// Returns whether the device can draw into the images.
    bool Make(glm::ivec2 size, int samples, GLint format);
    void MakeSampledImage(glm::ivec2 size, int samples, GLint format);

    glm::ivec2 m_size{};
    int m_wantedSamples = 0;
    int m_samples = 0;  // as many as the device has granted
    GlTextureName m_texture;
    GlFramebuffer m_framebuffer;
    GlRenderbuffer m_depth;
    GlRenderbuffer m_sampledImage;  // only used with more than 1 sample per pixel
    GlFramebuffer m_sampledFramebuffer;
};

}  // namespace Host
