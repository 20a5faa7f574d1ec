/*
 * Keeps three things in step: the list of items in each group, the file switches that record what
 * the player owns, and the models that the boxes show. A rebuild empties the lists and fills them
 * again from the switches, while adding and removing change a list and a switch and then refill
 * the box if it shows that group. Models come through `GetModelAsync` and are parked below
 * `m_parentLoadedItems` when no slot or hand needs them. Much of this waits for loads, so
 * ownership and cancellation are checked again after a wait.
 */
#include "game/inventory/inventory_menu/InventoryMenuDataManager.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "game/inventory/inventory_menu/InventoryMenuObjectController.h"
#include "game/inventory/items/InventoryItemStateComponent.h"
#include "game/inventory/items/ItemComparers.h"
#include "game/inventory/items/ItemLoaders.h"
#include "game/inventory/items/ItemQueries.h"
#include "host/frame/Finally.h"

namespace Fennic::Solvane::Inventory {
namespace {

using Velin::VelinManager;

constexpr Item::ItemGroupEqualityComparer IsSameGroup;

bool IsCollectable(const Host::SceneObject& object) {
    const auto state = object.Get<Velin::InventoryItemStateComponent>();
    return state && state->IsEnabled();
}

/// Makes the object a root of the scene that `neighbour` belongs to, so that it goes with that scene. In that scene
/// already, it keeps the parent that somebody may have given it there.
void MoveBeside(Host::SceneObject& object, const Host::SceneObject& neighbour) {
    if (const Host::Scene scene = neighbour.InScene(); scene.IsValid() && scene != object.InScene()) {
        object.Place()->SetParent(nullptr);
        object.MoveTo(scene);
    }
}

}  // namespace

void InventoryMenuDataManager::OnStarted() {
    const auto rebuild = [this] { InitInventoryAsync().Forget(); };
    VelinManager::Storyline()->OnBeforeInitialLoadAsObservable().Subscribe(rebuild).AddTo(this);
    VelinManager::States()->FileRevertedAsObservable().Subscribe(rebuild).AddTo(this);
    // Empty entries must go first, since this loop and the rebuild use each box without a check.
    std::erase(m_menuObjectControllerList, nullptr);
    for (const Box& box : m_menuObjectControllerList) {
        box->InitCurrentItemGroup();
        box->OnChangeCurrentGroupAsObservable()
            .Subscribe([this, box] { InitInventoryFromChangeTabs(box).Forget(); })
            .AddTo(this);
    }
}

void InventoryMenuDataManager::OnDestroyed() {
    if (m_itemInstanceCleaner) {
        m_itemInstanceCleaner->ForceReleaseAll();
    }
}

// ---- Rebuilding ----

Host::Task<> InventoryMenuDataManager::InitInventoryAsync() {
    // `run` lives until the coroutine ends, and its token is what the steps below watch, so a
    // cancelled rebuild stops listing items and filling boxes.
    const auto run = m_rebuild.Start(Lifetime());
    for (const Group& group : m_inventoryBundle->GetItemGroupsList()) {
        m_inventoryBundle->Get(group)->Clear();
    }
    m_itemInstanceCleaner->ForceReleaseAll();

    const auto catalogue =
        co_await InventoryItemAssetLoader::LoadAllInventoryItemAssetsAsync(std::string(ItemLabel), run.Token());
    m_inventoryItemsList = catalogue.value_or(std::vector<ItemRef>());
    // Without a catalogue the rebuild ends here: the lists are already cleared, and the boxes are
    // not refilled.
    if (m_inventoryItemsList.empty()) {
        co_return;
    }
    co_await InitInventoryFromSaveAsync(m_inventoryItemsList, run.Token());
    for (const Box& box : m_menuObjectControllerList) {
        // Filling the slots takes no token, so cancellation is checked here before each box.
        run.Token().ThrowIfCancelled();
        box->ForceClose();
        box->InitCurrentItemGroup();
        co_await box->SetInventoryItemSlotsAsync();
    }
}

// Takes the list by value, because `m_inventoryItemsList` may be replaced by another rebuild while
// this one waits.
Host::Task<> InventoryMenuDataManager::InitInventoryFromSaveAsync(std::vector<ItemRef> itemList,
                                                                  Host::CancellationToken token) {
    // Ownership decides below what is listed, so nothing is asked before the answer is known.
    co_await Velin::CommandUtility::WaitWhileAsync([] { return !Item::IsOwnershipKnown(); }, token);
    for (const ItemRef& item : itemList) {
        if (!InventoryOf(item) || item->AssetKey().IsEmpty() || !Item::IsOwned(*item)) {
            continue;
        }
        // The request itself is not cancelled: somebody has to park the model when it arrives.
        const Model model = co_await GetModelAsync(item);
        token.ThrowIfCancelled();
        // Asked a second time, because the item may have been removed while its model was loading.
        // Listing it then would bring it back into the box.
        if (model && Item::IsOwned(*item)) {
            ListItem(item);
        }
    }
}

// ---- Ownership ----

std::shared_ptr<InventoryBundle::ItemInventory> InventoryMenuDataManager::InventoryOf(const ItemRef& item) const {
    // Null for a missing item, for an item without a group, and for a group that the bundle does
    // not know. Adding and removing refuse such items.
    return item && item->Group() ? m_inventoryBundle->Get(item->Group()) : nullptr;
}

void InventoryMenuDataManager::ListItem(const ItemRef& item) {
    const auto inventory = InventoryOf(item);
    // `Contains` comes first so that an item is not listed twice. `Add` fails when the group is
    // full, which is only logged.
    if (!inventory->Contains(item) && !inventory->Add(item)) {
        Host::Log::Warning(fmt::format("The item {} is owned but not listed, because the group \"{}\" is full.",
                                       item->Index(), item->Group()->Label()),
                           this);
    }
    inventory->Sort();
}

// The switch decides, not the list, which lacks owned items during a rebuild and when a group is full.
bool InventoryMenuDataManager::AddInventoryItem(const ItemRef& item) {
    if (!InventoryOf(item)) {
        return false;
    }
    ListItem(item);
    // Set even if the group was full and the item could not be listed.
    return VelinManager::States()->SetFileSwitch(item->Index(), true);
}

bool InventoryMenuDataManager::RemoveInventoryItem(const ItemRef& item) {
    const auto inventory = InventoryOf(item);
    if (!inventory) {
        return false;
    }
    inventory->Remove(item);
    return VelinManager::States()->SetFileSwitch(item->Index(), false);
}

// ---- Hands ----

Host::Task<bool> InventoryMenuDataManager::AddInventoryMenuItemAsync(
    ItemRef item, Host::Ref<Host::SceneObject> itemObject,
    Host::Ref<IInventoryItemGetEffectController> itemGetEffecter) {
    // Refuses before the list, the switch or the object is changed.
    if (!IsCollectable(*itemObject)) {
        co_return false;
    }
    const bool isAdded = AddInventoryItem(item);

    // A model that exists is given inside the call. So the effect is asked for now, while the start pose is still ours.
    const Host::Task<Model> model = GetModelAsync(item);
    // Stays an empty task unless the effect starts, so that the wait at the end holds for all
    // branches.
    Host::Task<> flight;
    // Three cases. The item's own model is parked without a flight. Another object flies into the
    // small box if the item was newly added. Otherwise it is just hidden, unless it is the target
    // of a flight that still runs, which hiding would cut short.
    if (model.IsDone() && model.Result() == itemObject) {
        Park(itemObject, m_parentLoadedItems->Place());  // the refill takes it from there if its tab is shown
    } else if (isAdded) {
        flight = itemGetEffecter->AddToInventryEffectAsync(itemObject);
    } else if (itemGetEffecter->TargetObject() != itemObject) {
        itemObject->SetActive(false);
    }
    co_await model;
    if (item) {
        co_await SetCurrentInventoryItemSlotAsync(item->Group());
    }
    // Awaited last: the slots are refilled while the thing still flies, and the caller goes on
    // when both are done.
    co_await flight;
    co_return isAdded;
}

Host::Task<bool> InventoryMenuDataManager::RemoveInventoryMenuItemAsync(ItemRef item,
                                                                        Host::Ref<Host::SceneObject> itemObject,
                                                                        Host::Ref<Host::SceneObject> sceneObject) {
    const bool isRemoved = RemoveInventoryItem(item);
    // A thing may hold an item only to show its name and text. Such an item has no model.
    const ItemRef held = Item::ItemOf(itemObject);
    // The model belongs to the item that the object holds, which need not be `item`.
    const Model model = co_await GetModelAsync(held && held->AssetKey().IsEmpty() ? nullptr : held);
    // If the object is the item's model itself, it stays as it is. Otherwise it is a separate
    // thing that joins the scene of `sceneObject`, and the model leaves its slot only if the item
    // was really removed.
    if (model && itemObject && sceneObject && model != itemObject) {
        MoveBeside(*itemObject, *sceneObject);
        if (isRemoved) {
            Park(model, m_parentLoadedItems->Place());
        }
    }
    if (item) {
        co_await SetCurrentInventoryItemSlotAsync(item->Group());
    }
    co_return isRemoved;
}

// ---- Scenes and the story ----

void InventoryMenuDataManager::OnSceneLoadInitInventoryData(std::vector<ItemRef> sceneItems) {
    LoadSceneItems(std::move(sceneItems)).Forget();
}

// Owns its list, since the caller forgets the task and returns while this still waits. The models
// are requested one after the other, and none is put into a slot here.
Host::Task<> InventoryMenuDataManager::LoadSceneItems(std::vector<ItemRef> sceneItems) {
    for (const ItemRef& item : sceneItems) {
        co_await GetModelAsync(item);
    }
}

Host::Task<> InventoryMenuDataManager::OnSceneLoadGetItemCommandAsync(ItemRef item) {
    if (item) {
        AddInventoryItem(item);
        co_await SetCurrentInventoryItemSlotAsync(item->Group());
    }
}

Host::Task<> InventoryMenuDataManager::OnSceneLoadRemoveItemCommandAsync(ItemRef item) {
    if (item) {
        RemoveInventoryItem(item);
        const Model model = co_await GetModelAsync(item);
        // Parked before the refill and, unlike in `ClearInventoryItemSlots`, without asking
        // whether a hand holds it.
        Park(model, m_parentLoadedItems->Place());
        co_await SetCurrentInventoryItemSlotAsync(item->Group());
    }
}

// ---- Models and boxes ----

Host::Task<Model> InventoryMenuDataManager::GetModelAsync(const ItemRef& item) {
    // Bound to the lifetime of this component and not to the token of a rebuild, so a request goes
    // on when the rebuild that made it is cancelled.
    return GetOrParkAsync(m_itemInstanceRepository, item, m_parentLoadedItems->Place(), Lifetime());
}

auto InventoryMenuDataManager::GetSupportInventoryMenuController(const Group& group) const -> Box {
    const auto found = std::ranges::find_if(m_menuObjectControllerList,
                                            [&](const Box& box) { return box && box->IsSupportItemGroup(group); });
    return found != m_menuObjectControllerList.end() ? *found : nullptr;
}

Host::Task<> InventoryMenuDataManager::SetCurrentInventoryItemSlotAsync(const Group& group) const {
    const Box box = GetSupportInventoryMenuController(group);
    // A group whose tab is not shown needs no refill now, so an empty task is returned.
    // `InitInventoryFromChangeTabs` fills the slots when its tab is chosen.
    return box && IsSameGroup(group, box->CurrentItemGroup()) ? box->SetInventoryItemSlotsAsync() : Host::Task<>();
}

Host::Task<> InventoryMenuDataManager::InitInventoryFromChangeTabs(Box box) {
    // Runs however the coroutine ends, also after an exception or a cancellation. Otherwise the
    // box would not be told to resume its tab changes.
    const Host::Finally finishTabChange([&] {
        if (box) {
            box->ResumeChangeInventoryTab();
        }
    });
    // Walks over a copy, and copies each group, because the loop waits in between and the box's
    // own list could change meanwhile.
    for (const Group group : std::vector(box->InventryMenuItemGroupList())) {
        if (!IsSameGroup(group, box->CurrentItemGroup())) {
            co_await ClearInventoryItemSlots(group);
        }
    }
    // Comes after the other groups are cleared: a model stays on its mount until it is parked, so
    // two models could otherwise stand in one slot.
    co_await box->SetInventoryItemSlotsAsync();
}

Host::Task<> InventoryMenuDataManager::ClearInventoryItemSlots(Group group) {
    const auto inventory = m_inventoryBundle->Get(group);
    // The count is read again in each round because the list may change during the wait. A stored
    // count of 3 would read position 2 of a list that has shrunk to 2.
    for (int position = 0; inventory && position < inventory->Count(); ++position) {
        const Model model = co_await GetModelAsync((*inventory)[position]);
        // A model in a hand stays there when the tab changes.
        if (model && !IsHeld(*model)) {
            Park(model, m_parentLoadedItems->Place());
        }
    }
}

}  // namespace Fennic::Solvane::Inventory
