/*
 * Answers whether an item is owned by reading a file switch in the engine's state, keyed by the
 * item's index. Each ownership question first passes the check that a slot is loaded.
 */
#include "game/inventory/items/ItemQueries.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "game/interaction/sockets/HolderValueFinder.h"
#include "game/inventory/items/InventoryItemStateComponent.h"

namespace Fennic::Solvane::Item {

using Velin::VelinManager;

Host::Ref<IItem> ItemOf(const Host::Ref<Host::SceneObject>& object) {
    return Module::Component::HolderValueFinder<Host::Ref<IItem>>().Convert(object);
}

bool IsOwnershipKnown() {
    // The order matters: each test guards the access in the next one.
    return VelinManager::HasInstance() && VelinManager::States() && VelinManager::States()->IsFileLoaded();
}

bool IsOwned(const IItem& item) {
    // False can also mean that ownership is not known yet.
    return IsOwnershipKnown() && VelinManager::States()->GetFileSwitch(item.Index());
}

bool IsOwnedThing(const Host::Ref<Host::SceneObject>& object) {
    const auto item = ItemOf(object);
    // `object` is used only once an item was found, which implies that it exists.
    return item && object->Get<Velin::InventoryItemStateComponent>() && IsOwned(*item);
}

}  // namespace Fennic::Solvane::Item
