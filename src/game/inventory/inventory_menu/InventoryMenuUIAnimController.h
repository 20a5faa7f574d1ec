// Runs the animator of an inventory box through opening, closing and the two halves of a tab change:
//
//     Closed -> Opening -> Open -> Closing -> Closed
//                          Open -> HidingTab -> SwappingTab -> ShowingTab -> Open
//
// Only `ForceClose` interrupts a transition; other requests during one are ignored. Each transition ends when the chart
// leaves its state, so every such state needs a way out. It also ends when the animator is off or lacks the state.
// Layer 0 of the chart has the box's frame and layer 1 its tabs; "Inventory/BoxStates" is the model.
#pragma once

#include "host/animation/states/StateAnimator.h"
#include "host/frame/RunSlot.h"

#include <string>
#include <vector>

namespace Host {
class Collider;
}

namespace Fennic::Solvane::Inventory {

class InventoryItemSlotSelectReceiver;
class InventoryItemSlotsHolder;
class InventoryMenuTabPanelSwitcher;

class InventoryMenuUIAnimController final : public Host::Component {
    HOST_TYPE(InventoryMenuUIAnimController, Host::Component, HOST_FIELD(m_animatorParamIsOpenMenu),
              HOST_FIELD(m_animatorParamOpenMenuTrigger), HOST_FIELD(m_animatorParamIsChangeKeyTab),
              HOST_FIELD(m_animatorParamChangeKeyTabTrigger), HOST_FIELD(m_animatorParamStandByItemTrigger),
              HOST_FIELD(m_animatorParamInitTrigger), HOST_FIELD(m_animatorTabKeyToEventFirstStateName),
              HOST_FIELD(m_animatorTabKeyToEventSecondStateName), HOST_FIELD(m_animatorTabEventToKeyFirstStateName),
              HOST_FIELD(m_animatorTabEventToKeySecondStateName), HOST_FIELD(m_inventoryOpenStateName),
              HOST_FIELD(m_inventoryCloseStateName), HOST_FIELD(m_inventoryCloseEndStateName),
              HOST_FIELD(m_tabOpenStateName), HOST_FIELD(m_tabCloseStateName), HOST_FIELD(m_menuAnimator),
              HOST_FIELD(m_tabAnimator), HOST_FIELD(m_itemSlotsHolder), HOST_FIELD(m_menuOpenSeName),
              HOST_FIELD(m_menuCloseSeName), HOST_FIELD(m_tabChangeCollider), HOST_FIELD(m_itemSlotReceiver),
              HOST_FIELD(m_tabPanelSwitcher), HOST_FIELD(m_animatorParamIsSelectTabButton),
              HOST_FIELD(m_animatorParamSelectTabButtonTrigger), HOST_FIELD(m_inventoryTransformObject))

public:
    // ---- Opening and closing ----

    /// Returns whether the box begins to open. It does so only when it is closed, and never before its first forced
    /// close has ended.
    bool Open();

    /// Closes a box that is open and idle, with a sound.
    void Close();

    /// Closes the box whatever it is doing, without a sound.
    void ForceClose();

    /// Whether the chart is closing the box or has closed it.
    bool IsCloseRequested() const;

    /// Published when the box has closed after an opening, and after the first forced close.
    Host::Observable<Host::Unit> OnEndInventoryCloseAnimation() const { return m_subjectOnEndInventoryCloseAnimation; }

    // ---- Tabs ----

    /// Sets which tab is shown, without an animation.
    void SetInitChangeTab(bool isFirstTab);

    /// Begins to hide the tab that is shown. Returns false, and does nothing, unless the box is open and idle and no
    /// hand is in a slot.
    bool ChangeTabAsync();

    /// Published when the old tab is out of sight. The listener has to change the contents of the slots, and then to
    /// call `ShowTabAnimation`.
    Host::Observable<Host::Unit> OnChangeInventoryInfoAsObservable() const { return m_subjectOnChangeInventoryInfo; }

    /// Brings the new tab in. Does nothing unless a tab change waits for that.
    void ShowTabAnimation();

    void SetActiveTabCollider(bool isActive);

