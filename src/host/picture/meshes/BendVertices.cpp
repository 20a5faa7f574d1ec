#include "host/picture/meshes/BendVertices.h"

#include <bit>

namespace Host {
namespace {

/// Four numbers that the processor adds and multiplies in one step. With `glm::vec4` the compiler leaves out the unused
/// last row of the matrices, and then computes most of the others one by one.
using Column [[gnu::vector_size(16)]] = float;

struct Movement {
    /// Adds a share of a bone's matrix.
    void Add(const glm::mat4& bone, float share) {
        x += std::bit_cast<Column>(bone[0]) * share;
        y += std::bit_cast<Column>(bone[1]) * share;
        z += std::bit_cast<Column>(bone[2]) * share;
        offset += std::bit_cast<Column>(bone[3]) * share;
    }

    glm::vec3 OfPoint(const glm::vec3& point) const {
        return glm::vec3(std::bit_cast<glm::vec4>((x * point.x + y * point.y) + (z * point.z + offset)));
    }
    glm::vec3 OfDirection(const glm::vec3& direction) const {
        return glm::vec3(std::bit_cast<glm::vec4>(x * direction.x + y * direction.y + z * direction.z));
    }

    Column x{};
    Column y{};
    Column z{};
    Column offset{};
};

}  // namespace

void BendVertices::Run(std::size_t index) const {
    glm::vec3 position = mesh.Vertices()[index];
    glm::vec3 normal = normals.empty() ? glm::vec3(0) : mesh.Normals()[index];
    for (std::size_t shape = 0; shape < shapeWeights.size(); ++shape) {
        if (shapeWeights[shape] != 0) {
            const float weight = shapeWeights[shape] / 100;
            const BlendShape& offsets = mesh.BlendShapes()[shape];
            position += offsets.positions[index] * weight;
            normal += offsets.normals.empty() ? glm::vec3(0) : offsets.normals[index] * weight;
        }
    }

    Movement movement;
    const BoneWeights weights = mesh.Weights().empty() ? BoneWeights() : mesh.Weights()[index];
    for (std::size_t k = 0; k < weights.bones.size(); ++k) {
        if (weights.weights[k] != 0) {
            movement.Add(bones[weights.bones[k]], weights.weights[k]);
        }
    }
    positions[index] = movement.OfPoint(position);
    if (!normals.empty()) {
        normals[index] = movement.OfDirection(normal);
    }
}

}  // namespace Host
