/*
 * Gathers the scene's items once at creation, from the props that hold them and from the authored
 * command list, and hands the merged list to the notifier on the inventory menu at start. Hiding
 * owned props runs beside this as a detached task that waits until ownership is known. The start
 * message and the commands go through one gate, which holds them back until the engine is
 * initialised. Destruction bypasses that gate.
 */
#include "game/inventory/items/InventoryItemCollector.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "game/inventory/items/IInventoryMenu.h"
#include "game/inventory/items/InventoryItemStateComponent.h"
#include "game/inventory/items/ItemQueries.h"

namespace Fennic::Velin {

using Solvane::Inventory::FindOnInventoryMenu;
using Solvane::Item::AssetItemHolder;

void InventoryItemCollector::OnCreated() {
    std::vector<Host::Ref<InventoryItemStateComponent>> props;
    for (const Host::Ref<Host::SceneObject>& root : Self()->InScene().Roots()) {
        // Inactive objects count too, so a prop that starts out switched off is still listed.
        for (const auto& holder : root->GetAllBelow<AssetItemHolder>(Host::Inactive::Include)) {
            if (const auto state = holder->Self()->Get<InventoryItemStateComponent>()) {
                m_sceneInventoryItemList.push_back(holder->Value());
                props.push_back(state);
            }
        }
    }
    // Empty entries are dropped here, so positions in the merged list differ from those in the
    // command list. Command indices therefore refer to `m_commandInventoryItemList` alone.
    std::ranges::copy_if(m_commandInventoryItemList, std::back_inserter(m_sceneInventoryItemList),
                         [](const auto& item) { return item != nullptr; });
    HideOwnedAsync(std::move(props)).Forget();
}

Host::Task<> InventoryItemCollector::HideOwnedAsync(std::vector<Host::Ref<InventoryItemStateComponent>> props) {
    // Before a slot is loaded, `IsOwned` returns false for every item, so without this wait owned
    // props would stay visible.
    co_await CommandUtility::WaitWhileAsync([] { return !Solvane::Item::IsOwnershipKnown(); }, Lifetime());
    for (const auto& prop : props) {
        // A prop may have been destroyed during the wait.
        if (prop) {
            prop->SetSceneItemActiveState();
        }
    }
}

void InventoryItemCollector::OnStarted() {
    WithNotifier([this](Notifier& notifier) { notifier.OnSceneLoadInitInventoryData(m_sceneInventoryItemList); });
}

void InventoryItemCollector::OnDestroyed() {
    // Asks directly instead of through `WithNotifier`, whose subscription is bound to this
    // component, which is going away.
    if (const auto notifier = FindOnInventoryMenu<Notifier>(); notifier && VelinManager::IsExistAndInitialized()) {
        notifier->OnUnloadSceneInventoryData();
    }
}

void InventoryItemCollector::SetItemFromCommand(int itemIndex) {
    RunCommand(&Notifier::OnSceneLoadGetItemCommandAsync, itemIndex);
}

void InventoryItemCollector::RemoveItemFromCommand(int itemIndex) {
    RunCommand(&Notifier::OnSceneLoadRemoveItemCommandAsync, itemIndex);
}

void InventoryItemCollector::RunCommand(Command command, int itemIndex) {
    // With three entries, 0 to 2 pass, while -1 and 3 return. `std::ssize` is signed, so a
    // negative index is not converted to a huge unsigned one.
    if (itemIndex < 0 || itemIndex >= std::ssize(m_commandInventoryItemList)) {
        return;
    }
    if (const auto& item = m_commandInventoryItemList[itemIndex]) {
        WithNotifier([command, item](Notifier& notifier) { (notifier.*command)(item).Forget(); });
    }
}

void InventoryItemCollector::WithNotifier(std::function<void(Notifier&)> use) {
    VelinManager::InitializeCompletedAsObservable()
        .Subscribe([use = std::move(use)] {
            // The menu is looked up when initialisation completes, not when the caller subscribes.
            if (const auto notifier = FindOnInventoryMenu<Notifier>()) {
                use(*notifier);
            }
        })
        .AddTo(this);
}

}  // namespace Fennic::Velin
