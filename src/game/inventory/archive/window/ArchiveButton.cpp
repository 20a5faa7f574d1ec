/*
 * Turns the hover and hold events of a touch control into one of three looks. Subscriptions made
 * at creation are tied to the component, and each change of look runs through `UpdateButtonState`,
 * which switches one look's object on and the other two off. Showing and hiding switch the control
 * and the button's own object together.
 */
#include "game/inventory/archive/window/ArchiveButton.h"

#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/menus/MenuFeedback.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::Archive::Presentation::UIView::Infra {

void ArchiveButton::OnCreated() {
    using enum ButtonState;
    const auto& button = *m_customDirectInteractable;
    button.OnHoverEnteredAsObservable()
        .Subscribe([this] {
            PlayMenuCue(m_hoverSoundCueName);
            UpdateButtonState(Hover);
        })
        .AddTo(this);
    button.OnHoverExitedAsObservable().Subscribe([this] { UpdateButtonState(Normal); }).AddTo(this);
    button.OnHoldEnteredAsObservable().Subscribe([this] { UpdateButtonState(Activate); }).AddTo(this);
    // A hold may end with the hand still on the button. `Normal` would then be wrong until the
    // next hover event.
    button.OnHoldExitedAsObservable()
        .Subscribe([this] { UpdateButtonState(m_customDirectInteractable->IsHovered() ? Hover : Normal); })
        .AddTo(this);
}

void ArchiveButton::UpdateButtonState(ButtonState buttonState) {
    m_normalStateButton->SetActive(buttonState == ButtonState::Normal);
    m_hoverStateButton->SetActive(buttonState == ButtonState::Hover);
    m_activateStateButton->SetActive(buttonState == ButtonState::Activate);
}

void ArchiveButton::Show() {
    m_customDirectInteractable->UpdateInteractAbility(true);
    Self()->SetActive(true);
    UpdateButtonState(ButtonState::Normal);
}

void ArchiveButton::Hide() {
    m_customDirectInteractable->ForceCancelInteract();
    m_customDirectInteractable->UpdateInteractAbility(false);
    Self()->SetActive(false);
}

void ArchiveButton::SetIsShown(bool isShown) {
    // The object's own active flag is the only record of the state. A repeated call therefore
    // neither resets the look nor cancels a touch.
    if (isShown != Self()->IsActiveSelf()) {
        isShown ? Show() : Hide();
    }
}

}  // namespace Fennic::Solvane::Archive::Presentation::UIView::Infra
