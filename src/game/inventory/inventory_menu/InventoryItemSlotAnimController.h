// Animates the slots of an inventory box. Each slot drives its own animator. If several slots are touched, the receiver
// that they share highlights only the newest.
#pragma once

#include "host/animation/states/StateAnimator.h"

#include <string>
#include <vector>

namespace Fennic::Solvane::Inventory {

class InventoryItemSlotSelectReceiver;

class InventoryItemSlotAnimController final : public Host::Component {
    HOST_TYPE(InventoryItemSlotAnimController, Host::Component, HOST_FIELD(m_itemSlotAnimator),
              HOST_FIELD(m_selectReceiver), HOST_FIELD(m_animatorStateNameSelectItemSlot),
              HOST_FIELD(m_animatorStateNameSelectItemSlotTrigger), HOST_FIELD(m_animatorStateNameIsEmptySlot),
              HOST_FIELD(m_animatorStateNameIsEmptySlotTrigger), HOST_FIELD(m_animatorStateNameIsRootControll),
              HOST_FIELD(m_animatorStateNameIsRootControllTrigger), HOST_FIELD(m_inventoryBoxSelectStateName),
              HOST_FIELD(m_inventoryBoxUnSelectStateName))

public:
    void SetEmptySlot(bool isEmpty);

    /// Tells the slot whether an animation of the whole box is running. The slot does not animate itself meanwhile.
    void SetRootControll(bool isRootControll);

    /// Tell the receiver that a hand has touched the slot, and that it has left.
    void SelectItem();
    void UnSelectItem();

    /// Begin and end the highlight. An animation that is already playing does not start again.
    void StartSelectAnimation() { ChangeSelectAnimationUnlessIn(m_inventoryBoxSelectStateName, true); }
    void EndSelectAnimation() { ChangeSelectAnimationUnlessIn(m_inventoryBoxUnSelectStateName, false); }
    void ChangeSelectAnimation(bool isSelect);

private:
    void ChangeSelectAnimationUnlessIn(const std::string& state, bool isSelect);

    Host::Ref<Host::StateAnimator> m_itemSlotAnimator;
    Host::Ref<InventoryItemSlotSelectReceiver> m_selectReceiver;

    // The chart's parameters: three bools, each with the trigger that announces its change.
    std::string m_animatorStateNameSelectItemSlot = "isSelect";
    std::string m_animatorStateNameSelectItemSlotTrigger = "SelectTrigger";
    std::string m_animatorStateNameIsEmptySlot = "isEmpty";
    std::string m_animatorStateNameIsEmptySlotTrigger = "EmptyTrigger";
    std::string m_animatorStateNameIsRootControll = "isRootControll";
    std::string m_animatorStateNameIsRootControllTrigger = "RootControllTrigger";

    std::string m_inventoryBoxSelectStateName = "BaseLayer.INV_Box_Normal_to_Select";
    std::string m_inventoryBoxUnSelectStateName = "BaseLayer.INV_Box_Select_to_Normal";
};

class InventoryItemSlotSelectReceiver final : public Host::Component {
    HOST_TYPE(InventoryItemSlotSelectReceiver, Host::Component, HOST_FIELD(m_itemSlotSelectSeName))

    using Slot = Host::Ref<InventoryItemSlotAnimController>;

public:
    /// Highlights the slot in place of the others, with a sound. Does nothing for a slot that is touched already.
    void AddSelectItemSlotAnimator(const Slot& slot);

    /// Ends the slot's highlight, and gives it to the newest of the slots that are still touched.
    void RemoveSelectItemSlotAnimator(const Slot& slot);

    /// Whether a hand touches any slot.
    bool IsSelectItemSlot() const { return !m_selectItemSlotAnimatorList.empty(); }

    /// Ends all highlights, without a sound.
    void ResetSelectSlotList();

private:
    void ChangeSelectSlotAnimation() const;

    std::string m_itemSlotSelectSeName = "SE_cmn_inventory_hover";
    std::vector<Slot> m_selectItemSlotAnimatorList;  // the touched slots, oldest first
};

}  // namespace Fennic::Solvane::Inventory
