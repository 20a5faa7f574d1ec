/*
 * BeginShape gathers bone matrices and weights and, if they differ from those behind the current
 * geometry, starts a job that bends the vertices. UpdateShape waits for that job and returns the
 * result. The job writes into m_geometry, so both methods complete it before they touch the
 * geometry. The bone matrices lead straight to the world, which is why Standing is the identity.
 */
#include "host/picture/visuals/SkinVisual.h"

#include "host/base/Errors.h"
#include "host/objects/SceneObject.h"
#include "host/picture/meshes/BendVertices.h"

namespace Host {
namespace {

// Searches depth first, starting with the root itself. If a name occurs twice, the first in child
// order wins.
Ref<Transform> FindBelow(const Ref<Transform>& root, std::string_view name) {
    if (root->Self()->ObjectName() == name) {
        return root;
    }
    for (Transform* const child : root->Children()) {
        if (const auto found = FindBelow(child, name)) {
            return found;
        }
    }
    return {};
}

}  // namespace

SkinVisual::~SkinVisual() {
    // The job writes into members of this object, so it has to end before they are destroyed.
    m_job.Finish();
}

const std::vector<Ref<Transform>>& SkinVisual::Bones() const {
    if (m_bones.empty() && m_mesh) {
        const Ref<Transform> above = Place()->Parent();
        const Ref<Transform> root = m_rootBone ? m_rootBone : above ? above : Ref<Transform>(Place());
        for (const std::string& name : m_mesh->BoneNames()) {
            // A name that is not found leaves an empty entry, so that indices still match the
            // mesh's bones.
            m_bones.push_back(FindBelow(root, name));
        }
    }
    return m_bones;
}

void SkinVisual::CheckShape(int index) const {
    if (!m_mesh || index < 0 || index >= static_cast<int>(m_mesh->BlendShapes().size())) {
        throw ArgumentOutOfRangeException("index", index);
    }
}

float SkinVisual::ShapeWeight(int index) const {
    CheckShape(index);
    const auto place = static_cast<std::size_t>(index);
    // The list may be shorter than the mesh's until a weight is set; what is missing counts as 0.
    return place < m_shapeWeights.size() ? m_shapeWeights[place] : 0;
}

void SkinVisual::SetShapeWeight(int index, float percent) {
    CheckShape(index);
    m_shapeWeights.resize(m_mesh->BlendShapes().size());
    m_shapeWeights[static_cast<std::size_t>(index)] = percent;
}

// Needs a mesh. The weights are brought to the mesh's count, so that unset ones compare equal to
// zeros.
void SkinVisual::ReadBending(Bending& bending) const {
    bending.mesh = m_mesh;
    bending.meshVersion = m_mesh->Version();
    bending.bones.clear();
    bending.shapeWeights = m_shapeWeights;
    bending.shapeWeights.resize(m_mesh->BlendShapes().size());
    const auto& bones = Bones();
    const auto& atRest = m_mesh->BindPoses();
    for (std::size_t i = 0; i < m_mesh->BoneCount(); ++i) {
        // The object's own transform stands in for a missing bone. The bind pose applies first and
        // takes a vertex into the bone's space at rest; the bone then takes it to the world.
        const Transform& bone = i < bones.size() && bones[i] ? *bones[i] : *Place();
        bending.bones.push_back(i < atRest.size() ? bone.LocalToWorld() * atRest[i] : bone.LocalToWorld());
    }
}

void SkinVisual::TakeMesh() {
    if (m_bending.mesh != m_mesh || m_bending.meshVersion != m_mesh->Version()) {
        m_geometry.TakeRestFrom(m_mesh->Shape());         // the job writes the positions and normals
        m_bending = {m_mesh, m_mesh->Version(), {}, {}};  // without bones, so that they count as moved
    }
}

void SkinVisual::BeginShape() {
    m_job.Complete();
    if (!m_mesh) {
        return;
    }
    TakeMesh();
    ReadBending(m_present);
    if (m_present == m_bending) {
        return;
    }
    // Swapping records the new inputs and keeps the old vectors' memory for the next reading.
    std::swap(m_bending, m_present);
    const BendVertices bend{*m_mesh, m_bending.bones, m_bending.shapeWeights, m_geometry.positions.Edit(),
                            m_geometry.normals.Edit()};
    m_job = Jobs::ForEach(bend.positions.size(), BendVertices::Batch, bend);
}

const Geometry* SkinVisual::UpdateShape(const glm::vec3&) {
    m_job.Complete();
    if (!m_mesh) {
        return nullptr;
    }
    // If the mesh was exchanged since BeginShape, this shows the new one at rest instead of the
    // old one's vertices.
    TakeMesh();
    return &m_geometry;
}

const std::vector<glm::vec3>& SkinVisual::DeformedVertices() {
    BeginShape();
    m_job.Complete();
    return m_geometry.positions.Get();
}

Bounds SkinVisual::ShapeBounds() const {
    Bounds bounds;
    if (m_mesh) {
        // Overwrites only m_present, so a running job need not be waited for. Each bone's box
        // moves with its matrix, which spares going through the vertices; there must be no more
        // boxes than bones.
        ReadBending(m_present);
        const auto& parts = m_mesh->BoneBounds();
        for (std::size_t i = 0; i < parts.size(); ++i) {
            bounds.Include(parts[i].Transformed(m_present.bones[i]));
        }
    }
    return bounds.IsEmpty() ? Bounds::Around(Place()->Position(), {}) : bounds;
}

}  // namespace Host
