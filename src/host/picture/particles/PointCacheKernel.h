// A kernel that writes the current positions of points on a character's skin into a texture.
//
// Inputs: the buffer "Points" of `BonePoint`, the matrices "_BoneMatrixList" and "_WorldToLocal", and "_SpawnRange"
// with the lowest and highest v texture coordinate; points outside this range are ignored. Output: the texture
// "Result". Its texels hold the positions, repeated as often as needed, with 1 as fourth value. Without any points they
// are zero.
#pragma once

#include "host/objects/Ref.h"
#include "host/picture/materials/Texture.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <cstdint>
#include <vector>

namespace Host {

class Kernel;

/// A point on the skin, attached to one bone.
struct BonePoint {
    glm::vec3 position{0};  // in the bone's local space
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
    std::vector<glm::vec4> m_places;  // positions of all points in the range
};

}  // namespace Host
