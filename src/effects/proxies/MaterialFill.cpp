/*
 * Passes a gauge's amount on to one shader property of a material that the subclass looks up at
 * creation. Amounts set earlier are stored, but creation does not write them to the material.
 */
#include "effects/proxies/MaterialFill.h"

#include "host/base/Log.h"
#include "host/picture/visuals/MeshVisual.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane::Materials {

void BaseMaterialFill::OnCreated() {
    // Replaces a material given through `SetMaterial` before creation, if need be by an empty one.
    SetupMaterialOnAwake();
    if (!m_gaugeMaterial) {
        Host::Log::Warning("The gauge has no material to fill.", this);
    }
}

void BaseMaterialFill::SetFillAmount(float fillAmount) {
    m_fillAmount = fillAmount;
    if (m_gaugeMaterial) {
        m_gaugeMaterial->SetFloat(m_gaugeParamName, fillAmount);
    }
}

void MeshMaterialFill::SetupMaterialOnAwake() {
    SetMaterial(m_renderer ? m_renderer->SharedMaterial() : nullptr);
}

void SpriteMaterialFill::SetupMaterialOnAwake() {
    SetMaterial(m_renderer ? m_renderer->OwnMaterial() : nullptr);
}

}  // namespace Fennic::Solvane::Materials