    /// Whether a hand is in a slot.
    bool IsSelectItemSlot() const;

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    enum class Phase { Unsettled, Closed, Opening, Open, HidingTab, SwappingTab, ShowingTab, Closing };
    using Step = void (InventoryMenuUIAnimController::*)();

    /// Enters `phase`, and calls `end` when the chart has left `state`. Cancels the transition that is under way.
    void BeginTransition(Phase phase, int layer, const std::string& state, Step end);
    Host::Task<> AwaitExitAsync(int layer, std::string state, Step end);
    void SetPhase(Phase phase);
    bool IsAtRestClosed() const;

    void BeginClose();
    void EndClose();
    void EndOpen() { SetPhase(Phase::Open); }
    void EndHidingTab();
    void EndShowingTab();
    void AbandonTabChange();

    // The chart's parameters.
    std::string m_animatorParamIsOpenMenu = "IsOpenMenu";
    std::string m_animatorParamOpenMenuTrigger = "OpenMenuTrigger";  // begins both the opening and the closing
    std::string m_animatorParamIsChangeKeyTab = "IsChangeKeyTab";
    std::string m_animatorParamChangeKeyTabTrigger = "ChangeKeyTrigger";   // begins the first half of a tab change
    std::string m_animatorParamStandByItemTrigger = "StandByItemTrigger";  // begins its second half
    std::string m_animatorParamInitTrigger = "InitTrigger";                // shows a tab without a change

    // The chart's states.
    std::string m_animatorTabKeyToEventFirstStateName =
        "TabContentLayer.INV_Root_TabChange_Key_to_Event_Item_First_Half";
    std::string m_animatorTabKeyToEventSecondStateName =
        "TabContentLayer.INV_Root_TabChange_Key_to_Event_Item_Second_Half";
    std::string m_animatorTabEventToKeyFirstStateName =
        "TabContentLayer.INV_Root_TabChange_Event_to_Key_Item_First_Half";
    std::string m_animatorTabEventToKeySecondStateName =
        "TabContentLayer.INV_Root_TabChange_Event_to_Key_Item_Second_Half";
    std::string m_inventoryOpenStateName = "BaseLayer.INV_Root_FrameIn";
    std::string m_inventoryCloseStateName = "BaseLayer.INV_Root_FrameOut";
    std::string m_inventoryCloseEndStateName = "BaseLayer.INV_Root_FrameOut_End";

    // The states of `m_tabAnimator`.
    std::string m_tabOpenStateName = "Push_INV_Tab_Open";
    std::string m_tabCloseStateName = "Push_INV_Tab_Close";

    Host::Ref<Host::StateAnimator> m_menuAnimator;
    Host::Ref<Host::StateAnimator> m_tabAnimator;  // brings the tab buttons in and out; may be empty
    Host::Ref<InventoryItemSlotsHolder> m_itemSlotsHolder;
    std::string m_menuOpenSeName = "SE_cmn_inventory_open";  // also the sound of a tab change
    std::string m_menuCloseSeName = "SE_cmn_inventory_close";
    std::vector<Host::Ref<Host::Collider>> m_tabChangeCollider;  // on from the end of the opening until the closing
    Host::Ref<InventoryItemSlotSelectReceiver> m_itemSlotReceiver;
    Host::Ref<InventoryMenuTabPanelSwitcher> m_tabPanelSwitcher;  // empty in a box with one tab

    // Content may set these. The box does not use them.
    std::string m_animatorParamIsSelectTabButton = "IsSelectTabButton";
    std::string m_animatorParamSelectTabButtonTrigger = "SelectTabButtonTrigger";
    Host::Ref<Host::SceneObject> m_inventoryTransformObject;

    Phase m_phase = Phase::Unsettled;
    bool m_showKeyTab = false;  // the second tab is shown, or is being brought in
    Host::RunSlot m_transition;
    Host::Subject<Host::Unit> m_subjectOnChangeInventoryInfo;
    Host::Subject<Host::Unit> m_subjectOnEndInventoryCloseAnimation;
};

}  // namespace Fennic::Solvane::Inventory
