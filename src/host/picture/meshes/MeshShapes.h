// Generates the simple shapes from which meshes of content are built. Each is centred on the origin; plane and disc lie
// flat and face up.
#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <cstdint>
#include <string_view>
#include <vector>

namespace Host {

struct ShapeVertices {
    std::vector<glm::vec3> positions;
    std::vector<glm::vec3> normals;
    std::vector<glm::vec2> texCoords;      // v rises from the bottom to the top of round shapes
    std::vector<std::uint32_t> triangles;  // clockwise as seen from outside
};

/// `kind` is "box", "sphere", "capsule", "cylinder", "cone", "plane", "disc" or "ring"; anything else throws. `size` is
/// the size of the whole shape along each axis. The number of vertices depends only on the kind.
ShapeVertices MakeShape(std::string_view kind, const glm::vec3& size);

}  // namespace Host
