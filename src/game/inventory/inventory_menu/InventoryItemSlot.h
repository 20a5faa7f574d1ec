// The slots of an inventory box. A slot carries one item's model and texts, and lights up under a hand. Content wires
// the hover events of its collider to `SelectItem` and `UnSelectItem`; "Inventory/Slot" is the template.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <vector>

namespace Host {
class Collider;
struct ITextTarget;
class TextBinder;
struct TextRef;
}  // namespace Host

namespace Fennic::Solvane::ItemInfo {
class IItemInfo;
}

namespace Fennic::Solvane::Inventory {

class InventoryItemSlotAnimController;

class InventoryItemSlot final : public Host::Component {
    HOST_TYPE(InventoryItemSlot, Host::Component, HOST_FIELD(m_itemSlot), HOST_FIELD(m_itemNameText),
              HOST_FIELD(m_localizeStringEvent), HOST_FIELD(m_itemBodyText), HOST_FIELD(m_localizeStringBodyTextEvent),
              HOST_FIELD(m_itemSlotAnimController), HOST_FIELD(m_slotCollider), HOST_OPERATION(SelectItem),
              HOST_OPERATION(UnSelectItem))

public:
    /// Mounts and activates the model, and shows the texts. Without a model, such as while the player holds it, the
    /// slot still counts as filled.
    void SetItemSlot(const Host::Ref<Host::Transform>& itemTransform, const Host::TextRef& itemNameText,
                     const Host::TextRef& itemBodyText);

    /// Empties the slot. The model stays below the mount until it is parked; see ModelParking.h.
    void ResetItemSlot();

    /// Tells the slot whether the box shows its contents. Only then can a filled slot be seen into and touched.
    void SetActiveSlot(bool isActive);

    /// Tells the slot whether an animation of the whole box is running. A hand that rests where the slot stands at its
    /// end does not choose it; a mouse that points there does.
    void SetRootControll(bool isActive);

    /// Call these when a hand has entered the slot's collider, and when it has left.
    void SelectItem();
    void UnSelectItem();

private:
    void SetIsEmpty(bool isEmpty);

    Host::Ref<Host::Transform> m_itemSlot;  // the mount of the model
    Host::Ref<Host::ITextTarget> m_itemNameText;
    Host::Ref<Host::TextBinder> m_localizeStringEvent;
    Host::Ref<Host::ITextTarget> m_itemBodyText;  // empty in a slot that shows no description
    Host::Ref<Host::TextBinder> m_localizeStringBodyTextEvent;
    Host::Ref<InventoryItemSlotAnimController> m_itemSlotAnimController;
    Host::Ref<Host::Collider> m_slotCollider;  // belongs to the interactable that hands touch

    bool isEmptySlot = true;
    bool m_isShown = false;
};

/// The slots of one box, in the order in which they are filled. Indices run from 0 to `ItemSlotCount()` - 1.
class InventoryItemSlotsHolder final : public Host::Component {
    HOST_TYPE(InventoryItemSlotsHolder, Host::Component, HOST_FIELD(m_itemSlotList))

public:
    int ItemSlotCount() const { return static_cast<int>(m_itemSlotList.size()); }

    /// Fills a slot. Without an info it is emptied instead, and the model is not moved.
    void SetItemContent(const Host::Ref<Host::Transform>& itemObject, const ItemInfo::IItemInfo* itemNameInfo,
                        int slotIndex);
    void ResetItemContent(int slotIndex) { m_itemSlotList.at(slotIndex)->ResetItemSlot(); }

    // Both apply to every slot.
    void SetRootControll(bool isRootControll);
    void SetActiveSlotItem(bool isActive);

private:
    std::vector<Host::Ref<InventoryItemSlot>> m_itemSlotList;
};

}  // namespace Fennic::Solvane::Inventory
