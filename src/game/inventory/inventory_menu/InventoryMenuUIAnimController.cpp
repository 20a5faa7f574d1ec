/*
 * Runs the box's opening, closing and tab changes as phases in step with an animator. Each
 * transition fires the animator, sets the phase and waits until a named state is left; then its
 * end step runs. A tab change has two such halves: after the first, `EndHidingTab` publishes and
 * the phase rests in `SwappingTab` until `ShowTabAnimation` starts the second. `Open` works only
 * from `Closed`, which only `EndClose` sets, so a new box needs one `ForceClose` before its first
 * opening.
 */
#include "game/inventory/inventory_menu/InventoryMenuUIAnimController.h"

#include "game/inventory/inventory_menu/ChartStates.h"
#include "game/inventory/inventory_menu/InventoryItemSlot.h"
#include "game/inventory/inventory_menu/InventoryItemSlotAnimController.h"
#include "game/inventory/inventory_menu/InventoryMenuTabPanelSwitcher.h"
#include "game/menus/MenuFeedback.h"
#include "host/frame/Waits.h"
#include "host/physics/Collider.h"

namespace Fennic::Solvane::Inventory {
namespace {

// Layers of `m_menuAnimator`: opening and closing are awaited on the first, both halves of a tab
// change on the second.
constexpr int FrameLayer = 0;
constexpr int TabLayer = 1;

}  // namespace

void InventoryMenuUIAnimController::OnCreated() {
    // If a call has already moved the phase on, the slots stay as that call left them.
    if (m_phase == Phase::Unsettled) {
        m_itemSlotsHolder->SetActiveSlotItem(false);
    }
}

void InventoryMenuUIAnimController::OnDestroyed() {
    m_subjectOnChangeInventoryInfo.Complete();
    m_subjectOnEndInventoryCloseAnimation.Complete();
}

// ---- Transitions ----

void InventoryMenuUIAnimController::SetPhase(Phase phase) {
    m_phase = phase;
    m_itemSlotsHolder->SetRootControll(phase != Phase::Open);
    // Other phases leave the colliders alone, so they stay on during a tab change, and off from
    // the start of a closing until the box is open again.
    if (phase == Phase::Open || phase == Phase::Closing) {
        SetActiveTabCollider(phase == Phase::Open);
    }
}

void InventoryMenuUIAnimController::BeginTransition(Phase phase, int layer, const std::string& state, Step end) {
    // The phase comes first because the wait reads it to recognise a closing.
    SetPhase(phase);
    AwaitExitAsync(layer, state, end).Forget();
}

// `state` is taken by value, as the coroutine goes on after the caller's reference may be gone.
Host::Task<> InventoryMenuUIAnimController::AwaitExitAsync(int layer, std::string state, Step end) {
    // Cancels the wait before it, whose end step then does not run: a `ForceClose` during the
    // opening is not followed by `EndOpen`.
    const auto run = m_transition.Start(Lifetime());
    // A state that the chart does not have counts as left, so a missing name cannot block the end
    // step.
    bool isOver = !CheckHasState(*m_menuAnimator, state);
    // Remembers an exit that happens between two passes of the loop, which looks only once per
    // pass.
    const Host::Subscription listening = m_menuAnimator->StateExitedAsObservable(layer).Subscribe(
        [&](const std::string& exited) { isOver = isOver || exited == state; });

    // No exit comes from an animator that is off, nor from a chart that has nothing left to close.
    while (!isOver && m_menuAnimator->IsActiveAndEnabled() && !(m_phase == Phase::Closing && IsAtRestClosed())) {
        co_await Host::NextPass(Host::FramePoint::PreLateLast, run.Token());
    }
    (this->*end)();
}

bool InventoryMenuUIAnimController::IsAtRestClosed() const {
    return m_menuAnimator->Current(FrameLayer).Is(m_inventoryCloseEndStateName) && !m_menuAnimator->Next(FrameLayer);
}

// ---- Opening and closing ----

bool InventoryMenuUIAnimController::Open() {
    if (m_phase != Phase::Closed) {
        return false;
    }
    PlayMenuCue(m_menuOpenSeName);
    if (m_tabPanelSwitcher) {
        m_tabPanelSwitcher->SetActiveTabPanel(true);
        m_tabPanelSwitcher->SetActivePanel(m_showKeyTab);
    }
    if (m_tabAnimator) {
        m_tabAnimator->Play(m_tabOpenStateName);
    }
    m_itemSlotsHolder->SetActiveSlotItem(true);
    // Opening and closing fire the same trigger; this bool tells the chart which is meant, so it
    // is set first.
    m_menuAnimator->Set(m_animatorParamIsOpenMenu, true);
    m_menuAnimator->Fire(m_animatorParamOpenMenuTrigger);
    BeginTransition(Phase::Opening, FrameLayer, m_inventoryOpenStateName, &InventoryMenuUIAnimController::EndOpen);
    return true;
}

void InventoryMenuUIAnimController::Close() {
    // Opening and tab changes are not interrupted here; `ForceClose` does that.
    if (m_phase != Phase::Open) {
        return;
    }
    if (m_tabAnimator) {
        m_tabAnimator->Play(m_tabCloseStateName);
    }
    PlayMenuCue(m_menuCloseSeName);
    BeginClose();
}

void InventoryMenuUIAnimController::ForceClose() {
    if (m_tabPanelSwitcher) {
        m_tabPanelSwitcher->SetActiveTabPanel(false);
    }
    // A closing that already runs keeps its own wait and end step; only the slots disappear at
    // once.
    if (m_phase == Phase::Closing || m_phase == Phase::Closed) {
        m_itemSlotsHolder->SetActiveSlotItem(false);
        return;
    }
    // Must come before `BeginClose`, which overwrites the phase that this reads.
    AbandonTabChange();
    BeginClose();
}

void InventoryMenuUIAnimController::BeginClose() {
    m_menuAnimator->Set(m_animatorParamIsOpenMenu, false);
    m_menuAnimator->Fire(m_animatorParamOpenMenuTrigger);
    BeginTransition(Phase::Closing, FrameLayer, m_inventoryCloseStateName, &InventoryMenuUIAnimController::EndClose);
}

void InventoryMenuUIAnimController::EndClose() {
    m_menuAnimator->Reset(m_animatorParamOpenMenuTrigger);  // still set when the chart had nothing to close
    if (m_tabPanelSwitcher) {
        m_tabPanelSwitcher->SetActiveTabPanel(false);
    }
    m_itemSlotReceiver->ResetSelectSlotList();
    m_itemSlotsHolder->SetActiveSlotItem(false);
    // Closed before the end is published, so a listener may open the box again at once.
    SetPhase(Phase::Closed);
    m_subjectOnEndInventoryCloseAnimation.Publish();
}

bool InventoryMenuUIAnimController::IsCloseRequested() const {
    const Host::StateRecord current = m_menuAnimator->Current(FrameLayer);
    const Host::StateRecord next = m_menuAnimator->Next(FrameLayer);
    const bool isClosing = current.Is(m_inventoryCloseStateName) || current.Is(m_inventoryCloseEndStateName);
    // True while the chart is closing or closed, unless it is already on its way to open, and also
    // when the closing state comes next.
    return (isClosing && !next.Is(m_inventoryOpenStateName)) || next.Is(m_inventoryCloseStateName);
}

// ---- Tabs ----

void InventoryMenuUIAnimController::SetInitChangeTab(bool isFirstTab) {
    m_showKeyTab = !isFirstTab;
    m_menuAnimator->Set(m_animatorParamIsChangeKeyTab, m_showKeyTab);
    if (m_phase != Phase::SwappingTab) {  // there the second half brings the tab in
        m_menuAnimator->Fire(m_animatorParamInitTrigger);
    }
}

bool InventoryMenuUIAnimController::ChangeTabAsync() {
    if (m_phase != Phase::Open || IsSelectItemSlot()) {
        return false;
    }
    PlayMenuCue(m_menuOpenSeName);
    m_showKeyTab = !m_showKeyTab;
    // Clears an init trigger that the chart has not used yet, so that it cannot cut into the
    // change.
    m_menuAnimator->Reset(m_animatorParamInitTrigger);
    m_menuAnimator->Set(m_animatorParamIsChangeKeyTab, m_showKeyTab);
    m_menuAnimator->Fire(m_animatorParamChangeKeyTabTrigger);
    // `m_showKeyTab` is already the new tab here: going from false to true waits for the
    // event-to-key state.
    BeginTransition(Phase::HidingTab, TabLayer,
                    m_showKeyTab ? m_animatorTabEventToKeyFirstStateName : m_animatorTabKeyToEventFirstStateName,
                    &InventoryMenuUIAnimController::EndHidingTab);
    return true;
}

void InventoryMenuUIAnimController::EndHidingTab() {
    // Set before publishing, because a listener may answer at once with `ShowTabAnimation`, which
    // does nothing in another phase.
    SetPhase(Phase::SwappingTab);
    m_subjectOnChangeInventoryInfo.Publish();
}

void InventoryMenuUIAnimController::ShowTabAnimation() {
    // A refill that finishes after the box was forced to close ends here, without starting the
    // second half.
    if (m_phase != Phase::SwappingTab) {
        return;
    }
    m_menuAnimator->Fire(m_animatorParamStandByItemTrigger);
    BeginTransition(Phase::ShowingTab, TabLayer,
                    m_showKeyTab ? m_animatorTabEventToKeySecondStateName : m_animatorTabKeyToEventSecondStateName,
                    &InventoryMenuUIAnimController::EndShowingTab);
}

void InventoryMenuUIAnimController::EndShowingTab() {
    SetPhase(Phase::Open);
    if (m_tabPanelSwitcher) {
        m_tabPanelSwitcher->SetAnimationPlaying(false);
    }
}

// The tab layer goes back to rest, on the tab whose items are in the slots.
void InventoryMenuUIAnimController::AbandonTabChange() {
    if (m_phase != Phase::HidingTab && m_phase != Phase::SwappingTab && m_phase != Phase::ShowingTab) {
        return;
    }
    // The items change only after the first half. In a change from event to key, `m_showKeyTab` is
    // true throughout, but during `HidingTab` the slots still hold the event items, so this gives
    // false; later it gives true.
    const bool isKeyTabInSlots = m_phase == Phase::HidingTab ? !m_showKeyTab : m_showKeyTab;
    // Leaves `SwappingTab`, in which `SetInitChangeTab` would not fire its trigger.
    m_phase = Phase::Open;
    m_menuAnimator->Reset(m_animatorParamChangeKeyTabTrigger);
    m_menuAnimator->Reset(m_animatorParamStandByItemTrigger);
    SetInitChangeTab(!isKeyTabInSlots);
}

void InventoryMenuUIAnimController::SetActiveTabCollider(bool isActive) {
    for (const Host::Ref<Host::Collider>& collider : m_tabChangeCollider) {
        collider->SetEnabled(isActive);
    }
}

bool InventoryMenuUIAnimController::IsSelectItemSlot() const {
    return m_itemSlotReceiver->IsSelectItemSlot();
}

}  // namespace Fennic::Solvane::Inventory
