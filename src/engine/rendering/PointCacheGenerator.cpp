/*
 * Binds the points of an asset to the bones of a skeleton once, then has a kernel place them in a
 * texture on each `Dispatch`. A bone's position in `m_Bones` is also its slot in the matrix buffer
 * and the index stored in its points, so that order must not change after construction.
 */
#include "engine/rendering/PointCacheGenerator.h"

#include "engine/rendering/PointCacheAsset.h"
#include "host/base/Errors.h"
#include "host/base/Guarded.h"
#include "host/objects/Destruction.h"
#include "host/objects/Transform.h"
#include "host/picture/particles/Kernel.h"
#include "host/picture/particles/PointCacheKernel.h"

#include <fmt/format.h>

#include <span>
#include <unordered_map>

namespace Fennic {
namespace {

const int WorldToLocalId = Host::PropertyId("_WorldToLocal");
const int BoneMatrixListId = Host::PropertyId("_BoneMatrixList");
const int SpawnRangeId = Host::PropertyId("_SpawnRange");

constexpr int TextureEdge = 16;
// Eight groups for 16 texels along each edge, so one group of the kernel has to cover 2 by 2
// texels to fill the texture.
constexpr int GroupsPerEdge = 8;
static_assert(TextureEdge * TextureEdge == PointCacheGenerator::SpawnPointCount);

using BoneIndices = std::unordered_map<std::string, std::uint32_t>;

BoneIndices IndexByPath(std::span<const Host::Ref<Host::Transform>> bones) {
    BoneIndices indices;
    for (std::uint32_t index = 0; const auto& bone : bones) {
        // The first bone is the root, so paths begin with its name and leave out the objects above
        // it, as `BonePath` does.
        const std::string path = PointCacheAsset::RetrievePath(bone, bone->ObjectName(), bones.front());
        // Siblings with the same name share a path, and a point could not tell them apart.
        if (!indices.emplace(path, index++).second) {
            throw Host::DuplicateKeyException(fmt::format("Two bones have the path \"{}\".", path));
        }
    }
    return indices;
}

std::shared_ptr<Host::KernelBuffer> BindPoints(const PointCacheAsset& asset, const BoneIndices& indices) {
    std::vector<Host::BonePoint> points;
    for (const PointCacheAsset::Point& point : asset.Points) {
        const auto bone = indices.find(point.BonePath);
        // An unknown path gets a default point instead of being skipped, so the buffer keeps the
        // number and order of the asset's points.
        points.push_back(bone == indices.end() ? Host::BonePoint{}
                                               : Host::BonePoint{point.Position, bone->second, point.UV});
    }
    auto buffer = std::make_shared<Host::KernelBuffer>();
    buffer->SetData<Host::BonePoint>(points);
    return buffer;
}

}  // namespace

PointCacheGenerator::PointCacheGenerator(const Host::Ref<Host::Transform>& rootBone,
                                         const Host::Ref<PointCacheAsset>& asset, const Host::Ref<Host::Kernel>& shader)
    : m_PointCacheTexture(
          Host::TargetTexture::Create("PointCache", TextureEdge, TextureEdge, Host::TextureFormat::Floats)) {
    // The order matters: the paths need the collected bones, and the kernel is copied only after
    // the points are bound. If an earlier step throws, `m_ComputeShader` stays empty and
    // `Dispatch` returns at once. The texture already exists by then.
    const auto setUp = [&] {
        CollectBones(*rootBone);
        const auto points = BindPoints(*asset, IndexByPath(m_Bones));
        // A copy of its own keeps this generator's buffer, texture and matrices apart from those
        // of other users of `shader`.
        m_ComputeShader = shader->Copy();
        m_ComputeShader->SetBuffer("Points", points);
        m_ComputeShader->SetTexture("Result", m_PointCacheTexture);
    };
    Host::Guarded(setUp, rootBone.Get());
}

void PointCacheGenerator::CollectBones(Host::Transform& bone) {
    // Checked before the write below, since a 257th bone would land past the end of the matrix
    // buffer.
    if (m_Bones.size() == MostBones) {
        throw Host::IndexOutOfRangeException(fmt::format("A point cache can follow at most {} bones.", MostBones));
    }
    m_BoneMatrixBuffer[m_Bones.size()] = bone.LocalToWorld();
    m_Bones.emplace_back(&bone);
    for (Host::Transform* const child : bone.Children()) {
        CollectBones(*child);
    }
}

void PointCacheGenerator::Dispatch(float min, float max, const glm::mat4& worldToEffect) {
    if (!m_ComputeShader) {
        return;
    }
    for (std::size_t i = 0; i < m_Bones.size(); ++i) {
        if (m_Bones[i]) {  // the points of a destroyed bone stay where they were
            m_BoneMatrixBuffer[i] = m_Bones[i]->LocalToWorld();
        }
    }
    m_ComputeShader->SetMatrix(WorldToLocalId, worldToEffect);
    // The whole array is passed on, including the slots beyond the last bone, which no point
    // refers to.
    m_ComputeShader->SetMatrices(BoneMatrixListId, m_BoneMatrixBuffer);
    m_ComputeShader->SetVector(SpawnRangeId, {min, max, 0, 0});
    m_ComputeShader->Dispatch(GroupsPerEdge, GroupsPerEdge, 1);
}

void PointCacheGenerator::Dispose() {
    // The members are emptied as their objects are destroyed, so `GetTexture` returns an empty
    // reference and a later `Dispatch` stops at its first check.
    Host::DestroyNow(std::exchange(m_ComputeShader, {}));
    Host::DestroyNow(std::exchange(m_PointCacheTexture, {}));
}

}  // namespace Fennic
