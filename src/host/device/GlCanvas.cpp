/*
 * Builds the images and framebuffers of a render target and moves drawn pixels into its texture.
 * Resize settles the sample count and has Make create the objects; Bind, Clear and Resolve then
 * pick the plain or the multisampled framebuffer by the granted count. They change OpenGL's
 * bindings and masks directly, so callers that cache this state must forget it.
 */
#include "host/device/GlCanvas.h"

#include "host/base/Errors.h"

namespace Host {

void GlCanvas::Resize(glm::ivec2 size, int samples, GLint format) {
    if (size == m_size && samples == m_wantedSamples) {
        return;
    }
    // Halves the count until the device accepts it, as in 8, 4, 2, 1. Only a refusal at 1 is an
    // error.
    int granted = samples;
    while (!Make(size, granted, format)) {
        if (granted == 1) {
            *this = GlCanvas();
            throw InvalidOperationException("The graphics device cannot draw into an image of this kind.");
        }
        granted /= 2;
    }
    m_size = size;
    // Keeps the request, not the grant: if 8 became 4, the next call with 8 returns early instead
    // of trying 8 again.
    m_wantedSamples = samples;
    m_samples = granted;
}

bool GlCanvas::Make(glm::ivec2 size, int samples, GLint format) {
    *this = GlCanvas();
    m_texture = GlTextureName::Make();
    glBindTexture(GL_TEXTURE_2D, m_texture);
    glTexImage2D(GL_TEXTURE_2D, 0, format, size.x, size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    // The default filter expects mipmaps, and with level 0 alone the texture would be incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    m_framebuffer = GlFramebuffer::Make();
    glBindFramebuffer(GL_FRAMEBUFFER, m_framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_texture, 0);
    if (samples > 1) {
        MakeSampledImage(size, samples, format);
    }

    // Goes to the framebuffer bound last, which is the multisampled one if MakeSampledImage has
    // run. The status below is of that one too.
    m_depth = GlRenderbuffer::Make();
    glBindRenderbuffer(GL_RENDERBUFFER, m_depth);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0, GL_DEPTH24_STENCIL8, size.x, size.y);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, m_depth);
    return glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
}

void GlCanvas::MakeSampledImage(glm::ivec2 size, int samples, GLint format) {
    m_sampledImage = GlRenderbuffer::Make();
    glBindRenderbuffer(GL_RENDERBUFFER, m_sampledImage);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, static_cast<GLenum>(format), size.x, size.y);
    m_sampledFramebuffer = GlFramebuffer::Make();
    glBindFramebuffer(GL_FRAMEBUFFER, m_sampledFramebuffer);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, m_sampledImage);
}

void GlCanvas::Bind() const {
    glBindFramebuffer(GL_FRAMEBUFFER, m_samples > 1 ? m_sampledFramebuffer : m_framebuffer);
    glViewport(0, 0, m_size.x, m_size.y);
}

void GlCanvas::Clear(const Color& color) const {
    Bind();
    // glClear obeys the write masks, so one left off by an earlier draw would keep old values.
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glDepthMask(GL_TRUE);
    glStencilMask(~0u);
    glClearColor(color.r, color.g, color.b, color.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void GlCanvas::ClearDepth() const {
    Bind();
    glDepthMask(GL_TRUE);
    glStencilMask(~0u);
    glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void GlCanvas::Resolve() const {
    if (m_samples > 1) {
        // Leaves different framebuffers bound for reading and drawing, so call Bind before drawing
        // again.
        glBindFramebuffer(GL_READ_FRAMEBUFFER, m_sampledFramebuffer);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, m_framebuffer);
        glBlitFramebuffer(0, 0, m_size.x, m_size.y, 0, 0, m_size.x, m_size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
}

}  // namespace Host
