/*
 * Passes on the geometry that the mesh itself holds, so visuals with the same mesh share it.
 */
#include "host/picture/visuals/MeshVisual.h"

namespace Host {

const Geometry* MeshVisual::UpdateShape(const glm::vec3&) {
    return m_mesh ? &m_mesh->Shape() : nullptr;
}

Bounds MeshVisual::ShapeBounds() const {
    return m_mesh ? m_mesh->LocalBounds() : Bounds::Around({}, {});
}

}  // namespace Host
