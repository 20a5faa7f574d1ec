/*
 * Turns presses on two buttons into tab changes of the inventory box, one at a time.
 * `m_isAnimationPlaying` is the lock: marking a button takes it. It is released here when only the
 * mark was wanted or the box refused, but by the box when it accepted, so an accepted change
 * leaves the buttons locked until the box reports its end.
 */
#include "game/inventory/inventory_menu/InventoryMenuTabPanelSwitcher.h"

#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/inventory/inventory_menu/InventoryMenuUIAnimController.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::Inventory {

void InventoryMenuTabPanelSwitcher::OnCreated() {
    const auto listen = [this](const Button& button, CurrentTab tab) {
        button->OnPressEnteredAsObservable().Subscribe([this, tab] { OnPressed(tab); }).AddTo(this);
    };
    listen(m_EventItemPanelInteractable, CurrentTab::Event);
    listen(m_KeyItemPanelInteractable, CurrentTab::Key);
    SetActiveTabPanel(m_isTabPanelActive);
    Mark(m_currentTab);
}

void InventoryMenuTabPanelSwitcher::SetActiveTabPanel(bool isActive) {
    m_isTabPanelActive = isActive;
    for (const Host::Ref<Host::SceneObject>& panel : m_tabPanelObjects) {
        panel->SetActive(isActive);
    }
}

Host::Task<> InventoryMenuTabPanelSwitcher::SetActivePanelAsync(bool isActiveKeyPanel) {
    co_await MarkAsync(isActiveKeyPanel ? CurrentTab::Key : CurrentTab::Event);
    m_isAnimationPlaying = false;
}

void InventoryMenuTabPanelSwitcher::OnPressed(CurrentTab tab) {
    if (m_isTabPanelActive && !m_isAnimationPlaying && !m_inventoryMenuAnimatorController->IsSelectItemSlot()) {
        OpenTabAsync(tab).Forget();
    }
}

Host::Task<> InventoryMenuTabPanelSwitcher::OpenTabAsync(CurrentTab tab) {
    const CurrentTab shown = m_currentTab;
    if (tab == shown || m_isAnimationPlaying) {
        co_return;
    }
    co_await MarkAsync(tab);
    // `MarkAsync` has already moved `m_currentTab`, so a refusal needs the remembered tab to put
    // the mark back.
    if (!m_inventoryMenuAnimatorController->ChangeTabAsync()) {
        Mark(shown);
        m_isAnimationPlaying = false;
    }
}

void InventoryMenuTabPanelSwitcher::Mark(CurrentTab tab) {
    m_currentTab = tab;
    m_EventItemPanelAnimator->Set(m_isSelectAnimParam, tab == CurrentTab::Event);
    m_KeyItemPanelAnimator->Set(m_isSelectAnimParam, tab == CurrentTab::Key);
}

Host::Task<> InventoryMenuTabPanelSwitcher::MarkAsync(CurrentTab tab) {
    // Cancels the wait of an earlier mark, so the newest call decides.
    const auto run = m_marking.Start(Lifetime());
    m_isAnimationPlaying = true;
    Mark(tab);
    const auto animator = tab == CurrentTab::Key ? m_KeyItemPanelAnimator : m_EventItemPanelAnimator;
    // An animator that is off would not get to the end, so it is not waited for. Otherwise the
    // state must have played through with no other state coming next.
    co_await Host::WaitUntil(
        [&] { return !animator->IsActiveAndEnabled() || (!animator->Next() && animator->Current().time >= 1); },
        run.Token());
}

}  // namespace Fennic::Solvane::Inventory
