// The vertices and triangles of all geometries. They lie in shared buffers, so that a draw of another geometry changes
// nothing in OpenGL:
//
//     const GlVertices::Place place = vertices.Send(geometry);     // uploads only lists that have changed
//     glDrawElementsInstancedBaseVertexBaseInstance(..., place.firstVertex, ...);
#pragma once

#include "host/device/GlStream.h"
#include "host/picture/meshes/Geometry.h"

#include <array>
#include <map>
#include <memory>
#include <span>

namespace Host {

/// What a vertex shader gets for each instance. Common.glsl tells the locations of these inputs.
struct GlInstance {
    static constexpr GLuint FirstInput = 4;
    static constexpr GLuint FirstOwnInput = 8;

    glm::mat4 place;
    std::array<glm::vec4, 4> own;  // values of materials or overrides that can differ between instances
};

/// Which parts of a buffer are taken, in items.
class GlRooms {
public:
    std::size_t Take(std::size_t count);
    void GiveBack(std::size_t first, std::size_t count);

    /// The size that the buffer needs.
    std::size_t End() const { return m_end; }

private:
    std::map<std::size_t, std::size_t> m_gaps;  // their sizes, by their first items
    std::size_t m_end = 0;
};

class GlVertices {
public:
    /// `instances` is the buffer with the instances of all draws.
    explicit GlVertices(GLuint instances);

    struct Place {
        GLint firstVertex;
        std::size_t firstIndex;
    };

    /// Uploads what has changed in the geometry. Missing lists get the defaults of Geometry.h.
    Place Send(const Geometry& geometry);

    /// The vertex array to draw with.
    GLuint Name() const { return m_array; }

private:
    class Shape;

    /// A buffer with one kind of data of all geometries.
    struct List {
        GLsizei itemSize;
        GlBuffer buffer{};
        std::size_t size = 0;  // in items
    };

    bool Grow(List& list, std::size_t size) const;
    template <class T>
    void Write(const List& list, std::size_t first, std::span<const T> items);
    template <class T>
    void Update(GLuint input, const VertexList<T>& list, const T& usual, Shape& shape);

    GlStream m_uploads;
    GlVertexArray m_array = GlVertexArray::Make();
    std::array<List, 4> m_lists;  // by the locations of their inputs
    List m_triangles{sizeof(std::uint32_t)};
    std::shared_ptr<GlRooms> m_vertexRooms = std::make_shared<GlRooms>();
    std::shared_ptr<GlRooms> m_indexRooms = std::make_shared<GlRooms>();
};

}  // namespace Host
