// Builds meshes from JSON, see Mesh.h for the format. Reading takes a while, so do it on a worker:
//
//     MeshData data = co_await Host::OnWorker([text] { return ReadMesh(text); });
//     const auto mesh = MakeMesh(std::move(data));
#pragma once

#include "host/picture/meshes/Mesh.h"

#include <memory>
#include <string_view>

namespace Host {

/// The data of a mesh. The lists have the same meaning as in `Mesh`.
struct MeshData {
    std::vector<glm::vec3> positions;
    std::vector<glm::vec3> normals;
    std::vector<glm::vec2> texCoords;
    std::vector<std::uint32_t> colors;
    std::vector<std::vector<std::uint32_t>> parts;  // the triangles of each part
    std::vector<BoneWeights> weights;
    std::vector<glm::mat4> bindPoses;
    std::vector<std::string> boneNames;
    std::vector<BlendShape> blendShapes;  // in the order of the JSON text
};

MeshData ReadMesh(std::string_view json);

/// Creates the mesh. Main thread only.
std::shared_ptr<Mesh> MakeMesh(MeshData data);

}  // namespace Host
