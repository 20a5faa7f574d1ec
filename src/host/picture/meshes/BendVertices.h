// The work behind a bending mesh: one vertex after the other, on any thread.
#pragma once

#include "host/picture/meshes/Mesh.h"

#include <span>

namespace Host {

struct BendVertices {
    static constexpr std::size_t Batch = 1024;  // as many as are worth a job

    const Mesh& mesh;
    std::span<const glm::mat4> bones;     // from the mesh's space to where it is drawn
    std::span<const float> shapeWeights;  // in percent
    std::span<glm::vec3> positions;
    std::span<glm::vec3> normals;  // empty for a mesh without

    void Run(std::size_t index) const;

private:
    glm::mat4 Movement(std::size_t index) const;
};

}  // namespace Host
