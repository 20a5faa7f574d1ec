// The job that deforms a mesh by its bones and blend shapes. Each index is one vertex; vertices can run on any thread.
#pragma once

#include "host/picture/meshes/Mesh.h"

#include <span>

namespace Host {

struct BendVertices {
    static constexpr std::size_t Batch = 2048;  // vertices per job

    const Mesh& mesh;
    std::span<const glm::mat4> bones;     // from the mesh's space to that in which it is drawn
    std::span<const float> shapeWeights;  // in percent
    std::span<glm::vec3> positions;
    std::span<glm::vec3> normals;  // empty if the mesh has no normals

    void Run(std::size_t index) const;
};

}  // namespace Host
