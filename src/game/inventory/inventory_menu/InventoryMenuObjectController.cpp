/*
 * Joins an inventory box's groups, slots and place in space with the animation that opens it and
 * changes its tabs. Opening picks a tab that has items, starts the animation and moves the box to
 * its target, which it then follows each frame. When the animation has hidden the old tab, the
 * current group moves on and is published; a listener refills the slots and then calls
 * `ResumeChangeInventoryTab`, without which the new tab is not brought in. A refill reads
 * whichever group is current, so the group has to change first.
 */
#include "game/inventory/inventory_menu/InventoryMenuObjectController.h"

#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "game/inventory/inventory_menu/InventoryItemSlot.h"
#include "game/inventory/inventory_menu/InventoryMenuUIAnimController.h"
#include "game/inventory/inventory_menu/ModelParking.h"
#include "game/inventory/item_info/IItemInfo.h"
#include "game/inventory/items/IInventoryBundle.h"
#include "game/inventory/items/InventoryItemStateComponent.h"
#include "game/inventory/items/ItemComparers.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/interaction/Interactable.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::Inventory {
namespace {

// The predicate keeps a reference to `group`, so it must not outlive the argument.
auto Matching(const Host::Ref<Item::IItemGroup>& group) {
    return [&group](const Host::Ref<Item::IItemGroup>& each) { return Item::ItemGroupEqualityComparer()(each, group); };
}

}  // namespace

void InventoryMenuObjectController::OnCreated() {
    m_menuUIAnimController->OnChangeInventoryInfoAsObservable()
        .Subscribe([this] {
            // The group changes before it is published, so a listener that refills the slots
            // already gets the items of the new one.
            ChangeNextCurrentGroup();
            m_subjectOnChangeCurrentGroup.Publish(m_currentItemGroup);
        })
        .AddTo(this);
}

void InventoryMenuObjectController::OnDestroyed() {
    m_subjectOnChangeCurrentGroup.Complete();
    m_subjectOnChangeOpenCloseInventory.Complete();
}

// ---- Opening and closing ----

void InventoryMenuObjectController::Open(bool isEase, TransformRef orig, TransformRef to) {
    if (m_itemGroupList.empty()) {
        return Host::Log::Error("The inventory box lists no item groups, so it stays closed.", this);
    }
    if (!m_isOpen) {
        LeaveEmptyTab();
    }
    // The animation refuses unless it is fully closed. Returning here leaves a running slide alone
    // and keeps it to one close subscription for each accepted opening.
    if (!m_menuUIAnimController->Open()) {
        return;
    }
    m_isEase = isEase;
    m_orig = std::move(orig);
    m_to = std::move(to);
    m_currentEaseTime = 0;
    // Places the box now instead of at the next frame.
    FollowTarget();
    m_menuUIAnimController->OnEndInventoryCloseAnimation().Take(1).Subscribe([this] { SetIsOpen(false); }).AddTo(this);
    SetIsOpen(true);
}

void InventoryMenuObjectController::SetIsOpen(bool isOpen) {
    // Set before publishing, so that a listener that asks `IsOpen` gets the value it was sent.
    m_isOpen = isOpen;
    m_subjectOnChangeOpenCloseInventory.Publish(isOpen);
}

// Only starts the closing: `m_isOpen` stays true until the end of the animation reaches the
// subscription made in `Open`.
void InventoryMenuObjectController::Close() {
    m_menuUIAnimController->Close();
}

void InventoryMenuObjectController::ForceClose() {
    m_menuUIAnimController->ForceClose();
}

// Call this before the closing that is to count, since an end that was already published is not
// heard. The flag is not set back afterwards.
void InventoryMenuObjectController::SetInitializedMenuControllerEvent() {
    m_menuUIAnimController->OnEndInventoryCloseAnimation()
        .Take(1)
        .Subscribe([this] { m_initializedMenu = true; })
        .AddTo(this);
}

void InventoryMenuObjectController::FollowTarget() {
    if (!m_to) {
        return;
    }
    Place()->SetLocalScale(m_to->WorldScale());
    // Also guards the division below: an `m_easeTime` of zero or less jumps straight to the
    // target. With 0.2 seconds and frames of 0.08, the shares are 0, 0.4 and 0.8; at 0.24 the
    // slide is over and the box takes the target's exact pose.
    if (!m_isEase || m_easeTime <= 0 || m_currentEaseTime > m_easeTime) {
        Place()->SetPose(m_to->GetPose());
    } else if (m_orig) {
        const float weight = m_HarmonicCurve.Evaluate(m_currentEaseTime / m_easeTime);
        m_currentEaseTime += Host::Clock::FrameTime();
        Place()->SetPose({Host::Lerp(m_orig->Position(), m_to->Position(), weight),
                          Host::Slerp(m_orig->Rotation(), m_to->Rotation(), weight)});
    }
}

// ---- Tabs ----

bool InventoryMenuObjectController::IsSupportItemGroup(const Group& group) const {
    return std::ranges::any_of(m_itemGroupList, Matching(group));
}

