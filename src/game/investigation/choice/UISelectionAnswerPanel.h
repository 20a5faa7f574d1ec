// One answer of a choice, which the player picks by holding its touch button down. `UISelectionView` lays the panels
// out and listens to them; "Choices/Answer" is the template.
//
// The button needs `m_isLongHoldable`, and completes a hold only while the player has an avatar. The template's zones
// have their origin near the right end, so that the hand of a player with a mouse does not cover the label.
#pragma once

#include "host/objects/Component.h"
#include "host/streams/Stream.h"

#include <string>

namespace Host {
class StateAnimator;
class TextBinder;
}  // namespace Host

namespace Fennic::Solvane::Interaction::CustomDirect {
class CustomDirectInteractable;
}

namespace Fennic::Solvane::UI::Selection {

class UISelectionAnswerPanel final : public Host::Component {
    HOST_TYPE(UISelectionAnswerPanel, Host::Component, HOST_FIELD(m_interactable), HOST_FIELD(m_textTitle),
              HOST_FIELD(m_animator), HOST_FIELD(m_paramTransition))

    using Button = Interaction::CustomDirect::CustomDirectInteractable;

public:
    static constexpr const char* SE_SELECT = "SE_cmn_infomenu_ok";
    static constexpr const char* SE_CURSOR = "SE_cmn_inventory_hover";

    /// The values of the animator's parameter. `Open` is the look at rest.
    enum class AnimationType { Open, Hover, Hold, Decided };

    /// Shows the text with this id as its key. `selectionIndex` is the panel's place among those shown, from 1.
    void Setup(int textId, int selectionIndex);
    int SelectionIndex() const { return m_selectionIndex; }

    /// Sets whether touches count. Switching this off ends a touch that is in progress, and does not change the look.
    void SetSelectable(bool isSelectable);

    /// Switches only the touch button. It is off while the player touches another panel.
    void SetInteractable(bool isInteractable);
    void CancelIntaraction();

    void SetActive(bool isActive);

    /// Both return to the look at rest.
    void Open() { Play(AnimationType::Open); }
    void OnClosed() { Open(); }

    /// Publishes the panel's `SelectionIndex()` when the panel has been held for long enough.
    Host::Observable<int> OnSelectedAsObservable() const { return m_onSelected; }

    Host::Observable<Host::Unit> OnHoldStartedAsObservable() const { return m_onHoldStarted; }
    Host::Observable<Host::Unit> OnHoldEndedAsObservable() const { return m_onHoldEnded; }
    Host::Observable<Host::Ref<UISelectionAnswerPanel>> OnHoverEnteredAsObservable() const { return m_onHoverEntered; }
    Host::Observable<Host::Unit> OnHoverExitedAsObservable() const { return m_onHoverExited; }

protected:
    void OnCreated() override;

private:
    Button& TouchButton();
    void Play(AnimationType type);

    void OnHoverEntered();
    void OnHoverExited();
    void OnHoldChanged(bool isHeld);
    void OnLongHoldCompleted();

    Host::Ref<Button> m_interactable;         // if empty, the one on this object
    Host::Ref<Host::TextBinder> m_textTitle;  // names the string table of the labels
    Host::Ref<Host::StateAnimator> m_animator;
    std::string m_paramTransition = "Transition";

    bool m_isSelectable = false;
    int m_selectionIndex = 0;

    Host::Subject<int> m_onSelected;
    Host::Subject<Host::Unit> m_onHoldStarted;
    Host::Subject<Host::Unit> m_onHoldEnded;
    Host::Subject<Host::Ref<UISelectionAnswerPanel>> m_onHoverEntered;
    Host::Subject<Host::Unit> m_onHoverExited;
};

}  // namespace Fennic::Solvane::UI::Selection
