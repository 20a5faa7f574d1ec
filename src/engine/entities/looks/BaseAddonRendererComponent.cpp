/*
 * Gives a render mode its link to the controller, an optional material of its own, and setters for
 * the owner's managed materials. `Initialize` must come first, because `Owner()` goes through the
 * controller. A mode that has set up a material puts it on the renderers in `OnEnter` and gives
 * the earlier ones back in `OnExit`; for other modes both do nothing.
 */
#include "engine/entities/looks/BaseAddonRendererComponent.h"

#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/entities/looks/DataMaterialRenderer.h"
#include "engine/rendering/GraphicsDefine.h"
#include "host/picture/visuals/Visual.h"

#include <utility>

namespace Fennic::Velin {

void BaseAddonRendererComponent::Initialize(AddonRendererComponentController& owner,
                                            const Host::Ref<BaseDataMaterialRenderer>& data) {
    m_controller = &owner;
    m_componentData = data;
    m_propertyAlpha = Host::PropertyId(data ? data->PropertyAlpha() : GraphicsDefine::PARAM_ALPHA);
    m_propertyAlpha2 = Host::PropertyId(GraphicsDefine::PARAM_ALPHA2);
    // Comes last, as the overrides already use the owner and the data.
    OnInitialize();
}

BaseEntityAddonRenderer& BaseAddonRendererComponent::Owner() const {
    return *m_controller->OwnerAddon();
}

bool BaseAddonRendererComponent::HasInstancedMaterial() const {
    return Owner().HasInstancedMaterial();
}

bool BaseAddonRendererComponent::IsControllerCurrentValid() const {
    return m_controller->CurrentComponent() != nullptr;
}

float BaseAddonRendererComponent::AlphaInvisibleValue() const {
    return m_componentData ? m_componentData->AlphaInvisibleValue() : 0;
}

// ---- The mode's own material ----

void BaseAddonRendererComponent::SetupAdditionalMaterials(const Host::Ref<BaseDataMaterialRenderer>& data) {
    // If the owner does not clone materials, `m_firstMaterial` stays empty and entering the mode
    // leaves the renderers unchanged.
    if (!data || !Owner().IsCloneMaterials()) {
        return;
    }
    for (const auto& material : data->Materials) {
        const auto copy = Owner().RegisterMaterial(material);
        // All materials are registered, but only the first copy is worn.
        if (!m_firstMaterial) {
            m_firstMaterial = copy;
        }
    }
}

void BaseAddonRendererComponent::OnEnter(bool /*autoSwapMaterialMode*/) {
    if (!m_firstMaterial) {
        return;
    }
    for (const auto& renderer : Owner().TargetRenderers()) {
        if (renderer) {
            // The whole list is saved before one material replaces it, so that `OnExit` can
            // restore each slot.
            m_wornBefore[renderer] = renderer->SharedMaterials();
            renderer->SetSharedMaterial(m_firstMaterial);
        }
    }
}

void BaseAddonRendererComponent::OnExit(bool /*autoSwapMaterialMode*/) {
    // The record is emptied, so a second exit restores nothing. Renderers that are gone by now are
    // skipped.
    for (const auto& [renderer, materials] : std::exchange(m_wornBefore, {})) {
        if (renderer) {
            renderer->SetSharedMaterials(materials);
        }
    }
}

// ---- The managed materials ----

void BaseAddonRendererComponent::SetParamFloat(int id, float value) const {
    for (const auto& material : Owner().ManagedMaterials()) {
        material->SetFloat(id, value);
    }
}

void BaseAddonRendererComponent::SetParamColor(int id, const Host::Color& color) const {
    for (const auto& material : Owner().ManagedMaterials()) {
        material->SetColor(id, color);
    }
}

}  // namespace Fennic::Velin
