/*
 * Mirrors the lists of a shape in OpenGL buffers and selects them for a draw. BindGeometry finds
 * or creates the copy kept with the shape, whose Bind selects the vertex array first and then
 * uploads the lists whose version differs from the one sent. The vertex array remembers buffers
 * and formats, so these are set up only once.
 */
#include "host/device/GlGeometry.h"

#include <optional>

namespace Host {
namespace {

/// One list of a shape.
class GlList {
public:
    /// Whether the list has changed since it was sent.
    template <class T>
    bool IsOutdated(const VertexList<T>& list) const {
        // An empty optional equals no number, so a list that was never sent is outdated even at
        // version 0.
        return m_version != list.Version();
    }

    /// Sends the list, and leaves it bound. Returns true for the first time.
    template <class T>
    bool Send(GLenum target, const VertexList<T>& list) {
        const bool isFirst = m_name == 0;
        if (isFirst) {
            m_name = GlBuffer::Make();
        }
        glBindBuffer(target, m_name);
        glBufferData(target, static_cast<GLsizeiptr>(list.Size() * sizeof(T)), list.Get().data(), GL_DYNAMIC_DRAW);
        m_version = list.Version();
        return isFirst;
    }

private:
    GlBuffer m_name;
    std::optional<std::uint32_t> m_version;  // the one that was sent
};

class GlGeometry : public DeviceCopy {
public:
    void Bind(GlState& state, const Geometry& geometry) {
        state.UseVertices(m_vertices);
        // Update measures the lists against this count, so it must be set before them.
        m_vertexCount = geometry.positions.Size();
        Update(state, m_positions, geometry.positions);
        Update(state, m_normals, geometry.normals);
        Update(state, m_texCoords, geometry.texCoords);
        Update(state, m_colors, geometry.colors);
        if (m_triangles.IsOutdated(geometry.triangles)) {
            m_triangles.Send(GL_ELEMENT_ARRAY_BUFFER, geometry.triangles);
        }
    }

private:
    struct Input {
        GLuint location;
        GLint width;
        GLenum type;
        glm::vec4 usual;  // while there is no list
        bool isListed = false;
        GlList list{};
    };

    template <class T>
    void Update(GlState& state, Input& input, const VertexList<T>& list) const {
        // A list of another length counts as missing: with 3 colours for 4 vertices, all are
        // white. It is not sent until its length fits.
        const bool isListed = list.Size() == m_vertexCount && m_vertexCount > 0;
        if (isListed && input.list.IsOutdated(list) && input.list.Send(GL_ARRAY_BUFFER, list)) {
            // Refers to the buffer that Send has left bound. Bytes are scaled, so 255 arrives as
            // 1.0.
            glVertexAttribPointer(input.location, input.width, input.type, input.type == GL_UNSIGNED_BYTE, 0, nullptr);
        }
        if (isListed != std::exchange(input.isListed, isListed)) {
            isListed ? glEnableVertexAttribArray(input.location) : glDisableVertexAttribArray(input.location);
        }
        // Constant inputs belong to the context and not to the vertex array, so another shape may
        // have changed them since.
        isListed ? state.ForgetInput(input.location) : state.SetInput(input.location, input.usual);
    }

    GlVertexArray m_vertices = GlVertexArray::Make();
    std::size_t m_vertexCount = 0;
    Input m_positions{PositionInput, 3, GL_FLOAT, {0, 0, 0, 1}};
    Input m_normals{NormalInput, 3, GL_FLOAT, {0, 0, -1, 1}};
    Input m_texCoords{TexCoordInput, 2, GL_FLOAT, {0, 0, 0, 1}};
    Input m_colors{ColorInput, 4, GL_UNSIGNED_BYTE, {1, 1, 1, 1}};
    GlList m_triangles;
};

}  // namespace

void BindGeometry(GlState& state, const Geometry& geometry) {
    CopyOnDevice<GlGeometry>(geometry.deviceCopy).Bind(state, geometry);
}

}  // namespace Host
