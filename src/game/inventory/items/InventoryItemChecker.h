// Watches what one hand takes and lets go of. An item that is dropped in the air goes into the inventory, and one that
// is put into a socket leaves it. Content wires the hand's events to it:
//
//     "m_selectEntered": [{"to": "#checker", "call": "SelectEnterItem"},
//                         {"to": "#checker", "call": "CloseInventoryOnceKept"}],
//     "m_selectExited": [{"to": "#checker", "call": "ProcessInventoryItem"}]
#pragma once

#include "game/inventory/items/IItem.h"
#include "host/frame/RunSlot.h"
#include "host/interaction/Interactor.h"
#include "host/streams/Stream.h"

namespace Fennic::Solvane::Item {

class InventoryItemChecker final : public Host::Component {
    HOST_TYPE(InventoryItemChecker, Host::Component, HOST_FIELD(m_targetDirectInteractor), HOST_FIELD(m_delayTime),
              HOST_OPERATION(SelectEnterItem), HOST_OPERATION(ProcessInventoryItem), HOST_OPERATION(CloseInventory),
              HOST_OPERATION(CloseInventoryOnceKept))

public:
    /// Remembers what the hand holds.
    void SelectEnterItem() { m_interactable = m_targetDirectInteractor->FirstSelected(); }

    /// Checks after `m_delayTime` where the remembered object has gone, and updates the inventory. The hand may take
    /// another object meanwhile.
    void ProcessInventoryItem() { CheckInventoryItemAsync(m_interactable).Forget(); }

    void CloseInventory();

    /// Closes the inventory if the hand still holds the same item after a moment. The player wants to use it somewhere
    /// then, and the open box would hide that place and keep him from walking there. A mere click leaves the box open.
    void CloseInventoryOnceKept() { CloseOnceKeptAsync(m_targetDirectInteractor->FirstSelected()).Forget(); }

    /// Publishes each item that this hand has put into the inventory, when its flight into the box is over. An item
    /// that the player owned before is published only if he does not see it return to its slot.
    Host::Observable<Host::Ref<IItem>> OnItemAddedAsObservable() const { return m_onItemAdded; }

private:
    Host::Task<> CloseOnceKeptAsync(Host::Ref<Host::Interactable> thing);
    Host::Task<> CheckInventoryItemAsync(Host::Ref<Host::Interactable> thing);
    Host::Task<> StoreAsync(Host::Ref<IItem> item, Host::Ref<Host::SceneObject> object);

    Host::Ref<Host::Interactor> m_targetDirectInteractor;
    float m_delayTime = 0.05f;  // seconds in which a socket or the other hand can take over

    Host::Ref<Host::Interactable> m_interactable;  // what the hand took last
    Host::RunSlot m_keeping;                       // begins anew with each thing that it takes
    Host::Subject<Host::Ref<IItem>> m_onItemAdded;
};

}  // namespace Fennic::Solvane::Item
