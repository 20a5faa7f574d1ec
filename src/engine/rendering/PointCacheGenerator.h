// Calculates the positions of the points of a `PointCacheAsset` on a moving skeleton, and writes them into a texture
// for a `Host::PointEffect`:
//
//     m_generator.emplace(m_rootBone, m_asset, m_kernel);
//     m_effect->SetTexture("PositionTex", m_generator->GetTexture());
//     m_generator->Dispatch(0, 1, m_effect->Place()->WorldToLocal());     // in every frame
//     m_generator->Dispose();
//
// The bones are looked up once, in the constructor. Later changes of the hierarchy have no effect.
#pragma once

#include "host/objects/Ref.h"

#include <glm/mat4x4.hpp>

#include <array>
#include <vector>

namespace Host {
class Kernel;
class Texture;
class Transform;
}  // namespace Host

namespace Fennic {

class PointCacheAsset;

class PointCacheGenerator {
public:
    /// The number of texels in the texture, 16 by 16.
    static constexpr int SpawnPointCount = 256;

    /// `shader` is a kernel with the function "PointCache". A point whose path names no bone lies at the root bone.
    /// A failure, such as two bones with one path or more than 256 bones, is logged and leaves the texture empty.
    PointCacheGenerator(const Host::Ref<Host::Transform>& rootBone, const Host::Ref<PointCacheAsset>& asset,
                        const Host::Ref<Host::Kernel>& shader);
    PointCacheGenerator(const PointCacheGenerator&) = delete;
    PointCacheGenerator& operator=(const PointCacheGenerator&) = delete;

    /// The texture with the points of the last `Dispatch`. Empty after `Dispose`.
    const Host::Ref<Host::Texture>& GetTexture() const { return m_PointCacheTexture; }

    /// Fills the texture with the points whose second UV value lies from `min` to `max`, in the current pose and in the
    /// effect's space. Does nothing after a failed construction or `Dispose`.
    void Dispatch(float min, float max, const glm::mat4& worldToEffect);

    /// Destroys the texture and the generator's copy of the kernel. A second call does nothing.
    void Dispose();

private:
    static constexpr std::size_t MostBones = 256;

    void CollectBones(Host::Transform& bone);

    std::vector<Host::Ref<Host::Transform>> m_Bones;  // the root first, then depth first
    std::array<glm::mat4, MostBones> m_BoneMatrixBuffer{};
    Host::Ref<Host::Texture> m_PointCacheTexture;
    Host::Ref<Host::Kernel> m_ComputeShader;  // empty if the construction has failed
};

}  // namespace Fennic
