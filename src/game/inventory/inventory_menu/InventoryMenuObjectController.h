// An inventory box: it shows the items of one of its groups on a row of slots, and follows the place at which it was
// opened. The inventory menu has one, and the probe log another:
//
//     m_box->ForceClose();                            // once, before the first opening
//     m_box->Open(false, nullptr, m_place);
//
// A box must be listed by the `InventoryMenuDataManager`, which tells it when to refill and finishes its tab changes.
#pragma once

#include "game/inventory/items/AssetItem.h"
#include "host/animation/clips/Curve.h"
#include "host/streams/Stream.h"

#include <vector>

namespace Fennic::Solvane::InventoryBundle {
class IInventoryBundle;
}

namespace Fennic::Solvane::ItemInfo {
class IItemInfo;
class IItemInfoGenerator;
}  // namespace Fennic::Solvane::ItemInfo

namespace Fennic::Solvane::ItemResourceLoader {
class IItemInstanceRepository;
}

namespace Fennic::Solvane::Inventory {

class InventoryItemSlotsHolder;
class InventoryMenuUIAnimController;

class InventoryMenuObjectController final : public Host::Component {
    HOST_TYPE(InventoryMenuObjectController, Host::Component, HOST_FIELD(m_itemGroupList),
              HOST_FIELD(m_menuUIAnimController), HOST_FIELD(m_itemSlotsHolder), HOST_FIELD(m_easeTime),
              HOST_FIELD(m_HarmonicCurve), HOST_INJECT(m_inventoryBundle), HOST_INJECT(m_itemInstanceRepository),
              HOST_INJECT(m_itemInfoGenerator), HOST_OPERATION(Close), HOST_OPERATION(ForceClose))

    using Group = Host::Ref<Item::IItemGroup>;
    using TransformRef = Host::Ref<Host::Transform>;

public:
    // ---- Opening and closing ----

    /// Opens a closed box at `to`, whose pose and size it has from then on; without `to` it stays where it is. With
    /// `isEase` it slides there from `orig`. A box without groups logs an error and stays closed.
    void Open(bool isEase, TransformRef orig, TransformRef to);
    void Close();
    void ForceClose();

    /// True from the beginning of the opening to the end of the closing.
    bool IsOpen() const { return m_isOpen; }

    /// Publishes each change of `IsOpen`.
    Host::Observable<bool> OnChangeOpenCloseInventory() const { return m_subjectOnChangeOpenCloseInventory; }

    /// Whether a close has ended since `SetInitializedMenuControllerEvent` was called.
    bool InitializedMenu() const { return m_initializedMenu; }
    void SetInitializedMenuControllerEvent();

    // ---- Tabs ----

    const std::vector<Host::Ref<Item::AssetItemGroup>>& InventryMenuItemGroupList() const { return m_itemGroupList; }
    bool IsSupportItemGroup(const Group& group) const;

    /// The group that the slots show. Empty before the first `InitCurrentItemGroup`.
    const Group& CurrentItemGroup() const { return m_currentItemGroup; }

    /// Publishes the new group in the middle of each tab change.
    Host::Observable<Group> OnChangeCurrentGroupAsObservable() const { return m_subjectOnChangeCurrentGroup; }

    /// Makes the first group current unless one is, and shows the current group's tab.
    void InitCurrentItemGroup();

    /// Both change the current group, but not the contents of the slots. `ChangeCurrentGroup` ignores a group that the
    /// box does not have.
    void ChangeCurrentGroup(const Group& selectedGroup);
    void ChangeNextCurrentGroup();

    /// Finishes a tab change that is waiting for the slots to be refilled.
    void ResumeChangeInventoryTab();

    // ---- Slots ----

    /// The items of the current group, in the order of the slots.
    std::vector<Host::Ref<Item::IItem>> SortedItems() const;

    /// Loads the missing models, and then fills all slots together, from the group that is current by then. Items
    /// beyond the last slot are not shown.
    Host::Task<> SetInventoryItemSlotsAsync();

    /// Puts a model into a slot, in the look of the box; one that a hand holds stays in the hand. The slot is emptied
    /// when there is no model, no state component on it, or no info.
    void SetItemOnSlot(int index, const Host::Ref<Host::SceneObject>& itemObject, const ItemInfo::IItemInfo* itemInfo);

    /// Null when the generator knows no texts for the item.
    std::shared_ptr<ItemInfo::IItemInfo> GetItemInfo(const Host::Ref<Item::IItem>& item) const;

protected:
    void OnCreated() override;
    void OnFrame() override { FollowTarget(); }
    void OnDestroyed() override;

private:
    void FollowTarget();
    void SetIsOpen(bool isOpen);

    /// If the current tab is empty, makes the first one current that is not.
    void LeaveEmptyTab();

    std::vector<Host::Ref<Item::AssetItemGroup>> m_itemGroupList;  // the tabs; the first is shown first
    Host::Ref<InventoryMenuUIAnimController> m_menuUIAnimController;
    Host::Ref<InventoryItemSlotsHolder> m_itemSlotsHolder;
    float m_easeTime = 0.2f;                                        // seconds of the slide
    Host::Curve m_HarmonicCurve = Host::Curve::Smooth(0, 0, 1, 1);  // from the share of the time to that of the way

    Host::Ref<InventoryBundle::IInventoryBundle> m_inventoryBundle;
    Host::Ref<ItemResourceLoader::IItemInstanceRepository> m_itemInstanceRepository;
    Host::Ref<ItemInfo::IItemInfoGenerator> m_itemInfoGenerator;

    Group m_currentItemGroup;
    bool m_initializedMenu = false;
    bool m_isOpen = false;
    bool m_isEase = false;
    TransformRef m_orig;
    TransformRef m_to;
    float m_currentEaseTime = 0;
    Host::Subject<Group> m_subjectOnChangeCurrentGroup;
    Host::Subject<bool> m_subjectOnChangeOpenCloseInventory;
};

}  // namespace Fennic::Solvane::Inventory
