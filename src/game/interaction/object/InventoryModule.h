// Gives an `InteractableObject` that is an item its look of the scene back when a hand takes it, as out of a slot of
// the inventory box. The object needs an `InventoryItemStateComponent`.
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

    /// Acts once for a grab.
    void OnSelectEntering();
    void OnSelectExiting() { m_IsSelectEntered = false; }

private:
    Host::Ref<Velin::InventoryItemStateComponent> m_Component;
    bool m_IsSelectEntered = false;
};

}  // namespace Fennic::InteractableObject
