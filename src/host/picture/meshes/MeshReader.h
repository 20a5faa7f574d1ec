// Builds meshes from their JSON text, see Mesh.h. Shaping them takes a while, so a worker does that:
//
//     MeshData data = co_await Host::OnWorker([text] { return ReadMesh(text); });
//     const auto mesh = MakeMesh(std::move(data));
#pragma once

#include "host/picture/meshes/Mesh.h"

#include <memory>
#include <string_view>

namespace Host {

/// What a mesh is made of. The lists are those of `Mesh`.
struct MeshData {
    std::vector<glm::vec3> positions;
    std::vector<glm::vec3> normals;
    std::vector<glm::vec2> texCoords;
    std::vector<std::uint32_t> colors;
    std::vector<std::vector<std::uint32_t>> parts;  // triangles
    std::vector<BoneWeights> weights;
    std::vector<glm::mat4> bindPoses;
    std::vector<std::string> boneNames;
    std::vector<BlendShape> blendShapes;  // in the order in which they are written
};

MeshData ReadMesh(std::string_view json);

/// On the main thread, like all that makes objects.
std::shared_ptr<Mesh> MakeMesh(MeshData data);

}  // namespace Host
