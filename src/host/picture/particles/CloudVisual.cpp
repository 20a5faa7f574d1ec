/*
 * Enters an enabled particle effect in the running scenery's list of clouds, takes it out and
 * removes its particles when disabled, and draws each particle with the colour and size for its
 * share of life.
 */
#include "host/picture/particles/CloudVisual.h"

#include "host/picture/Scenery.h"
#include "host/picture/materials/StockMaterial.h"

namespace Host {

void CloudVisual::OnEnabled() {
    Visual::OnEnabled();
    Scenery::Running().clouds.push_back(this);
}

void CloudVisual::OnDisabled() {
    Visual::OnDisabled();
    std::erase(Scenery::Running().clouds, this);
    m_cloud.Clear();
}

const Geometry* CloudVisual::UpdateShape(const glm::vec3& eye) {
    return &m_cloud.Draw(eye, [this](float time) -> ParticleCloud::Look {
        return {ToBytes(m_colors.Evaluate(time)), m_sizes.Evaluate(time)};
    });
}

Ref<Material> CloudVisual::StockMaterial() const {
    return StockMaterialOf("Particle");
}

}  // namespace Host
