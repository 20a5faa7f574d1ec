/*
 * Switches a prop's scale, interaction layers and ambient material value between two sets, and
 * deactivates the prop when its item is owned. Each path that writes the scale or the layers first
 * has the authored values captured, whichever call comes first. The local position and rotation
 * are not captured, so returning to the scene look leaves them as they are.
 */
#include "game/inventory/items/InventoryItemStateComponent.h"

#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "game/inventory/items/AssetItem.h"
#include "game/inventory/items/ItemQueries.h"
#include "host/interaction/Interactable.h"
#include "host/objects/SceneObject.h"
#include "host/picture/materials/Material.h"

namespace Fennic::Velin {

void InventoryItemStateComponent::RememberSceneLook() {
    // The first call reads false and goes on, and later ones return. A second capture could take
    // the slot's scale for the authored one.
    if (std::exchange(m_isSceneLookKnown, true)) {
        return;
    }
    m_originalScale = Place()->LocalScale();
    m_interactable = Self()->Get<Host::Interactable>();
    if (m_interactable) {
        m_defaultMask = m_interactable->GetInteractionLayers();
    }
}

void InventoryItemStateComponent::SetSceneItemActiveState() {
    const auto item = m_itemHolder ? m_itemHolder->Value() : nullptr;
    // While no slot is loaded this is false, so the prop keeps its state.
    if (item && Solvane::Item::IsOwned(*item)) {
        Self()->SetActive(false);
    }
}

void InventoryItemStateComponent::SetInventoryItemOffset() {
    Place()->SetLocalPosition(m_inventoryPosition);
    Place()->SetLocalEulerAngles(m_inventoryRotation);
}

void InventoryItemStateComponent::SetDefaultScale() {
    SetDefaultInventoryInteractableLayerMask();
    Place()->SetLocalScale(m_originalScale);
    SetAmbientIntensity(1);
}

void InventoryItemStateComponent::SetInventoryScale() {
    // Must come before the scale is written, because it captures the authored scale on first use.
    // With 2 authored and 0.5 for the slot, the reverse order would remember 0.5, and the scene
    // look could never return to 2.
    SetInventoryInteractableLayerMask();
    Place()->SetLocalScale(m_inventoryScale);
    SetAmbientIntensity(0);
}

Host::InteractionLayers InventoryItemStateComponent::InteractionLayerMask() {
    RememberSceneLook();
    return m_defaultMask;
}

void InventoryItemStateComponent::SetInteractionLayerMask(Host::InteractionLayers layers) {
    // Captures first, since a later capture would overwrite the layers given here. The
    // interactable itself changes only when the scene's layers are next applied.
    RememberSceneLook();
    m_defaultMask = layers;
}

void InventoryItemStateComponent::SetDefaultInventoryInteractableLayerMask() {
    RememberSceneLook();
    if (m_interactable) {
        m_interactable->SetInteractionLayers(m_defaultMask);
    }
}

void InventoryItemStateComponent::SetInventoryInteractableLayerMask() {
    RememberSceneLook();
    if (m_interactable) {
        m_interactable->SetInteractionLayers(m_inventoryMask);
    }
}

void InventoryItemStateComponent::SetAmbientIntensity(float intensity) {
    static const Host::Property AmbientIntensity("_AppAmbientIntensity");
    if (!m_addonRenderer) {
        return;
    }
    for (const Host::Ref<Host::Material>& material : m_addonRenderer->ManagedMaterials()) {
        if (material && material->Has(AmbientIntensity)) {
            material->SetFloat(AmbientIntensity, intensity);
        }
    }
}

}  // namespace Fennic::Velin
