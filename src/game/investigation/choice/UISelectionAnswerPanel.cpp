#include "game/investigation/choice/UISelectionAnswerPanel.h"

#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/menus/MenuFeedback.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/SceneObject.h"
#include "host/services/TextBinder.h"

namespace Fennic::Solvane::UI::Selection {

void UISelectionAnswerPanel::OnCreated() {
    const Button& button = TouchButton();
    button.OnHoverEnteredAsObservable().Subscribe([this] { OnHoverEntered(); }).AddTo(this);
    button.OnHoverExitedAsObservable().Subscribe([this] { OnHoverExited(); }).AddTo(this);
    button.OnHoldEnteredAsObservable().Subscribe([this] { OnHoldChanged(true); }).AddTo(this);
    button.OnHoldExitedAsObservable().Subscribe([this] { OnHoldChanged(false); }).AddTo(this);
    button.OnLongHoldCompletedAsObservable().Subscribe([this] { OnLongHoldCompleted(); }).AddTo(this);
}

// The view also switches panels that have never been shown, and so have had no created hook.
UISelectionAnswerPanel::Button& UISelectionAnswerPanel::TouchButton() {
    if (!m_interactable) {
        m_interactable = Self()->Get<Button>();
    }
    return *m_interactable;
}

// ---- For the view ----

void UISelectionAnswerPanel::Setup(int textId, int selectionIndex) {
    m_textTitle->SetKey(std::to_string(textId));
    m_selectionIndex = selectionIndex;
}

void UISelectionAnswerPanel::SetSelectable(bool isSelectable) {
    m_isSelectable = isSelectable;
    if (isSelectable) {
        TouchButton().IgnorePresentHands();  // a hand that the panels opened around has not chosen yet
    } else {
        CancelIntaraction();
    }
    SetInteractable(isSelectable);
}

void UISelectionAnswerPanel::SetInteractable(bool isInteractable) {
    TouchButton().UpdateInteractAbility(isInteractable);
}

void UISelectionAnswerPanel::CancelIntaraction() {
    TouchButton().ForceCancelInteract();
}

void UISelectionAnswerPanel::SetActive(bool isActive) {
    Self()->SetActive(isActive);
}

void UISelectionAnswerPanel::Play(AnimationType type) {
    m_animator->Set(m_paramTransition, std::to_underlying(type));
}

// ---- Touches ----

void UISelectionAnswerPanel::OnHoverEntered() {
    if (m_isSelectable) {
        PlayMenuCue(SE_CURSOR);
        Play(AnimationType::Hover);
        m_onHoverEntered.Publish(Host::Ref(this));
    }
}

// The picked panel keeps its look while the view closes.
void UISelectionAnswerPanel::OnHoverExited() {
    if (m_isSelectable) {
        Play(AnimationType::Open);
    }
    m_onHoverExited.Publish();
}

// A hand that is pulled back quickly has left the hover zone before its hold ends.
void UISelectionAnswerPanel::OnHoldChanged(bool isHeld) {
    if (m_isSelectable) {
        (isHeld ? m_onHoldStarted : m_onHoldEnded).Publish();
        Play(isHeld ? AnimationType::Hold : TouchButton().IsHovered() ? AnimationType::Hover : AnimationType::Open);
    }
}

void UISelectionAnswerPanel::OnLongHoldCompleted() {
    PlayMenuCue(SE_SELECT);
    Play(AnimationType::Decided);
    m_onSelected.Publish(m_selectionIndex);
}

}  // namespace Fennic::Solvane::UI::Selection
