/*
 * Turns touches of slots into parameters of their animators. A touch goes from the slot to the
 * shared receiver, which keeps the touched slots in order and calls back each listed slot to start
 * or end its highlight. The slot then writes a bool and, where needed, fires its trigger.
 */
#include "game/inventory/inventory_menu/InventoryItemSlotAnimController.h"

#include "game/menus/MenuFeedback.h"

namespace Fennic::Solvane::Inventory {

void InventoryItemSlotAnimController::SetEmptySlot(bool isEmpty) {
    m_itemSlotAnimator->Set(m_animatorStateNameIsEmptySlot, isEmpty);
    // Fired after the bool is written, so that the trigger announces a value that is already in
    // place.
    m_itemSlotAnimator->Fire(m_animatorStateNameIsEmptySlotTrigger);
}

void InventoryItemSlotAnimController::SetRootControll(bool isRootControll) {
    m_itemSlotAnimator->Set(m_animatorStateNameIsRootControll, isRootControll);
    // The end of the box's animation is told by the bool alone.
    if (isRootControll) {
        m_itemSlotAnimator->Fire(m_animatorStateNameIsRootControllTrigger);
    }
}

void InventoryItemSlotAnimController::SelectItem() {
    m_selectReceiver->AddSelectItemSlotAnimator(this);
}

void InventoryItemSlotAnimController::UnSelectItem() {
    m_selectReceiver->RemoveSelectItemSlotAnimator(this);
}

void InventoryItemSlotAnimController::ChangeSelectAnimation(bool isSelect) {
    m_itemSlotAnimator->Set(m_animatorStateNameSelectItemSlot, isSelect);
    m_itemSlotAnimator->Fire(m_animatorStateNameSelectItemSlotTrigger);
}

// The bool is written in any case: it may take back a change that the chart has not seen yet.
void InventoryItemSlotAnimController::ChangeSelectAnimationUnlessIn(const std::string& state, bool isSelect) {
    if (m_itemSlotAnimator->Current().Is(state)) {
        m_itemSlotAnimator->Set(m_animatorStateNameSelectItemSlot, isSelect);
    } else {
        ChangeSelectAnimation(isSelect);
    }
}

// ---- The receiver ----

void InventoryItemSlotSelectReceiver::AddSelectItemSlotAnimator(const Slot& slot) {
    // A second touch does not change the order: after A, B and A again the list is still A, B, and
    // B stays highlighted.
    if (std::ranges::find(m_selectItemSlotAnimatorList, slot) == m_selectItemSlotAnimatorList.end()) {
        m_selectItemSlotAnimatorList.push_back(slot);
        ChangeSelectSlotAnimation();
        PlayMenuCue(m_itemSlotSelectSeName);
    }
}

void InventoryItemSlotSelectReceiver::RemoveSelectItemSlotAnimator(const Slot& slot) {
    std::erase(m_selectItemSlotAnimatorList, slot);
    ChangeSelectSlotAnimation();
    // The slot has left the list, so the loop no longer reaches it and its highlight must end
    // here. With A, B touched, removing B first lights A and then darkens B.
    slot->EndSelectAnimation();
}

void InventoryItemSlotSelectReceiver::ResetSelectSlotList() {
    // The exchange empties the list before the first highlight ends, so `IsSelectItemSlot` is
    // false already during the loop.
    for (const Slot& slot : std::exchange(m_selectItemSlotAnimatorList, {})) {
        slot->EndSelectAnimation();
    }
}

void InventoryItemSlotSelectReceiver::ChangeSelectSlotAnimation() const {
    for (const Slot& slot : m_selectItemSlotAnimatorList) {
        slot == m_selectItemSlotAnimatorList.back() ? slot->StartSelectAnimation() : slot->EndSelectAnimation();
    }
}

}  // namespace Fennic::Solvane::Inventory
