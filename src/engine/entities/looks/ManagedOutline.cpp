/*
 * Remembers the outline of an addon's first managed material, overwrites it on all of them, and
 * puts it back later. The dirty flag links the steps: a write sets it, and a restore needs it and
 * clears it, so resetting an untouched entity writes nothing. `Remember` has to run before the
 * first `Set`, or it would take the changed values for the authored ones.
 */
#include "engine/entities/looks/ManagedOutline.h"

#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "host/picture/materials/Material.h"

namespace Fennic::Velin {

using namespace GraphicsDefine;

void ManagedOutline::Remember(const BaseEntityAddonRenderer& addon) {
    if (!addon.IsUseDither() || !addon.HasInstancedMaterial()) {
        return;
    }
    // Only this material is read, so after a restore all the others carry its values too. The
    // check above ensures that there is a first one.
    const Host::Material& first = *addon.ManagedMaterials().front();
    if (first.Has(PARAM_DITHER_SPACE)) {
        m_initial.DitherSpace = first.GetFloat(PARAM_DITHER_SPACE);
    }
    if (first.Has(PARAM_OUTLINE_THRESHOLD)) {
        m_initial.OutlineWidth = first.GetFloat(PARAM_OUTLINE_THRESHOLD);
    }
    if (first.Has(PARAM_OUTLINE_COLOR)) {
        m_initial.OutlineColor = first.GetColor(PARAM_OUTLINE_COLOR);
    }
}

void ManagedOutline::Set(const BaseEntityAddonRenderer& addon, const Host::Color& color, float width) {
    // This return comes before the flag is set, so an addon that is skipped does not become dirty.
    if (!addon.IsCloneMaterials() || !addon.IsUseDither()) {
        return;
    }
    m_isDirty = true;
    for (const auto& material : addon.ManagedMaterials()) {
        material->SetColor(PARAM_OUTLINE_COLOR, color);
        material->SetFloat(PARAM_OUTLINE_THRESHOLD, width);
    }
}

void ManagedOutline::Restore(const BaseEntityAddonRenderer& addon) {
    if (!addon.IsUseDither() || !m_isDirty) {
        return;
    }
    // `Set` marks the materials dirty again, which is why the flag is cleared only at the end.
    Set(addon, m_initial.OutlineColor, m_initial.OutlineWidth);
    for (const auto& material : addon.ManagedMaterials()) {
        material->SetFloat(PARAM_DITHER_SPACE, m_initial.DitherSpace);
    }
    m_isDirty = false;
}

}  // namespace Fennic::Velin
