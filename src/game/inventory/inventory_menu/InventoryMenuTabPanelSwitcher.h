// The two touch buttons with which the player picks a tab of the inventory box. A press marks its button first, and
// then asks the box for the change. When the box refuses, the mark goes back.
#pragma once

#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <string>
#include <vector>

namespace Host {
class StateAnimator;
}

namespace Fennic::Solvane::Interaction::CustomDirect {
class CustomDirectInteractable;
}

namespace Fennic::Solvane::Inventory {

class InventoryMenuUIAnimController;

class InventoryMenuTabPanelSwitcher final : public Host::Component {
    HOST_TYPE(InventoryMenuTabPanelSwitcher, Host::Component, HOST_FIELD(m_EventItemPanelInteractable),
              HOST_FIELD(m_KeyItemPanelInteractable), HOST_FIELD(m_EventItemPanelAnimator),
              HOST_FIELD(m_KeyItemPanelAnimator), HOST_FIELD(m_isSelectAnimParam),
              HOST_FIELD(m_inventoryMenuAnimatorController), HOST_FIELD(m_tabPanelObjects))

    using Button = Host::Ref<Interaction::CustomDirect::CustomDirectInteractable>;

public:
    /// The box's first and second group.
    enum class CurrentTab { Event, Key };

    /// The tab whose button is marked.
    CurrentTab GetCurrentTab() const { return m_currentTab; }

    /// Shows or hides the buttons. Hidden ones take no presses.
    void SetActiveTabPanel(bool isActive);

    /// Marks a button without changing the tab. Presses are ignored until the mark is in place.
    void SetActivePanel(bool isActiveKeyPanel) { SetActivePanelAsync(isActiveKeyPanel).Forget(); }
    Host::Task<> SetActivePanelAsync(bool isActiveKeyPanel);

    /// Do the same as a press of the button. They complete when the box has begun the tab change, or has refused it.
    Host::Task<> OpenEventTab() { return OpenTabAsync(CurrentTab::Event); }
    Host::Task<> OpenMainTab() { return OpenTabAsync(CurrentTab::Key); }

    /// While this is set, presses are ignored. The box clears it at the end of a tab change.
    void SetAnimationPlaying(bool isPlaying) { m_isAnimationPlaying = isPlaying; }

protected:
    void OnCreated() override;

private:
    void OnPressed(CurrentTab tab);
    Host::Task<> OpenTabAsync(CurrentTab tab);
    void Mark(CurrentTab tab);

    /// Marks the tab's button and waits for its animation. A later call cancels the wait.
    Host::Task<> MarkAsync(CurrentTab tab);

    Button m_EventItemPanelInteractable;
    Button m_KeyItemPanelInteractable;
    Host::Ref<Host::StateAnimator> m_EventItemPanelAnimator;
    Host::Ref<Host::StateAnimator> m_KeyItemPanelAnimator;
    std::string m_isSelectAnimParam;  // the bool of both animators that marks a button
    Host::Ref<InventoryMenuUIAnimController> m_inventoryMenuAnimatorController;
    std::vector<Host::Ref<Host::SceneObject>> m_tabPanelObjects;

    bool m_isTabPanelActive = false;
    bool m_isAnimationPlaying = false;
    CurrentTab m_currentTab = CurrentTab::Event;
    Host::RunSlot m_marking;
};

}  // namespace Fennic::Solvane::Inventory
