/*
 * Poses the avatar's hands in two steps: interactor events or the laser's visibility decide which
 * finger controller is held, and the late frame then writes the pose weights to it. A flag beside
 * the controller records that weights are set, so taking them back twice does no harm. The changer
 * of an interactable can silence the one on the hand while it has that hand, and lets it go on
 * afterwards.
 */
#include "game/interaction/hands/HandPoseChangers.h"

#include "engine/player/avatar/EntityAvatarPart.h"
#include "engine/player/avatar/HandPoseController.h"
#include "foundation/core/Required.h"
#include "game/interaction/hands/PlayerHands.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::Interaction::HandPose {

// ---- What all share ----

Host::Task<> BaseHandPoseChanger::FollowAsync(Host::Ref<Host::InteractionSide> side,
                                              std::function<void(const Host::Ref<Host::Interactor>&)> update) {
    co_await PlayerHands::WaitForHubsAsync(Lifetime());
    // One listener serves all four events, because the update reads the present hover and
    // selection instead of trusting the kind of event.
    const auto listener = [update](const Host::InteractionArgs& args) { update(args.interactor); };
    side->HoverEntered().Add(listener).AddTo(this);
    side->HoverExited().Add(listener).AddTo(this);
    side->SelectEntered().Add(listener).AddTo(this);
    side->SelectExited().Add(listener).AddTo(this);
}

void BaseHandPoseChanger::Apply(PosedHand& hand, bool isSelecting) const {
    hand.isPosed = true;
    Fingers& fingers = *hand.fingers;
    fingers.gestureWeight = 0;
    // The pose that shows comes last, as both may be the same.
    fingers.UpdateWeight(isSelecting ? m_hoverHandPose : m_selectHandPose, 0);
    // With one pose for both and a hover weight of 0.5, hovering writes 0 and then 0.5. The other
    // order would leave it at 0.
    fingers.UpdateWeight(isSelecting ? m_selectHandPose : m_hoverHandPose,
                         isSelecting ? m_selectWeight : m_hoverWeight);
}

void BaseHandPoseChanger::Withdraw(PosedHand& hand) const {
    if (std::exchange(hand.isPosed, false) && hand.fingers) {
        hand.fingers->RemoveWeight(m_hoverHandPose);
        hand.fingers->RemoveWeight(m_selectHandPose);
    }
}

void BaseHandPoseChanger::GiveBack(PosedHand& hand) const {
    // Has to come before the withdrawal, which clears the flag. A hand that was not posed here
    // keeps its gesture weight, as another changer may have muted it.
    if (hand.isPosed && hand.fingers) {
        hand.fingers->gestureWeight = 1;
    }
    Withdraw(hand);
}

// ---- On a hand ----

void InteractorHandPoseChanger::OnStarted() {
    FollowAsync(&Required(*this, m_controllerInteractor), [this](const auto&) { UpdateHand(); }).Forget();
}

void InteractorHandPoseChanger::UpdateHand() {
    if (!m_controllerInteractor->HasHover() && !m_controllerInteractor->HasSelection()) {
        GiveBack(m_hand);
        m_hand = {};
    } else if (!m_hand.fingers) {
        // If no fingers are found, the hand stays empty and the next event tries again.
        m_hand = {PlayerHands::FingersOf(PlayerHands::SideOf(m_controllerInteractor))};
    }
}

void InteractorHandPoseChanger::SetCanOverrideHandPose(bool canOverride) {
    m_canOverrideHandPose = canOverride;
    // Allowing it again needs no step here: the fingers are still held, so the next late frame
    // poses them.
    if (!canOverride) {
        GiveBack(m_hand);
    }
}

void InteractorHandPoseChanger::OnLateFrame() {
    if (m_hand.fingers && m_canOverrideHandPose) {
        Apply(m_hand, m_controllerInteractor->HasSelection());
    }
}

// ---- On a thing ----

