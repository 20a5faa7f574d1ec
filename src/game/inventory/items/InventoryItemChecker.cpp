#include "game/inventory/items/InventoryItemChecker.h"

#include "engine/text/interface/BaseGameMenuController.h"
#include "game/inventory/items/IInventoryMenu.h"
#include "game/inventory/items/ItemQueries.h"
#include "host/frame/Waits.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/SocketInteractor.h"

namespace Fennic::Solvane::Item {

using Inventory::FindOnInventoryMenu;
using Inventory::IInventoryMenuSetter;

void InventoryItemChecker::CloseInventory() {
    if (const auto menu = FindOnInventoryMenu<Velin::BaseGameMenuController>()) {
        menu->Close();
    }
}

Host::Task<> InventoryItemChecker::CloseOnceKeptAsync(Host::Ref<Host::Interactable> thing) {
    constexpr float Moment = 0.4f;  // seconds
    const auto run = m_keeping.Start(Lifetime());
    co_await Host::Delay(Moment, run.Token());
    if (thing && m_targetDirectInteractor->IsSelecting(thing) && ItemOf(thing->Self())) {
        CloseInventory();
    }
}

Host::Task<> InventoryItemChecker::CheckInventoryItemAsync(Host::Ref<Host::Interactable> thing) {
    if (!thing) {
        co_return;
    }
    Host::Ref<Host::SocketInteractor> socket;  // that has taken it meanwhile, and lost it again
    const auto losing = thing->SelectExited().Add(
        [&](const Host::SelectExitArgs& args) { socket = args.interactor.As<Host::SocketInteractor>(); });
    co_await Host::Delay(m_delayTime, Lifetime());

    // What has been switched off in the hand, as when the story takes it away, was not let go by the player.
    const auto item = thing && thing->Self()->IsActiveSelf() ? ItemOf(thing->Self()) : nullptr;
    const auto setter = FindOnInventoryMenu<IInventoryMenuSetter>();
    if (!item || !setter) {
        co_return;
    }
    Host::Ref<Host::Interactor> holder = thing->FirstSelecting();
    if (!holder && !thing->GetInteractionLayers().Meet(m_targetDirectInteractor->GetInteractionLayers())) {
        holder = socket;  // It has solved its puzzle there, and is out of play: no hand can take it any more.
    }
    if (holder && !holder.As<Host::SocketInteractor>()) {
        co_return;
    }
    if (m_interactable == thing) {
        m_interactable = nullptr;
    }
    if (holder) {
        CloseInventory();  // he sees where it has gone
        co_await setter->RemoveInventoryMenuItemAsync(item, thing->Self(), holder->Self());
    } else {
        co_await StoreAsync(item, thing->Self());
    }
}

Host::Task<> InventoryItemChecker::StoreAsync(Host::Ref<IItem> item, Host::Ref<Host::SceneObject> object) {
    const auto effect = FindOnInventoryMenu<Inventory::IInventoryItemGetEffectController>();
    if (!effect) {
        co_return;
    }
    effect->SetInitialPositionRotation(object->Place()->Position(), object->Place()->Rotation());
    const bool isNew =
        co_await FindOnInventoryMenu<IInventoryMenuSetter>()->AddInventoryMenuItemAsync(item, object, effect);
    const bool isOutOfSight = object && !object->IsActiveInHierarchy();  // in a closed box, or behind another tab
    if (isNew || isOutOfSight) {
        m_onItemAdded.Publish(item);
    }
}

}  // namespace Fennic::Solvane::Item
