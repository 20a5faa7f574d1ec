/*
 * Keeps a copy of each texture in OpenGL and brings it up to date when it is bound. `BindTexture`
 * finds the copy through the texture's `deviceCopy`; `Bind` then sends pixels if the version
 * differs, and filter settings if those differ. Textures that are drawn into also get a
 * framebuffer from `FramebufferOf`, and `FinishTarget` renews their smaller levels after the
 * drawing.
 */
#include "host/device/GlTexture.h"

#include "host/base/Errors.h"

namespace Host {
namespace {

struct GlFormat {
    GLint stored;
    GLenum channels;
    GLenum type;
};

// `channels` and `type` describe the pixels in memory, which have four channels in each format.
// `type` has to agree with `IsInBytes`, by which `Send` picks its source.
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
    void Bind(GlState& state, GLint unit, const Texture& texture) {
        state.UseTexture(unit, m_name);
        if (m_version != texture.Version()) {
            // `UseTexture` does not touch the active unit if the texture was bound already, but
            // the calls in `Send` and `Sample` change whatever the active unit holds.
            state.SelectUnit(unit);
            Send(texture);
        }
        if (const Sampling wanted(texture); m_sampling != wanted) {
            state.SelectUnit(unit);
            Sample(wanted);
        }
    }

    GLuint Framebuffer() {
        // The first call leaves the new framebuffer bound, while later ones bind nothing. A caller
        // that wants to draw has to bind the returned name itself.
        if (m_framebuffer == 0) {
            m_framebuffer = GlFramebuffer::Make();
            glBindFramebuffer(GL_FRAMEBUFFER, m_framebuffer);
            glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_name, 0);
        }
        return m_framebuffer;
    }

private:
    struct Sampling {
        explicit Sampling(const Texture& texture)
            : filter(texture.Filter()), wrap(texture.Wrap()), anisotropy(texture.Anisotropy()) {}
        bool operator==(const Sampling&) const = default;

        TextureFilter filter;
        TextureWrap wrap;
        int anisotropy;
    };

    /// Sends all pixels for the first time, and afterwards the rows that have changed.
    void Send(const Texture& texture) {
        const GlFormat format = FormatOf(texture.Format());
        const Texture::Rows changed = texture.TakeChangedRows();
        // Counts pixels, not bytes: if the rows 10 to 20 of a texture 256 wide have changed, it is
        // 2560, and 20 - 10 = 10 rows are sent.
        const auto first = static_cast<std::size_t>(m_version ? changed.first * texture.Width() : 0);
        // Stays null for a texture without pixels. `glTexImage2D` then only reserves the memory,
        // and its content is undefined until something is drawn.
        const void* pixels = nullptr;
        if (texture.HasPixels()) {
            pixels = texture.IsInBytes() ? static_cast<const void*>(texture.Bytes().data() + first)
                                         : texture.Floats().data() + first;
        }
        if (m_version) {
            // This keeps the memory of the first call, so the size and format of a texture must
            // stay the same.
            glTexSubImage2D(GL_TEXTURE_2D, 0, 0, changed.first, texture.Width(), changed.end - changed.first,
                            format.channels, format.type, pixels);
        } else {
            glTexImage2D(GL_TEXTURE_2D, 0, format.stored, texture.Width(), texture.Height(), 0, format.channels,
                         format.type, pixels);
        }
        // All filters in `Sample` for smaller sizes read mipmaps, so the levels must exist and
        // follow each change.
        glGenerateMipmap(GL_TEXTURE_2D);
        m_version = texture.Version();
    }

    /// The software renderer has the filter, too, but leaves holes in texts that are seen at a slant.
    static bool HasSoundAnisotropy() {
        const std::string_view renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
        return epoxy_has_gl_extension("GL_EXT_texture_filter_anisotropic") && !renderer.starts_with("llvmpipe");
    }

    void Sample(const Sampling& wanted) {
        // Both tables are indexed by the values of the enums, so their order must agree with
        // `TextureFilter` and `TextureWrap`.
        constexpr GLint Smaller[] = {GL_NEAREST_MIPMAP_NEAREST, GL_LINEAR_MIPMAP_NEAREST, GL_LINEAR_MIPMAP_LINEAR};
        constexpr GLint Wraps[] = {GL_REPEAT, GL_CLAMP_TO_EDGE, GL_MIRRORED_REPEAT};
        const auto filter = static_cast<std::size_t>(wanted.filter);
        const GLint wrap = Wraps[static_cast<std::size_t>(wanted.wrap)];
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, Smaller[filter]);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter == 0 ? GL_NEAREST : GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
        // Asked once, at the first texture, when a context is sure to be current; the answer then
        // holds for all textures.
        static const bool hasAnisotropy = HasSoundAnisotropy();
        if (hasAnisotropy) {
            // OpenGL refuses levels below 1, so a setting of 0 becomes 1, which means no
            // anisotropy.
            const auto level = static_cast<float>(std::clamp(wanted.anisotropy, 1, 16));
            glTexParameterf(GL_TEXTURE_2D, GL_TEXTURE_MAX_ANISOTROPY_EXT, level);
        }
        m_sampling = wanted;
    }

    GlTextureName m_name = GlTextureName::Make();
    GlFramebuffer m_framebuffer;
    std::optional<std::uint32_t> m_version;  // the one that was sent
    std::optional<Sampling> m_sampling;
};

}  // namespace

void BindTexture(GlState& state, GLint unit, const Texture& texture) {
    CopyOnDevice<GlTexture>(texture.deviceCopy).Bind(state, unit, texture);
}

GLuint FramebufferOf(GlState& state, const TargetTexture& target) {
    // Binding comes first because it gives a new texture its memory, which the framebuffer needs
    // to be complete. It replaces what unit 0 held.
    BindTexture(state, 0, target);
    return CopyOnDevice<GlTexture>(target.deviceCopy).Framebuffer();
}

void FinishTarget(GlState& state, const TargetTexture& target) {
    BindTexture(state, 0, target);
    // Drawing changes only the largest level, so the others are made anew from it. The unit is
    // selected because binding may have been skipped.
    state.SelectUnit(0);
    glGenerateMipmap(GL_TEXTURE_2D);
}

}  // namespace Host
