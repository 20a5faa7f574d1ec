/*
 * Writes colours and numbers to shader properties of the materials that visuals use. The single
 * proxies look their material up again for each write, so they follow a visual whose material is
 * replaced. The multi proxies collect their materials once, and write to that list late in the
 * frame while `m_isDirty` is set. Both kinds find materials through `MaterialAt`, except for
 * whole-visual lists and an addon's managed materials.
 */
#include "effects/proxies/MaterialProxies.h"

#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "foundation/math/Repeater.h"
#include "host/base/Log.h"
#include "host/picture/visuals/Visual.h"

#include <fmt/format.h>

#include <utility>

namespace Fennic::Solvane::MaterialProxy {
namespace {

// With a range of [0, 0.6], the value 0.5 gives 0.3.
float InRange(float value, const glm::vec2& range) {
    return Module::Math::Remapper::Remap(value, 0, 1, range.x, range.y);
}

}  // namespace

// ---- Finding materials ----

int BaseMaterialProxy::PropertyId() {
    // A negative id means that the name has not been looked up yet. Once it has, a change of
    // `m_property` has no effect.
    if (m_propertyId < 0) {
        m_propertyId = Host::PropertyId(m_property);
    }
    return m_propertyId;
}

Host::Ref<Host::Material> BaseMaterialProxy::MaterialOf(const Host::Ref<Host::Visual>& visual) {
    return MaterialAt(visual, m_materialIndex);
}

BaseMaterialProxy::Materials BaseMaterialProxy::MaterialsOf(const std::vector<Host::Ref<Host::Visual>>& visuals) {
    Materials materials;
    for (const auto& visual : visuals) {
        // A missing visual takes the other branch even when all slots are wanted, because
        // `MaterialOf` then gives the warning.
        if (visual && m_materialIndex < 0) {
            const Materials& all = m_useSharedMaterial ? visual->SharedMaterials() : visual->OwnMaterials();
            materials.insert(materials.end(), all.begin(), all.end());
        } else {
            materials.push_back(MaterialOf(visual));
        }
    }
    std::erase_if(materials, std::logical_not());
    return materials;
}

Host::Ref<Host::Material> BaseMaterialProxy::MaterialAt(const Host::Ref<Host::Visual>& visual, int slot) {
    if (visual && slot >= 0) {
        if (const auto material = m_useSharedMaterial ? visual->SharedMaterial(slot) : visual->OwnMaterial(slot)) {
            return material;
        }
    }
    // The flag belongs to the proxy and not to a slot, so a list with several gaps, or a write
    // repeated in every frame, logs one line.
    if (!std::exchange(m_hasWarned, true)) {
        Host::Log::Warning(fmt::format("There is no material in slot {} whose \"{}\" could be set.", slot, m_property),
                           this);
    }
    return nullptr;
}

// ---- One material ----

void RendererMaterialColorPropertyProxy::OnCreated() {
    if (const auto material = MaterialOf(m_renderer)) {
        m_valueCache = material->GetColor(PropertyId());
    }
}

void RendererMaterialColorPropertyProxy::SetValue(const Host::Color& value) {
    m_valueCache = value;
    if (const auto material = MaterialOf(m_renderer)) {
        material->SetColor(PropertyId(), value);
    }
}

void RendererMaterialFloatPropertyProxy::OnCreated() {
    // A material without the property leaves the cached value at 0.
    if (const auto material = MaterialOf(m_renderer); material && material->Has(PropertyId())) {
        m_valueCache = material->GetFloat(PropertyId());
    }
}

void RendererMaterialFloatPropertyProxy::SetValue(float value) {
    m_valueCache = value;
    if (const auto material = MaterialOf(m_renderer)) {
        material->SetFloat(PropertyId(), InRange(value, m_range));
    }
}

// ---- Several materials ----

void RendererMultiMaterialColorPropertyProxy::Initialize() {
    // An addon without instanced materials leaves the flag unset, so `OnLateFrame` tries again in
    // the next frame. Setting it any earlier would leave the list empty for good.
    if (m_isInitialized || (m_isUseAddonRenderer && !(m_AddonRenderer && m_AddonRenderer->HasInstancedMaterial()))) {
        return;
    }
    m_isInitialized = true;
    for (const auto& material : m_isUseAddonRenderer ? m_AddonRenderer->ManagedMaterials() : MaterialsOf(m_renderer)) {
        // The original colour has to be read before the first `Show`, which overwrites it.
        // `OnDestroyed` relies on it to restore the material with a blend of 0.
        m_materialInfos.push_back({material, material->GetColor(PropertyId())});
    }
}

void RendererMultiMaterialColorPropertyProxy::OnLateFrame() {
    Initialize();
    if (m_isDirty) {
        Show(m_blend);
    }
}

void RendererMultiMaterialColorPropertyProxy::Show(float blend) {
    const glm::vec4 target(m_useHdrColor ? m_colorHdr : m_color);
    for (const auto& [material, found] : m_materialInfos) {
        if (material) {
            // Blends from the stored colour and not from the material's present one, so repeated
            // frames do not add up: from 0.2 to 1 at a blend of 0.25, a channel is 0.4 each time.
            material->SetVector(PropertyId(), glm::mix(glm::vec4(found), target, blend));
        }
    }
}

void RendererMultiMaterialFloatPropertyProxy::OnCreated() {
    m_materials = MaterialsOf(m_renderer);
    if (m_isAppyOnAwake) {
        Apply();
    }
}

void RendererMultiMaterialFloatPropertyProxy::OnLateFrame() {
    if (m_isDirty) {
        Apply();
    }
}

void RendererMultiMaterialFloatPropertyProxy::Apply() {
    for (const auto& material : m_materials) {
        if (material) {
            material->SetFloat(PropertyId(), InRange(m_value, m_range));
        }
    }
}

}  // namespace Fennic::Solvane::MaterialProxy
