#include "host/picture/meshes/MeshShapes.h"

#include "host/base/Errors.h"
#include "host/base/Math.h"

#include <fmt/format.h>
#include <glm/gtc/constants.hpp>

namespace Host {
namespace {

constexpr int Columns = 32;  // around
constexpr int Rows = 16;     // from pole to pole

/// A point of the outline that is turned about the y axis: distance from the axis and height, and where it faces.
struct OutlinePoint {
    glm::vec2 place;
    glm::vec2 normal;
};
using Outline = std::vector<OutlinePoint>;

/// Outlines run upwards on the outside and have a radius of 1; `size` stretches them afterwards, across only.
ShapeVertices Turned(const Outline& outline, const glm::vec3& size) {
    ShapeVertices shape;
    const glm::vec3 stretch(size.x / 2, 1, size.z / 2);
    for (std::size_t row = 0; row < outline.size(); ++row) {
        const auto& [place, normal] = outline[row];
        for (int column = 0; column <= Columns; ++column) {
            const float across = static_cast<float>(column) / Columns;
            const float angle = across * glm::two_pi<float>();
            const glm::vec3 outwards(std::cos(angle), 0, std::sin(angle));
            shape.positions.push_back((outwards * place.x + Axis::Up * place.y) * stretch);
            shape.normals.push_back(Normalised((outwards * normal.x + Axis::Up * normal.y) / glm::max(stretch, 1e-4f)));
            shape.texCoords.emplace_back(across, static_cast<float>(row) / static_cast<float>(outline.size() - 1));
        }
    }
    for (std::size_t row = 0; row + 1 < outline.size(); ++row) {
        if (outline[row].place == outline[row + 1].place) {
            continue;  // an edge: the same line twice, facing two ways
        }
        for (int column = 0; column < Columns; ++column) {
            const auto low = static_cast<std::uint32_t>(row * (Columns + 1)) + static_cast<std::uint32_t>(column);
            const std::uint32_t high = low + Columns + 1;
            shape.triangles.insert(shape.triangles.end(), {low, high, low + 1, high, high + 1, low + 1});
        }
    }
    return shape;
}

/// Half a circle, stretched to this height.
Outline RoundOutline(float height) {
    Outline outline;
    for (int row = 0; row <= Rows; ++row) {
        const float angle = glm::pi<float>() * (static_cast<float>(row) / Rows - 0.5f);
        outline.push_back(
            {{std::cos(angle), std::sin(angle) * height / 2}, {std::cos(angle) * height / 2, std::sin(angle)}});
    }
    return outline;
}

/// The halves of a ball, moved apart.
Outline CapsuleOutline(const glm::vec3& size) {
    const float ball = std::min({size.x, size.y, size.z});
    Outline outline = RoundOutline(ball);
    const auto middle = outline.begin() + Rows / 2;
    const auto upper = outline.insert(middle, *middle) + 1;
    for (auto point = outline.begin(); point != outline.end(); ++point) {
        point->place.y += (size.y - ball) / (point < upper ? -2 : 2);
    }
    return outline;
}

/// A straight side between two flat ends; a radius of 0 leaves an end away.
Outline StraightOutline(float height, float top) {
    const float half = height / 2;
    const glm::vec2 side(height, 1 - top);
    Outline outline{{{0, -half}, {0, -1}}, {{1, -half}, {0, -1}}, {{1, -half}, side}, {{top, half}, side}};
    if (top > 0) {
        outline.insert(outline.end(), {{{top, half}, {0, 1}}, {{0, half}, {0, 1}}});
    }
    return outline;
}

/// A round hoop whose thickness is its height.
Outline RingOutline(const glm::vec3& size) {
    Outline outline;
    const float half = size.y / 2;
    const float across = half / std::max(std::min(size.x, size.z) / 2, 1e-4f);
    for (int row = 0; row <= Rows; ++row) {
        const float angle = glm::two_pi<float>() * static_cast<float>(row) / Rows;
        const glm::vec2 way(std::cos(angle), std::sin(angle));
        outline.push_back({{1 - across + way.x * across, way.y * half}, {way.x * half, way.y * across}});
    }
    return outline;
}

/// A flat side: `right` and `up` as its viewer sees them, of half its lengths.
void AddSide(ShapeVertices& shape, const glm::vec3& centre, const glm::vec3& right, const glm::vec3& up) {
    const auto first = static_cast<std::uint32_t>(shape.positions.size());
    for (const glm::vec2 corner : {glm::vec2(0, 0), glm::vec2(0, 1), glm::vec2(1, 1), glm::vec2(1, 0)}) {
        shape.positions.push_back(centre + right * (corner.x * 2 - 1) + up * (corner.y * 2 - 1));
        shape.normals.push_back(Normalised(glm::cross(up, right)));
        shape.texCoords.push_back(corner);
    }
    for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) {
        shape.triangles.push_back(first + corner);
    }
}

ShapeVertices Box(const glm::vec3& size) {
    const glm::vec3 x(size.x / 2, 0, 0);
    const glm::vec3 y(0, size.y / 2, 0);
    const glm::vec3 z(0, 0, size.z / 2);
    ShapeVertices box;
    AddSide(box, -z, x, y);
    AddSide(box, z, -x, y);
    AddSide(box, -x, -z, y);
    AddSide(box, x, z, y);
    AddSide(box, y, x, z);
    AddSide(box, -y, x, -z);
    return box;
}

ShapeVertices Plane(const glm::vec3& size) {
    ShapeVertices plane;
    AddSide(plane, {}, {size.x / 2, 0, 0}, {0, 0, size.z / 2});
    return plane;
}

}  // namespace

ShapeVertices MakeShape(std::string_view kind, const glm::vec3& size) {
    if (kind == "box") {
        return Box(size);
    }
    if (kind == "plane") {
        return Plane(size);
    }
    if (kind == "sphere") {
        return Turned(RoundOutline(size.y), size);
    }
    if (kind == "capsule") {
        return Turned(CapsuleOutline(size), size);
    }
    if (kind == "cylinder") {
        return Turned(StraightOutline(size.y, 1), size);
    }
    if (kind == "cone") {
        return Turned(StraightOutline(size.y, 0), size);
    }
    if (kind == "disc") {
        return Turned({{{1, 0}, {0, 1}}, {{0, 0}, {0, 1}}}, size);
    }
    if (kind == "ring") {
        return Turned(RingOutline(size), size);
    }
    throw ArgumentException(fmt::format("There is no shape \"{}\".", kind), "kind");
}

}  // namespace Host
