/*
 * Fades a material property from whatever colour it has now, and remembers the first colour for
 * the end. Setup happens once, on creation or on the first run, whichever comes first.
 */
#include "game/devices/puzzle/rays/MaterialColorTween.h"

#include "host/picture/materials/Material.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Solvane::Puzzle {

void MaterialColorTween::OnCreated() {
    SetUp();
}

/// An event may call `Run` before the object is first active.
void MaterialColorTween::SetUp() {
    // Without this guard, a later run would record a faded colour as the original.
    if (m_materialCache) {
        return;
    }
    m_propertyId = Host::PropertyId(m_property);
    m_materialCache = m_useSharedMaterial ? m_renderer->SharedMaterial() : m_renderer->OwnMaterial();
    m_revertColor = m_materialCache->GetColor(m_propertyId);
}

void MaterialColorTween::Run() {
    SetUp();
    Cancel();
    const auto material = m_renderer->SharedMaterial();
    m_tween =
        Host::Tween::To([material, id = m_propertyId] { return material->GetColor(id); },
                        [material, id = m_propertyId](const Host::Color& color) { material->SetColor(id, color); },
                        m_useHdrColor ? m_colorHdr : m_color, m_duration)
            .Ease(m_ease)
            .LinkTo(this);
}

void MaterialColorTween::OnDestroyed() {
    // The fade has to stop first, or it could write over the restored colour.
    Cancel();
    if (m_materialCache) {
        m_materialCache->SetColor(m_propertyId, m_revertColor);
    }
}

}  // namespace Fennic::Solvane::Puzzle
