// Draws a mesh that does not deform. For characters see SkinVisual.h.
#pragma once

#include "host/picture/meshes/Mesh.h"
#include "host/picture/visuals/Visual.h"

namespace Host {

class MeshVisual : public Visual {
    HOST_TYPE(MeshVisual, Visual, HOST_FIELD(m_mesh), HOST_OPERATION(SetMaterial))

public:
    const Ref<Mesh>& GetMesh() const { return m_mesh; }
    void SetMesh(Ref<Mesh> mesh) { m_mesh = std::move(mesh); }

    /// Sets the shared material of the first slot. For events in content.
    void SetMaterial(const Ref<Material>& material) { SetSharedMaterial(material); }

protected:
    const Geometry* UpdateShape(const glm::vec3& eye) override;
    Bounds ShapeBounds() const override;

private:
    Ref<Mesh> m_mesh;
};

}  // namespace Host
