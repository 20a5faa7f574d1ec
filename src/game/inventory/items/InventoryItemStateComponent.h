// Gives a prop that stands for an item its two looks: that of the scene, which it is authored with, and that of a slot
// in the inventory box, where it is small, dimmed, and on the interaction layer "Inventory" alone.
//
//     {"$type": "InventoryItemStateComponent", "m_itemHolder": "#key", "m_inventoryScale": [0.5, 0.5, 0.5]}
//
// Only props with this component can be collected.
#pragma once

#include "host/interaction/InteractionLayers.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <glm/vec3.hpp>

namespace Host {
class Interactable;
}

namespace Fennic::Solvane::Item {
class AssetItemHolder;
}

namespace Fennic::Velin {

class BaseEntityAddonRenderer;

class InventoryItemStateComponent final : public Host::Component {
    HOST_TYPE(InventoryItemStateComponent, Host::Component, HOST_FIELD(m_itemHolder), HOST_FIELD(m_inventoryPosition),
              HOST_FIELD(m_inventoryRotation), HOST_FIELD(m_inventoryScale), HOST_FIELD(m_inventoryMask),
              HOST_OPERATION(SetSceneItemActiveState), HOST_OPERATION(SetDefaultScale),
              HOST_OPERATION(SetInventoryScale), HOST_OPERATION(SetDefaultInventoryInteractableLayerMask),
              HOST_OPERATION(SetInventoryInteractableLayerMask), HOST_OPERATION(SetAmbientIntensity))

public:
    const Host::Ref<Solvane::Item::AssetItemHolder>& ItemHolder() const { return m_itemHolder; }
    void SetItemHolder(Host::Ref<Solvane::Item::AssetItemHolder> holder) { m_itemHolder = std::move(holder); }

    /// Deactivates the prop when the player owns its item. Never activates it.
    void SetSceneItemActiveState();

    // ---- The prop's local position, Euler angles in degrees, and scale inside a slot ----

    glm::vec3 Position() const { return m_inventoryPosition; }
    void SetPosition(const glm::vec3& position) { m_inventoryPosition = position; }
    glm::vec3 Rotation() const { return m_inventoryRotation; }
    void SetRotation(const glm::vec3& degrees) { m_inventoryRotation = degrees; }
    glm::vec3 Scale() const { return m_inventoryScale; }
    void SetScale(const glm::vec3& scale) { m_inventoryScale = scale; }

    /// Applies `Position()` and `Rotation()` to the prop.
    void SetInventoryItemOffset();

    // ---- The two looks ----

    /// The look of the scene: the authored scale and interaction layers, and full ambient light.
    void SetDefaultScale();

    /// The look of the box: the slot's scale and interaction layers, and no ambient light.
    void SetInventoryScale();

    /// The interaction layers in the scene. At first those that the interactable is authored with.
    Host::InteractionLayers InteractionLayerMask();
    void SetInteractionLayerMask(Host::InteractionLayers layers);

    /// Apply only the interaction layers of the scene, and those of the box. Both do nothing for a prop that is no
    /// interactable.
    void SetDefaultInventoryInteractableLayerMask();
    void SetInventoryInteractableLayerMask();

    /// Scales the ambient light on the renderer addon's materials, from 0 to 1. Does nothing without an addon.
    void SetAmbientIntensity(float intensity);

    const Host::Ref<BaseEntityAddonRenderer>& AddonRenderer() const { return m_addonRenderer; }
    void SetAddonRenderer(Host::Ref<BaseEntityAddonRenderer> renderer) { m_addonRenderer = std::move(renderer); }
    bool IsInitAddonRenderer() const { return static_cast<bool>(m_addonRenderer); }

protected:
    void OnCreated() override { RememberSceneLook(); }

private:
    /// Runs once: at creation, or before the first change of a prop that has never been active.
    void RememberSceneLook();

    Host::Ref<Solvane::Item::AssetItemHolder> m_itemHolder;
    glm::vec3 m_inventoryPosition{0};
    glm::vec3 m_inventoryRotation{0};
    glm::vec3 m_inventoryScale{1};
    Host::InteractionLayers m_inventoryMask{"Inventory"};

    bool m_isSceneLookKnown = false;
    glm::vec3 m_originalScale{1};
    Host::InteractionLayers m_defaultMask;
    Host::Ref<Host::Interactable> m_interactable;
    Host::Ref<BaseEntityAddonRenderer> m_addonRenderer;
};

}  // namespace Fennic::Velin
