/*
 * Moves the content between its jumped-out place and the resting place recorded at creation, with
 * one tween at a time. Entering starts the jump unless the prop is held. Leaving and releasing
 * make the same check, so the content sinks back at whichever comes last.
 */
#include "game/inventory/items/JumpOutInteractable.h"

#include "game/interaction/hands/PlayerHands.h"
#include "host/objects/Transform.h"
#include "host/tweens/TransformTweens.h"

namespace Fennic::Solvane::Interaction {

void JumpOutInteractable::OnCreated() {
    Interactable::OnCreated();
    // Taken before any tween has run, as a later reading could catch the content midway.
    m_basePosition = m_jumpOutContent->LocalPosition();
}

void JumpOutInteractable::OnHoverEntered(const Host::HoverEnterArgs& args) {
    Interactable::OnHoverEntered(args);
    if (!IsSelected()) {
        PlayerHands::Vibrate(args.interactor, {.intensity = m_hoverAmplitude, .duration = m_hoverDuration});
        // The axis is not normalised, so its length scales the jump: (0, 0, 2) times 0.05 ends at
        // 0.1.
        MoveContent(m_jumpOutAxis * m_maxHeight, m_enterJumpOutEase);
    }
}

void JumpOutInteractable::OnHoverExited(const Host::HoverExitArgs& args) {
    Interactable::OnHoverExited(args);
    if (!IsHovered() && !IsSelected()) {
        MoveContent(m_basePosition, m_exitJumpOutEase);
    }
}

// The hand may have left the prop while it still held it.
void JumpOutInteractable::OnSelectExited(const Host::SelectExitArgs& args) {
    Interactable::OnSelectExited(args);
    if (!IsHovered() && !IsSelected()) {
        MoveContent(m_basePosition, m_exitJumpOutEase);
    }
}

void JumpOutInteractable::MoveContent(const glm::vec3& localPosition, Host::Ease ease) {
    // Two live tweens would both write the same position.
    CancelAnimation();
    if (m_jumpOutContent) {
        m_tweener = Host::TweenLocalPosition(m_jumpOutContent, localPosition, m_duration).Ease(ease).LinkTo(this);
    }
}

}  // namespace Fennic::Solvane::Interaction
