// A shape as it is drawn: lists of equal length that hold a position, normal, texture coordinate and colour for each
// vertex, and the triangles between them, in one or more parts.
//
//     geometry.positions.Edit()[3].y += 1;            // the device notices and sends the positions anew, only them
//
// Normals, texture coordinates and colours may be left out: then they read as facing the viewer, 0, and white.
#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <cstdint>
#include <memory>
#include <vector>

namespace Host {

/// A list that counts its changes. Several can share their items until one of them is changed.
template <class T>
class VertexList {
public:
    const std::vector<T>& Get() const { return m_items ? *m_items : s_none; }
    std::vector<T>& Edit() {
        ++m_version;
        if (!m_items) {
            m_items = std::make_shared<std::vector<T>>();
        } else if (m_items.use_count() > 1) {
            m_items = std::make_shared<std::vector<T>>(*m_items);
        }
        return *m_items;
    }
    void Set(std::vector<T> items) {
        ++m_version;
        m_items = std::make_shared<std::vector<T>>(std::move(items));
    }
    void Share(const VertexList& other) {
        ++m_version;
        m_items = other.m_items;
    }

    std::size_t Size() const { return Get().size(); }
    const T& operator[](std::size_t i) const { return Get()[i]; }
    auto begin() const { return Get().begin(); }
    auto end() const { return Get().end(); }

    std::uint32_t Version() const { return m_version; }

private:
    static inline const std::vector<T> s_none;
    std::shared_ptr<std::vector<T>> m_items;
    std::uint32_t m_version = 0;
};

/// What a device keeps for something that it draws, for as long as that exists.
class DeviceCopy {
public:
    virtual ~DeviceCopy() = default;
};

struct Geometry {
    /// A run of `triangles`.
    struct Part {
        std::uint32_t first = 0;
        std::uint32_t count = 0;
    };

    /// Adds two triangles of the last part; the corners go clockwise as the viewer sees them.
    void AddQuad(const glm::vec3 (&corners)[4], const glm::vec2 (&texCoords)[4], const std::uint32_t (&colors)[4]);

    /// Adds two vertices of the last part, and the quad between them and the two before.
    void AddToStrip(const glm::vec3 (&edges)[2], float along, std::uint32_t color);

    void Clear();

    /// Makes room for the positions and normals of another shape, and shares everything else with it.
    void TakeRestFrom(const Geometry& other);

    VertexList<glm::vec3> positions;
    VertexList<glm::vec3> normals;
    VertexList<glm::vec2> texCoords;
    VertexList<std::uint32_t> colors;     // see ToBytes(Color)
    VertexList<std::uint32_t> triangles;  // three indices each, clockwise as seen from outside
    std::vector<Part> parts;

    mutable std::unique_ptr<DeviceCopy> deviceCopy;
};

}  // namespace Host
