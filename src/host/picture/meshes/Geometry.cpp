/*
 * Builds geometry step by step: quads and strips append vertices and indices and lengthen the last
 * part, whose indices are the end of the triangle list. Changes go through Edit or Share, so
 * versions rise and lists shared with another geometry are not altered there.
 */
#include "host/picture/meshes/Geometry.h"

namespace Host {

void Geometry::AddQuad(const glm::vec3 (&corners)[4], const glm::vec2 (&coords)[4], const std::uint32_t (&tints)[4]) {
    // Must be read before the insertion: with 4 vertices present, the indices become 4, 5, 6 and
    // 4, 6, 7.
    const auto first = static_cast<std::uint32_t>(positions.Size());
    positions.Edit().insert(positions.end(), std::begin(corners), std::end(corners));
    texCoords.Edit().insert(texCoords.end(), std::begin(coords), std::end(coords));
    colors.Edit().insert(colors.end(), std::begin(tints), std::end(tints));
    auto& indices = triangles.Edit();
    for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) {
        indices.push_back(first + corner);
    }
    if (parts.empty()) {
        parts.push_back({});
    }
    parts.back().count += 6;
}

void Geometry::AddToStrip(const glm::vec3 (&edges)[2], float along, std::uint32_t color) {
    const auto first = static_cast<std::uint32_t>(positions.Size());
    positions.Edit().insert(positions.end(), std::begin(edges), std::end(edges));
    texCoords.Edit().insert(texCoords.end(), {{along, 0}, {along, 1}});
    colors.Edit().insert(colors.end(), 2, color);
    // The first two vertices have no predecessors to join, so they only open the part. The next
    // call has first = 2 and adds 0, 1, 3 and 0, 3, 2.
    if (parts.empty()) {
        parts.push_back({});
        return;
    }
    auto& indices = triangles.Edit();
    indices.insert(indices.end(), {first - 2, first - 1, first + 1, first - 2, first + 1, first});
    parts.back().count += 6;
}

void Geometry::Clear() {
    positions.Edit().clear();
    normals.Edit().clear();
    texCoords.Edit().clear();
    colors.Edit().clear();
    triangles.Edit().clear();
    parts.clear();
}

// Positions and normals only get the right length; their values are left for the caller to write.
void Geometry::TakeRestFrom(const Geometry& other) {
    positions.Edit().resize(other.positions.Size());
    normals.Edit().resize(other.normals.Size());
    texCoords.Share(other.texCoords);
    colors.Share(other.colors);
    triangles.Share(other.triangles);
    parts = other.parts;
}

}  // namespace Host
