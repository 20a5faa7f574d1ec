#include "host/picture/meshes/BendVertices.h"

namespace Host {

void BendVertices::Run(std::size_t index) const {
    glm::vec3 position = mesh.Vertices()[index];
    glm::vec3 normal = normals.empty() ? glm::vec3(0) : mesh.Normals()[index];
    for (std::size_t shape = 0; shape < shapeWeights.size(); ++shape) {
        if (const float weight = shapeWeights[shape] / 100; weight != 0) {
            const BlendShape& offsets = mesh.BlendShapes()[shape];
            position += offsets.positions[index] * weight;
            normal += offsets.normals.empty() ? glm::vec3(0) : offsets.normals[index] * weight;
        }
    }
    const glm::mat4 moved = Movement(index);
    positions[index] = glm::vec3(moved * glm::vec4(position, 1));
    if (!normals.empty()) {
        normals[index] = glm::mat3(moved) * normal;
    }
}

glm::mat4 BendVertices::Movement(std::size_t index) const {
    if (mesh.Weights().empty()) {
        return bones[0];
    }
    const BoneWeights& weights = mesh.Weights()[index];
    glm::mat4 sum(0);
    for (std::size_t k = 0; k < weights.bones.size(); ++k) {
        if (weights.weights[k] != 0) {
            sum += bones[weights.bones[k]] * weights.weights[k];
        }
    }
    return sum;
}

}  // namespace Host
