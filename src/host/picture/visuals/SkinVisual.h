// Draws a mesh that is deformed by bones and blend shapes, such as a character:
//
//     face->SetShapeWeight(face->ShapeIndex("Smile"), 100);
//
// Vertices are computed on the workers, from the bones at the time of drawing. A visual that no camera sees, or of
// which no picture is drawn, costs nothing.
#pragma once

#include "host/animation/IBlendShapes.h"
#include "host/jobs/Jobs.h"
#include "host/picture/meshes/Mesh.h"
#include "host/picture/visuals/Visual.h"

namespace Host {

class SkinVisual : public Visual, public IBlendShapes {
    HOST_TYPE(SkinVisual, Visual, HOST_FIELD(m_mesh), HOST_FIELD(m_bones), HOST_FIELD(m_rootBone),
              HOST_FIELD(m_shapeWeights))

public:
    ~SkinVisual() override;

    const Ref<Mesh>& GetMesh() const { return m_mesh; }
    void SetMesh(Ref<Mesh> mesh) { m_mesh = std::move(mesh); }

    /// The transforms of the mesh's bones, in the mesh's order. If none were set, they are found by name at or below
    /// the root bone. A mesh without bones follows its object.
    const std::vector<Ref<Transform>>& Bones() const;
    void SetBones(std::vector<Ref<Transform>> bones) { m_bones = std::move(bones); }

    float ShapeWeight(int index) const override;
    void SetShapeWeight(int index, float percent) override;
    int ShapeIndex(std::string_view name) const override { return m_mesh ? m_mesh->ShapeIndex(name) : -1; }

    /// Computes the current positions of all vertices, in the world.
    const std::vector<glm::vec3>& DeformedVertices();

protected:
    void BeginShape() override;
    const Geometry* UpdateShape(const glm::vec3& eye) override;
    Bounds ShapeBounds() const override;
    glm::mat4 Standing() const override { return glm::mat4(1); }

private:
    /// All inputs of the deformation. The geometry is computed again only if they change.
    struct Bending {
        Ref<Mesh> mesh;
        std::uint32_t meshVersion = 0;
        std::vector<glm::mat4> bones;  // from the mesh's space to the world
        std::vector<float> shapeWeights;
        bool operator==(const Bending&) const = default;
    };

    /// Gives the geometry the mesh's shape at rest, if that is not the one that it has.
    void TakeMesh();
    void ReadBending(Bending& bending) const;
    void CheckShape(int index) const;

    Ref<Mesh> m_mesh;
    mutable std::vector<Ref<Transform>> m_bones;
    Ref<Transform> m_rootBone;
    std::vector<float> m_shapeWeights;

    Bending m_bending;          // the inputs from which the geometry was computed
    mutable Bending m_present;  // the current inputs; a member only to reuse its memory
    Geometry m_geometry;
    JobHandle m_job;
};

}  // namespace Host
