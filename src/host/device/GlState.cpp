/*
 * Spares OpenGL the calls that would change nothing. Each setter passes its value through `IsNew`,
 * which compares it with the remembered one and replaces that, and calls OpenGL only if they
 * differ. What is remembered stays true only while such calls go through the same object.
 */
#include "host/device/GlState.h"

#include "host/base/Errors.h"

namespace Host {
namespace {

/// Whether a value differs from the last one, which it then replaces.
template <class T>
bool IsNew(std::optional<T>& last, const T& value) {
    // An empty optional equals no value, so the first call after `Forget` gets through.
    if (last == value) {
        return false;
    }
    last = value;
    return true;
}

std::size_t IndexOf(GLenum capability) {
    switch (capability) {
        case GL_BLEND:
            return 0;
        case GL_CULL_FACE:
            return 1;
        case GL_DEPTH_TEST:
            return 2;
        case GL_STENCIL_TEST:
            return 3;
        default:
            throw ArgumentOutOfRangeException("capability", capability);
    }
}

}  // namespace

void GlState::ForgetDeleted() {
    if (m_deletions != OpenGlDeletions()) {
        m_deletions = OpenGlDeletions();
        // OpenGL may give the name of a deleted texture to a new one, which `UseTexture` would
        // then take for bound. `m_program` can stay, since a deleted program keeps its name while
        // it is in use.
        m_vertices.reset();
        m_textures = {};
    }
}

void GlState::UseProgram(GLuint program) {
    if (IsNew(m_program, program)) {
        glUseProgram(program);
    }
}

void GlState::UseVertices(GLuint vertexArray) {
    if (IsNew(m_vertices, vertexArray)) {
        glBindVertexArray(vertexArray);
    }
}

void GlState::UseTexture(GLint unit, GLuint texture) {
    // If the texture is bound already, the active unit stays as it was. `at` throws for units from
    // 16 on.
    if (IsNew(m_textures.at(static_cast<std::size_t>(unit)), texture)) {
        SelectUnit(unit);
        glBindTexture(GL_TEXTURE_2D, texture);
    }
}

void GlState::SelectUnit(GLint unit) {
    if (IsNew(m_unit, unit)) {
        glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    }
}

void GlState::Set(GLenum capability, bool isOn) {
    if (IsNew(m_capabilities[IndexOf(capability)], isOn)) {
        isOn ? glEnable(capability) : glDisable(capability);
    }
}

void GlState::SetFront(GLenum winding) {
    if (IsNew(m_front, winding)) {
        glFrontFace(winding);
    }
}

void GlState::SetHiddenSide(GLenum side) {
    if (IsNew(m_hiddenSide, side)) {
        glCullFace(side);
    }
}

void GlState::SetWritesDepth(bool isWriting) {
    if (IsNew(m_writesDepth, isWriting)) {
        glDepthMask(isWriting);
    }
}

void GlState::SetWritesColor(bool isWriting) {
    if (IsNew(m_writesColor, isWriting)) {
        glColorMask(isWriting, isWriting, isWriting, isWriting);
    }
}

void GlState::SetStencil(const Stencil& stencil) {
    if (IsNew(m_stencil, stencil)) {
        // With `value` 5, `tested` 1 and `written` 4, a pixel that holds 1 passes, as bit 0
        // agrees, and becomes 5. Pixels that fail this test or the depth test keep their number.
        glStencilFunc(GL_EQUAL, stencil.value, stencil.tested);
        glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
        glStencilMask(stencil.written);
    }
}

}  // namespace Host
