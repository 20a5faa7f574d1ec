#include "host/device/GlTexture.h"

#include "host/base/Errors.h"

namespace Host {
namespace {

struct GlFormat {
    GLint stored;
    GLenum channels;
    GLenum type;
};

GlFormat FormatOf(TextureFormat format) {
    switch (format) {
        case TextureFormat::Color:
            return {GL_SRGB8_ALPHA8, GL_RGBA, GL_UNSIGNED_BYTE};
        case TextureFormat::Data:
            return {GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE};
        case TextureFormat::Floats:
            return {GL_RGBA16F, GL_RGBA, GL_FLOAT};
        case TextureFormat::LightFloats:
            return {GL_R11F_G11F_B10F, GL_RGBA, GL_FLOAT};
    }
    throw ArgumentOutOfRangeException("format", static_cast<int>(format));
}

class GlTexture : public DeviceCopy {
public:
    /// Leaves it bound.
    void Update(const Texture& texture) {
        glBindTexture(GL_TEXTURE_2D, m_name);
        if (!m_hasPixels || m_version != texture.Version()) {
            Send(texture);
        }
        Sample(texture);
    }

    GLuint Framebuffer() {
        if (m_framebuffer == 0) {
            m_framebuffer = GlFramebuffer::Make();
            glBindFramebuffer(GL_FRAMEBUFFER, m_framebuffer);
            glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_name, 0);
        }
        return m_framebuffer;
    }

private:
    void Send(const Texture& texture) {
        const GlFormat format = FormatOf(texture.Format());
        const void* pixels = nullptr;
        if (texture.HasPixels()) {
            pixels = texture.IsInBytes() ? static_cast<const void*>(texture.Bytes().data()) : texture.Floats().data();
        }
        glTexImage2D(GL_TEXTURE_2D, 0, format.stored, texture.Width(), texture.Height(), 0, format.channels,
                     format.type, pixels);
        glGenerateMipmap(GL_TEXTURE_2D);
        m_version = texture.Version();
        m_hasPixels = true;
    }

    /// The software renderer has the filter, too, but leaves holes in texts that are seen at a slant.
    static bool HasSoundAnisotropy() {
        const std::string_view renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
        return epoxy_has_gl_extension("GL_EXT_texture_filter_anisotropic") && !renderer.starts_with("llvmpipe");
    }

    static void Sample(const Texture& texture) {
        constexpr GLint Smaller[] = {GL_NEAREST_MIPMAP_NEAREST, GL_LINEAR_MIPMAP_NEAREST, GL_LINEAR_MIPMAP_LINEAR};
        constexpr GLint Wraps[] = {GL_REPEAT, GL_CLAMP_TO_EDGE, GL_MIRRORED_REPEAT};
        const auto filter = static_cast<std::size_t>(texture.Filter());
        const GLint wrap = Wraps[static_cast<std::size_t>(texture.Wrap())];
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, Smaller[filter]);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter == 0 ? GL_NEAREST : GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
        static const bool hasAnisotropy = HasSoundAnisotropy();
        if (hasAnisotropy) {
            const auto level = static_cast<float>(std::clamp(texture.Anisotropy(), 1, 16));
            glTexParameterf(GL_TEXTURE_2D, GL_TEXTURE_MAX_ANISOTROPY_EXT, level);
        }
    }

    GlTextureName m_name = GlTextureName::Make();
    GlFramebuffer m_framebuffer;
    std::uint32_t m_version = 0;
    bool m_hasPixels = false;
};

GlTexture& UpToDate(const Texture& texture) {
    auto& copy = CopyOnDevice<GlTexture>(texture.deviceCopy);
    copy.Update(texture);
    return copy;
}

}  // namespace

void BindTexture(const Texture& texture) {
    UpToDate(texture);
}

GLuint FramebufferOf(const TargetTexture& target) {
    return UpToDate(target).Framebuffer();
}

void FinishTarget(const TargetTexture& target) {
    UpToDate(target);
    glGenerateMipmap(GL_TEXTURE_2D);
}

}  // namespace Host
