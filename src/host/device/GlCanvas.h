// An image that is drawn into with soft edges, and read as a texture afterwards.
#pragma once

#include "host/base/Color.h"
#include "host/device/GlNames.h"

#include <glm/vec2.hpp>

namespace Host {

class GlCanvas {
public:
    /// Makes it anew when something has changed. `samples` above 1 need `Resolve` before the texture is read.
    void Resize(glm::ivec2 size, int samples, GLint format);

    glm::ivec2 Size() const { return m_size; }

    /// From here on, draws go into it.
    void Bind() const;

    /// Colour and depth, and depth alone. Binds it as well.
    void Clear(const Color& color) const;
    void ClearDepth() const;

    /// The picture as it was last resolved, one colour a pixel.
    GLuint Texture() const { return m_texture; }

    /// Brings `Texture` up to what is drawn.
    void Resolve() const;

    /// What to bind for copying out of the resolved picture.
    GLuint Framebuffer() const { return m_framebuffer; }

private:
    void MakeSampledImage(GLint format);

    glm::ivec2 m_size{};
    int m_samples = 0;
    GlTextureName m_texture;
    GlFramebuffer m_framebuffer;
    GlRenderbuffer m_depth;
    GlRenderbuffer m_sampledImage;  // only with several samples a pixel
    GlFramebuffer m_sampledFramebuffer;
};

}  // namespace Host