void InventoryMenuObjectController::InitCurrentItemGroup() {
    if (m_itemGroupList.empty()) {
        return;
    }
    if (!m_currentItemGroup) {
        m_currentItemGroup = m_itemGroupList.front();
    }
    // The animation is told only whether this is the first tab, so every later group is shown as
    // the key tab.
    m_menuUIAnimController->SetInitChangeTab(Matching(m_currentItemGroup)(m_itemGroupList.front()));
}

void InventoryMenuObjectController::ChangeCurrentGroup(const Group& selectedGroup) {
    if (const auto found = std::ranges::find_if(m_itemGroupList, Matching(selectedGroup));
        found != m_itemGroupList.end()) {
        // Stores the list's own entry instead of the argument, so that the lookup with `==` in
        // `ChangeNextCurrentGroup` finds it.
        m_currentItemGroup = *found;
    }
}

void InventoryMenuObjectController::ChangeNextCurrentGroup() {
    const auto current =
        std::ranges::find_if(m_itemGroupList, [this](const Group& each) { return each == m_currentItemGroup; });
    if (current != m_itemGroupList.end()) {
        // Wraps around: of two groups, the second is followed by the first.
        m_currentItemGroup = current + 1 != m_itemGroupList.end() ? current[1] : m_itemGroupList.front();
        InitCurrentItemGroup();
    }
}

void InventoryMenuObjectController::LeaveEmptyTab() {
    const auto isFilled = [this](const Group& group) {
        const auto inventory = m_inventoryBundle->Get(group);
        return inventory && inventory->Count() > 0;
    };
    const auto filled = std::ranges::find_if(m_itemGroupList, isFilled);
    // A group without an inventory counts as empty. When no group has items, the tab stays as it
    // is.
    if (!isFilled(m_currentItemGroup) && filled != m_itemGroupList.end()) {
        m_currentItemGroup = *filled;
        InitCurrentItemGroup();
        // Not awaited, so the box can begin to open while models are still loading.
        SetInventoryItemSlotsAsync().Forget();
    }
}

void InventoryMenuObjectController::ResumeChangeInventoryTab() {
    m_menuUIAnimController->ShowTabAnimation();
}

// ---- Slots ----

std::vector<Host::Ref<Item::IItem>> InventoryMenuObjectController::SortedItems() const {
    std::vector<Host::Ref<Item::IItem>> items;
    if (const auto inventory = m_inventoryBundle->Get(m_currentItemGroup)) {
        inventory->Sort();
        for (int position = 0; position < inventory->Count(); ++position) {
            items.push_back((*inventory)[position]);
        }
    }
    return items;
}

Host::Task<> InventoryMenuObjectController::SetInventoryItemSlotsAsync() {
    std::vector<Host::Ref<Item::IItem>> items;
    std::vector<Model> models;
    // Ends only when a fresh list equals the one whose models were loaded: if c joins a and b
    // while b loads, the round is repeated for all three. Nothing suspends between the last
    // comparison and the filling, so items and models still match by index. An empty list skips
    // the loop, and all slots are emptied.
    while (items != SortedItems()) {  // the list or the tab may change while a model loads
        items = SortedItems();
        models.clear();
        for (const auto& item : items) {
            models.push_back(co_await GetOrParkAsync(m_itemInstanceRepository, item, Place(), Lifetime()));
        }
    }
    const int slotCount = m_itemSlotsHolder->ItemSlotCount();
    // With 6 slots, 2 items fill slots 0 and 1 and empty slots 2 to 5; with 8 items, slots 0 to 5
    // are filled and the last two models are parked.
    for (int index = 0; index < std::max<int>(slotCount, std::ssize(items)); ++index) {
        if (index >= std::ssize(items)) {
            m_itemSlotsHolder->ResetItemContent(index);
        } else if (index < slotCount) {
            SetItemOnSlot(index, models[index], GetItemInfo(items[index]).get());
        } else {
            Park(models[index], Place());  // a new item may have pushed it out of the last slot
        }
    }
}

void InventoryMenuObjectController::SetItemOnSlot(int index, const Host::Ref<Host::SceneObject>& itemObject,
                                                  const ItemInfo::IItemInfo* itemInfo) {
    const auto state = itemObject ? itemObject->Get<Velin::InventoryItemStateComponent>() : nullptr;
    if (!state || !itemInfo) {
        return m_itemSlotsHolder->ResetItemContent(index);
    }
    // The slot still gets the info, but no model, so the item is not pulled out of the hand.
    if (IsHeld(*itemObject)) {
        return m_itemSlotsHolder->SetItemContent(nullptr, itemInfo, index);
    }
    if (!state->IsInitAddonRenderer()) {
        state->SetAddonRenderer(itemObject->GetBelow<Velin::BaseEntityAddonRenderer>(Host::Inactive::Include));
    }
    state->SetInventoryScale();
    m_itemSlotsHolder->SetItemContent(itemObject->Place(), itemInfo, index);
    state->SetInventoryItemOffset();
}

std::shared_ptr<ItemInfo::IItemInfo> InventoryMenuObjectController::GetItemInfo(
    const Host::Ref<Item::IItem>& item) const {
    // A missing key becomes null, which makes `SetItemOnSlot` empty the slot. Other exceptions go
    // on to the caller.
    try {
        return m_itemInfoGenerator->Generate(item);
    } catch (const Host::MissingKeyException&) {
        return nullptr;
    }
}

}  // namespace Fennic::Solvane::Inventory
