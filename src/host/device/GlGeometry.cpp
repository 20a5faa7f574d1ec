#include "host/device/GlGeometry.h"

#include <optional>

namespace Host {
namespace {

/// One list of a shape.
class GlList {
public:
    /// Sends it when it has changed, and leaves it bound.
    template <class T>
    void Update(GLenum target, const VertexList<T>& list) {
        if (m_name == 0) {
            m_name = GlBuffer::Make();
        }
        glBindBuffer(target, m_name);
        if (m_version != list.Version()) {
            glBufferData(target, static_cast<GLsizeiptr>(list.Size() * sizeof(T)), list.Get().data(), GL_DYNAMIC_DRAW);
            m_version = list.Version();
        }
    }

private:
    GlBuffer m_name;
    std::optional<std::uint32_t> m_version;  // the one that was sent
};

class GlGeometry : public DeviceCopy {
public:
    void Bind(const Geometry& geometry) {
        const std::size_t count = geometry.positions.Size();
        glBindVertexArray(m_vertices);
        UpdateInput(PositionInput, m_positions, geometry.positions, count, 3, GL_FLOAT);
        UpdateInput(NormalInput, m_normals, geometry.normals, count, 3, GL_FLOAT);
        UpdateInput(TexCoordInput, m_texCoords, geometry.texCoords, count, 2, GL_FLOAT);
        UpdateInput(ColorInput, m_colors, geometry.colors, count, 4, GL_UNSIGNED_BYTE);
        m_triangles.Update(GL_ELEMENT_ARRAY_BUFFER, geometry.triangles);
        glVertexAttrib3f(NormalInput, 0, 0, -1);
        glVertexAttrib2f(TexCoordInput, 0, 0);
        glVertexAttrib4f(ColorInput, 1, 1, 1, 1);
    }

private:
    template <class T>
    static void UpdateInput(VertexInput input, GlList& buffer, const VertexList<T>& list, std::size_t vertexCount,
                            GLint width, GLenum type) {
        if (list.Size() == 0 || list.Size() != vertexCount) {
            glDisableVertexAttribArray(input);
            return;
        }
        buffer.Update(GL_ARRAY_BUFFER, list);
        glVertexAttribPointer(input, width, type, type == GL_UNSIGNED_BYTE, 0, nullptr);
        glEnableVertexAttribArray(input);
    }

    GlVertexArray m_vertices = GlVertexArray::Make();
    GlList m_positions;
    GlList m_normals;
    GlList m_texCoords;
    GlList m_colors;
    GlList m_triangles;
};

}  // namespace

void BindGeometry(const Geometry& geometry) {
    CopyOnDevice<GlGeometry>(geometry.deviceCopy).Bind(geometry);
}

}  // namespace Host
