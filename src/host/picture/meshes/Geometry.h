// The vertices and triangles that the device draws. Positions, normals, texture coordinates and colours are separate
// lists of equal length. The triangles are divided into one or more parts.
//
//     geometry.positions.Edit()[3].y += 1;            // only the positions are uploaded again
//
// Normals, texture coordinates and colours are optional. Without them, surfaces face the viewer, coordinates are 0, and
// colours are white.
#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <cstdint>
#include <memory>
#include <vector>

namespace Host {

/// A list with a version number that increases with every change. Lists can share their items until one of them is
/// changed (copy on write).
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

/// The base class of the data that a device keeps for a geometry or texture. It is destroyed with its owner.
class DeviceCopy {
public:
    virtual ~DeviceCopy() = default;
};

struct Geometry {
    /// A range of `triangles`, in indices.
    struct Part {
        std::uint32_t first = 0;
        std::uint32_t count = 0;
    };

    /// Adds a quad to the last part. The corners are in clockwise order as the viewer sees them.
    void AddQuad(const glm::vec3 (&corners)[4], const glm::vec2 (&texCoords)[4], const std::uint32_t (&colors)[4]);

    /// Adds two vertices to the strip in the last part, with a quad to the previous two. `along` is their texture
    /// coordinate along the strip.
    void AddToStrip(const glm::vec3 (&edges)[2], float along, std::uint32_t color);

    void Clear();

    /// Resizes the positions and normals to those of another geometry, and shares everything else with it.
    void TakeRestFrom(const Geometry& other);

    VertexList<glm::vec3> positions;
    VertexList<glm::vec3> normals;
    VertexList<glm::vec2> texCoords;
    VertexList<std::uint32_t> colors;     // packed by `ToBytes(Color)`
    VertexList<std::uint32_t> triangles;  // three indices each, clockwise as seen from outside
    std::vector<Part> parts;

    mutable std::unique_ptr<DeviceCopy> deviceCopy;
};

}  // namespace Host
