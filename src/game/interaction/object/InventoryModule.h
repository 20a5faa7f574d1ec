// Restores the normal look of an item when a hand takes it, for example out of a slot of the inventory box. The item is
// an `InteractableObject` with an `InventoryItemStateComponent`.
#pragma once

#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

namespace Fennic::Velin {
class BaseEntityAddonRenderer;
class InventoryItemStateComponent;
}  // namespace Fennic::Velin

namespace Fennic::InteractableObject {

class InventoryModule {
    HOST_TYPE(InventoryModule, void)

public:
    /// Hands `addon` to the item state on the owner's scene object.
    void Initialize(const Host::Component& owner, const Host::Ref<Velin::BaseEntityAddonRenderer>& addon);

    /// Restores the look, once per grab.
    void OnSelectEntering();
    void OnSelectExiting() { m_IsSelectEntered = false; }

private:
    Host::Ref<Velin::InventoryItemStateComponent> m_Component;
    bool m_IsSelectEntered = false;
};

}  // namespace Fennic::InteractableObject
