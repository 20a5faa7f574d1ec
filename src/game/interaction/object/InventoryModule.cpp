/*
 * Passes the renderer to the item state beside the owner, and resets the item's scale at the first
 * select of a grab; further selects do nothing until the exit.
 */
#include "game/interaction/object/InventoryModule.h"

#include "game/inventory/items/InventoryItemStateComponent.h"
#include "host/objects/SceneObject.h"

namespace Fennic::InteractableObject {

void InventoryModule::Initialize(const Host::Component& owner, const Host::Ref<Velin::BaseEntityAddonRenderer>& addon) {
    m_Component = owner.Self()->Get<Velin::InventoryItemStateComponent>();
    m_Component->SetAddonRenderer(addon);
}

void InventoryModule::OnSelectEntering() {
    if (!std::exchange(m_IsSelectEntered, true) && m_Component) {
        m_Component->SetDefaultScale();
    }
}

}  // namespace Fennic::InteractableObject
