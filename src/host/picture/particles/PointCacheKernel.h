// Writes where the points of a character's skin are now into a texture, four texels a group.
//
// Inputs: the buffer "Points" of `BonePoint`, the matrices "_BoneMatrixList" and "_WorldToLocal", and "_SpawnRange":
// the lowest and highest texture v of the points that count. Output: the texture "Result". Its texels repeat the points
// that count, with 1 as fourth value; without any they are zero.
#pragma once

#include "host/objects/Ref.h"
#include "host/picture/materials/Texture.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <cstdint>
#include <vector>

namespace Host {

class Kernel;

struct BonePoint {
    glm::vec3 position{0};  // in the space of the bone
    std::uint32_t bone = 0;
    glm::vec2 texCoord{0};
};

class PointCacheKernel {
public:
    static constexpr std::string_view Name = "PointCache";

    explicit PointCacheKernel(const Kernel& kernel);

    void Run(const glm::ivec3& group) const;

private:
    Ref<Texture> m_result;
    std::vector<glm::vec4>* m_texels = nullptr;
    std::vector<glm::vec4> m_places;  // of the points that count
};

}  // namespace Host