void InteractableHandPoseChanger::OnStarted() {
    FollowAsync(&Required(*this, m_interactable), [this](const auto& interactor) { UpdateHand(interactor); }).Forget();
}

void InteractableHandPoseChanger::OnDestroyed() {
    End(m_leftHand);
    End(m_rightHand);
}

void InteractableHandPoseChanger::UpdateHand(const Host::Ref<Host::Interactor>& interactor) {
    const HandType side = PlayerHands::SideOf(interactor);
    if (side == HandType::None) {
        return;
    }
    Side& hand = side == HandType::Left ? m_leftHand : m_rightHand;
    if (!IsUsedBy(side)) {
        // Asks about the whole side, so if two interactors of the left side are on the thing and
        // one leaves, the left hand stays taken.
        End(hand);
    } else if (!hand.fingers) {
        Begin(hand, interactor);
    }
}

bool InteractableHandPoseChanger::IsUsedBy(HandType side) const {
    const auto isOfSide = [side](const auto& interactor) { return PlayerHands::SideOf(interactor) == side; };
    return m_interactable && (std::ranges::any_of(m_interactable->Hovering(), isOfSide) ||
                              std::ranges::any_of(m_interactable->Selecting(), isOfSide));
}

void InteractableHandPoseChanger::Begin(Side& hand, const Host::Ref<Host::Interactor>& interactor) const {
    const auto ownChanger = interactor->Self()->GetBelow<InteractorHandPoseChanger>();
    if (ownChanger && !m_overrideInteractorSetting) {
        return;
    }
    // Remembered so that the end can wake the same changer. Silencing it also makes it remove its
    // own weights before this one sets any.
    hand.silenced = ownChanger;
    if (ownChanger) {
        ownChanger->SetCanOverrideHandPose(false);
    }
    hand.fingers = PlayerHands::FingersOf(PlayerHands::SideOf(interactor));
    if (hand.fingers) {
        hand.fingers->StartChange();
    }
}

void InteractableHandPoseChanger::End(Side& hand) const {
    Withdraw(hand);
    // Gestures return only when the count of changes is 0, so a hand that another thing's changer
    // still has stays muted. That is why this does not use GiveBack.
    if (hand.fingers && hand.fingers->EndChange() == 0) {
        hand.fingers->gestureWeight = 1;
    }
    if (hand.silenced) {
        hand.silenced->SetCanOverrideHandPose(true);
    }
    hand = {};
}

void InteractableHandPoseChanger::OnLateFrame() {
    for (Side* hand : {&m_leftHand, &m_rightHand}) {
        if (hand->fingers && m_overrideInteractorSetting && m_interactable) {
            // Goes by the thing, not the hand: while one hand holds it, a hand that only touches
            // it gets the select pose too.
            Apply(*hand, m_interactable->IsSelected());
        }
    }
}

// ---- With a laser ----

void LaserHandPoseChanger::OnCreated() {
    Required(*this, m_laserController);
}

void LaserHandPoseChanger::OnFrame() {
    const bool isVisible = m_laserController->IsVisibleLaser();
    // Acts only when the visibility changes, and gives back the old fingers before they are
    // replaced.
    if (std::exchange(m_wasVisible, isVisible) != isVisible) {
        GiveBack(m_hand);
        m_hand = {isVisible ? PlayerHands::FingersOf(m_isLeft ? HandType::Left : HandType::Right) : nullptr};
    }
}

void LaserHandPoseChanger::OnLateFrame() {
    if (m_hand.fingers && m_laserController->IsEnabled() && m_laserController->IsPointing()) {
        Apply(m_hand, false);
    } else {
        GiveBack(m_hand);
    }
}

void LaserHandPoseChanger::OnDisabled() {
    GiveBack(m_hand);
    // A laser that is still visible when this is enabled again then counts as a change, and the
    // hand is taken anew.
    m_wasVisible = false;
}

}  // namespace Fennic::Solvane::Interaction::HandPose
