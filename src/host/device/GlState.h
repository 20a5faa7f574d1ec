// Remembers what OpenGL was told last, so that a draw sends only what differs from the draw before it:
//
//     state.Set(GL_BLEND, call.isBlended);
//     state.UseTexture(0, texture);
//
// Call `Forget` after other code has used OpenGL.
#pragma once

#include "host/device/GlNames.h"

#include <array>
#include <optional>

namespace Host {

class GlState {
public:
    /// Sends everything anew from here on.
    void Forget() { *this = {}; }

    /// Forgets bindings of deleted objects, whose names may have come back for others. Call it before each draw.
    void ForgetDeleted();

    void UseProgram(GLuint program);
    void UseVertices(GLuint vertexArray);

    /// Binds a texture to a texture unit. Call `SelectUnit` before changing the texture, too.
    void UseTexture(GLint unit, GLuint texture);
    void SelectUnit(GLint unit);

    /// Enables or disables GL_BLEND, GL_CULL_FACE, GL_DEPTH_TEST or GL_STENCIL_TEST.
    void Set(GLenum capability, bool isOn);

    void SetFront(GLenum winding);
    void SetHiddenSide(GLenum side);
    void SetWritesDepth(bool isWriting);
    void SetWritesColor(bool isWriting);

    /// Only those pixels are drawn whose number agrees with `value` in the bits `tested`. They take over its bits
    /// `written`.
    struct Stencil {
        GLint value;
        GLuint tested;
        GLuint written;

        bool operator==(const Stencil&) const = default;
    };
    void SetStencil(const Stencil& stencil);

private:
    static constexpr std::size_t MostUnits = 16;

    std::uint32_t m_deletions = 0;
    std::optional<GLuint> m_program;
    std::optional<GLuint> m_vertices;
    std::optional<GLint> m_unit;
    std::array<std::optional<GLuint>, MostUnits> m_textures;
    std::array<std::optional<bool>, 4> m_capabilities;
    std::optional<GLenum> m_front;
    std::optional<GLenum> m_hiddenSide;
    std::optional<bool> m_writesDepth;
    std::optional<bool> m_writesColor;
    std::optional<Stencil> m_stencil;
};

}  // namespace Host
