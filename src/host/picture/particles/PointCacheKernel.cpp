/*
 * The constructor picks the points and moves them into local space once; Run then only copies
 * finished positions into the texels of one group. Run writes no texels but those of its own
 * group, so the groups can go in any order. Bones that move later need a new object.
 */
#include "host/picture/particles/PointCacheKernel.h"

#include "host/base/Errors.h"
#include "host/picture/particles/Kernel.h"

namespace Host {
namespace {

constexpr int GroupEdge = 2;

}  // namespace

PointCacheKernel::PointCacheKernel(const Kernel& kernel) : m_result(kernel.GetTexture("Result")) {
    const auto buffer = kernel.Buffer("Points");
    if (!m_result || !buffer) {
        throw InvalidOperationException("The point cache needs \"Points\" and a \"Result\".");
    }
    m_texels = &m_result->EditFloats();
    const auto* const bones = std::get_if<std::vector<glm::mat4>>(kernel.Find("_BoneMatrixList"));
    const glm::mat4 worldToLocal = kernel.GetMatrix("_WorldToLocal");
    const glm::vec4 range = kernel.GetVector("_SpawnRange");
    for (const BonePoint& point : buffer->Data<BonePoint>()) {
        // Both ends of the range count. A point whose bone is not in the list is left out, so the
        // list is not read past its end.
        if (point.texCoord.y >= range.x && point.texCoord.y <= range.y && bones && point.bone < bones->size()) {
            const glm::vec4 place = worldToLocal * (*bones)[point.bone] * glm::vec4(point.position, 1);
            m_places.emplace_back(glm::vec3(place), 1);
        }
    }
}

void PointCacheKernel::Run(const glm::ivec3& group) const {
    for (int y = group.y * GroupEdge; y < std::min((group.y + 1) * GroupEdge, m_result->Height()); ++y) {
        for (int x = group.x * GroupEdge; x < std::min((group.x + 1) * GroupEdge, m_result->Width()); ++x) {
            // Texels are numbered row by row and wrap around the list: with 3 points and a width
            // of 4, texel (1, 1) has index 5 and gets the last point. The check for an empty list
            // prevents a remainder by 0.
            const auto index = static_cast<std::size_t>(y * m_result->Width() + x);
            (*m_texels)[index] = m_places.empty() ? glm::vec4(0) : m_places[index % m_places.size()];
        }
    }
}

}  // namespace Host
