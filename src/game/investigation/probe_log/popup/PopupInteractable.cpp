/*
 * Turns a hand's hover into a touch with a definite start and end, and decides when a hand may
 * take hold of a surface. A hover chooses one hand to follow; each frame then compares its palm
 * with the surface's plane and colliders. A hand that arrives during a touch does not replace the
 * one that is touching. Leaving and disabling end the touch before they let go of the hand, since
 * the exit event names it.
 */
#include "game/investigation/probe_log/popup/PopupInteractable.h"

#include "game/interaction/hands/OwnMotion.h"
#include "game/interaction/hands/PlayerHands.h"
#include "host/frame/Clock.h"
#include "host/interaction/Interactor.h"
#include "host/objects/Transform.h"
#include "host/physics/Collider.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {

namespace PlayerHands = Interaction::PlayerHands;

bool PopupInteractable::IsSelectableBy(const Host::Ref<Host::Interactor>& interactor) const {
    return m_isSelectable && SimpleInteractable::IsSelectableBy(interactor);
}

Interaction::Reach PopupInteractable::ReachOf(const Host::Interactable& /*interactable*/) const {
    const glm::vec3 face = Place()->PointToWorld({0, 0, -m_frontTouchExitDistance});
    return {Interaction::ReachKind::Push, face, Place()->Forward(), glm::distance(face, Place()->Position())};
}

void PopupInteractable::OnHoverEntered(const Host::HoverEnterArgs& args) {
    if (!IsActiveAndEnabled()) {
        return;
    }
    SimpleInteractable::OnHoverEntered(args);
    m_ownColliders = Colliders();
    if (!m_isTouched) {
        Follow(args.interactor);
    }
}

void PopupInteractable::OnHoverExited(const Host::HoverExitArgs& args) {
    if (args.interactor == m_hoverInteractor) {
        EndTouch();
        Follow(IsHovered() ? Hovering().back() : nullptr);
    }
    SimpleInteractable::OnHoverExited(args);
}

void PopupInteractable::OnDisabled() {
    EndTouch();
    m_hoverInteractor = nullptr;
    SimpleInteractable::OnDisabled();
}

void PopupInteractable::OnFrame() {
    if (!m_hoverInteractor) {
        return;
    }
    const glm::vec3 palm = PlayerHands::PalmOf(m_hoverInteractor)->Position();
    const float depth = Place()->PointToLocal(palm).z;
    // The band for leaving is wider than the one for entering. With the defaults, a palm at depth
    // -0.009 can start a touch and keeps it at -0.02; the touch ends below -0.03 or above 0.05.
    if (m_isTouched) {
        if (depth < -m_frontTouchExitDistance || depth > m_backTouchExitDistance) {
            EndTouch();
        }
    } else if (std::abs(depth) < m_touchEnterDistance && IsInsideColliders(palm) && IsReached()) {
        m_isTouched = true;
        PlayerHands::Vibrate(m_hoverInteractor, {.intensity = m_hapticAmplitude, .duration = m_hapticDuration});
        m_touchEntered.Invoke(Host::Ref(m_hoverInteractor));
    }
}

void PopupInteractable::Follow(Host::Ref<Host::Interactor> hand) {
    m_hoverInteractor = std::move(hand);
    m_firstFrame = Host::Clock::FrameCount();
}

/// Whether the hand has come by itself. The log may open around one that hangs there, and its subjects move.
bool PopupInteractable::IsReached() const {
    using Interaction::OwnMotion;
    const auto motion = m_hoverInteractor->Self()->Get<OwnMotion>();
    // The way is counted from TouchDelay frames before this hand was first followed, so movement
    // just before the hover counts too. With a mouse, or without an OwnMotion, nothing is
    // measured.
    return !motion || PlayerHands::HasMouse() ||
           motion->Way(m_firstFrame - OwnMotion::TouchDelay) >= OwnMotion::LeastWay;
}

bool PopupInteractable::IsInsideColliders(const glm::vec3& point) const {
    // Without colliders the whole plane counts. Otherwise the closest point equals the palm only
    // if the palm is in or on the collider.
    return m_ownColliders.empty() || std::ranges::any_of(m_ownColliders, [&](const auto& collider) {
               return collider && collider->ClosestPoint(point) == point;
           });
}

void PopupInteractable::EndTouch() {
    // The flag is cleared before the listeners run, so a second call raises no second exit.
    if (std::exchange(m_isTouched, false)) {
        m_touchExited.Invoke(Host::Ref(m_hoverInteractor));
    }
}

// This is asked again for as long as a hand drags, so the surface in his own hand does not count.
bool ProbeLogDragInteractable::IsSelectableBy(const Host::Ref<Host::Interactor>& interactor) const {
    // If the left hand holds this surface, the left hand's own query passes here, while the right
    // hand's query finds the left one busy.
    const auto isBusy = [&](const Host::Ref<Host::Interactor>& hand) {
        return hand && hand->HasSelection() && (hand != interactor || hand->FirstSelected().Get() != this);
    };
    const auto& hub = Platform::VRPlatformManager::Instance();
    if (hub && (isBusy(hub->LeftHandGrabInteractor()) || isBusy(hub->RightHandGrabInteractor()))) {
        return false;
    }
    return SimpleInteractable::IsSelectableBy(interactor);
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
