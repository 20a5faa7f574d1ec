/*
 * Fills, empties and shows the slots of an inventory box. Filling and emptying both end in
 * `SetIsEmpty`, which runs `SetActiveSlot` again with the remembered shown state. So the animator,
 * the collider and the mount follow from two flags: whether the slot is empty, and whether the box
 * shows its contents. The holder passes calls on to one slot by its index, or to all slots.
 */
#include "game/inventory/inventory_menu/InventoryItemSlot.h"

#include "game/interaction/controls/HoverOnlyInteractable.h"
#include "game/inventory/inventory_menu/InventoryItemSlotAnimController.h"
#include "game/inventory/item_info/IItemInfo.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"
#include "host/services/ITextTarget.h"
#include "host/services/TextBinder.h"

namespace Fennic::Solvane::Inventory {

void InventoryItemSlot::SetItemSlot(const Host::Ref<Host::Transform>& itemTransform, const Host::TextRef& itemNameText,
                                    const Host::TextRef& itemBodyText) {
    if (itemTransform) {
        itemTransform->SetParent(m_itemSlot, false);
        itemTransform->SetLocalPosition({0, 0, 0});
        itemTransform->Self()->SetActive(true);
    }
    SetIsEmpty(false);
    m_localizeStringEvent->SetReference(itemNameText);
    if (m_itemBodyText) {
        m_localizeStringBodyTextEvent->SetReference(itemBodyText);
    }
}

// The binders forget their texts too, or a change of language would bring those back.
void InventoryItemSlot::ResetItemSlot() {
    SetIsEmpty(true);
    m_localizeStringEvent->Clear();
    m_itemNameText->SetText({});
    if (m_itemBodyText) {
        m_localizeStringBodyTextEvent->Clear();
        m_itemBodyText->SetText({});
    }
}

void InventoryItemSlot::SetIsEmpty(bool isEmpty) {
    isEmptySlot = isEmpty;
    // Applies the change at once with the last shown state. A slot that is filled while the box
    // hides its contents stays dark until `SetActiveSlot(true)`.
    SetActiveSlot(m_isShown);
}

void InventoryItemSlot::SetActiveSlot(bool isActive) {
    m_isShown = isActive;
    m_itemSlotAnimController->SetEmptySlot(isEmptySlot);
    // The test asks for the flag and not for a model, so a filled slot whose model is in a hand
    // can still be touched.
    m_slotCollider->SetEnabled(isActive && !isEmptySlot);
    m_itemSlot->Self()->SetActive(isActive && !isEmptySlot);
}

void InventoryItemSlot::SetRootControll(bool isActive) {
    m_itemSlotAnimController->SetRootControll(isActive);
    if (!isActive) {
        Interaction::HoverOnlyInteractable::IgnorePresentHands(Host::Interactable::Of(*m_slotCollider));
    }
}

void InventoryItemSlot::SelectItem() {
    m_itemSlotAnimController->SelectItem();
}

void InventoryItemSlot::UnSelectItem() {
    m_itemSlotAnimController->UnSelectItem();
}

// ---- All slots of a box ----

void InventoryItemSlotsHolder::SetItemContent(const Host::Ref<Host::Transform>& itemObject,
                                              const ItemInfo::IItemInfo* itemNameInfo, int slotIndex) {
    if (itemNameInfo) {
        // `at` throws for an index outside the list: with 6 slots, both 6 and -1 fail instead of
        // touching foreign memory.
        m_itemSlotList.at(slotIndex)->SetItemSlot(itemObject, itemNameInfo->Title(), itemNameInfo->Description());
    } else {
        ResetItemContent(slotIndex);
    }
}

void InventoryItemSlotsHolder::SetRootControll(bool isRootControll) {
    for (const auto& slot : m_itemSlotList) {
        slot->SetRootControll(isRootControll);
    }
}

void InventoryItemSlotsHolder::SetActiveSlotItem(bool isActive) {
    for (const auto& slot : m_itemSlotList) {
        slot->SetActiveSlot(isActive);
    }
}

}  // namespace Fennic::Solvane::Inventory
