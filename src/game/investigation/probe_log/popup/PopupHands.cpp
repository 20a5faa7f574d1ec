/*
 * Overrides the avatar's hand late in the frame, in two independent ways. PopupHandController is
 * started and stopped by its caller, and in between corrects the hand's depth against a canvas.
 * HandPoseChanger follows the hover events of its own interactable: entering takes the matching
 * fingers, late frames write the pose's weight, and leaving or being disabled gives the fingers
 * back.
 */
#include "game/investigation/probe_log/popup/PopupHands.h"

#include "engine/player/avatar/EntityAvatarPart.h"
#include "engine/player/avatar/HandPoseController.h"
#include "game/interaction/hands/PlayerHands.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/Interactor.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {
namespace {

namespace PlayerHands = Interaction::PlayerHands;
using PlayerHands::HandType;

}  // namespace

// ---- Holding the hand back ----

void PopupHandController::StartControl(const Host::Ref<Host::Interactor>& interactor) {
    const Host::InteractionLayers layers = interactor->GetInteractionLayers();
    // Left is tested first, so an interactor on both layers counts as left.
    m_hand = PlayerHands::SpawnedHand(layers.Meet(m_leftHandLayer)    ? HandType::Left
                                      : layers.Meet(m_rightHandLayer) ? HandType::Right
                                                                      : HandType::None);
    m_interactorTransform = PlayerHands::PalmOf(interactor);
    // Measured once, at the start; OnLateFrame then holds the hand to this depth.
    m_offset = PlayerHands::DepthBehind(*m_canvasTransform, *m_interactorTransform);
}

void PopupHandController::StopControl() {
    m_interactorTransform = nullptr;
    m_hand = nullptr;
}

void PopupHandController::OnLateFrame() {
    if (m_hand && m_interactorTransform) {
        PlayerHands::HoldBack(*m_hand, *m_interactorTransform, *m_canvasTransform, m_offset);
    }
}

// ---- Posing it ----

void HandPoseChanger::OnStarted() {
    const auto interactable = Self()->Get<Host::Interactable>();
    if (!interactable) {
        throw Host::EmptyReferenceException("m_interactable is null");
    }
    // The handlers capture this component, so their subscriptions are tied to it.
    interactable->HoverEntered().Add([this](const Host::InteractionArgs& args) { Take(*args.interactor); }).AddTo(this);
    interactable->HoverExited()
        .Add([this](const Host::InteractionArgs& args) { GiveBack(*args.interactor); })
        .AddTo(this);
}

void HandPoseChanger::Take(const Host::Interactor& interactor) {
    // A hand that is already held is kept, so entering again does not look it up anew.
    if (interactor.GetInteractionLayers().Meet(m_leftHandLayer) && !m_leftHand) {
        m_leftHand = PlayerHands::FingersOf(HandType::Left);
    }
    if (interactor.GetInteractionLayers().Meet(m_rightHandLayer) && !m_rightHand) {
        m_rightHand = PlayerHands::FingersOf(HandType::Right);
    }
}

void HandPoseChanger::GiveBack(const Host::Interactor& interactor) {
    if (interactor.GetInteractionLayers().Meet(m_leftHandLayer)) {
        GiveBack(m_leftHand);
    }
    if (interactor.GetInteractionLayers().Meet(m_rightHandLayer)) {
        GiveBack(m_rightHand);
    }
}

// Left in the hand's table, the pose's weight would outweigh every gesture.
void HandPoseChanger::GiveBack(Fingers& hand) const {
    // The field is emptied first. Being disabled after the hover has ended therefore finds nothing
    // and leaves the weights alone.
    if (const Fingers fingers = std::exchange(hand, nullptr)) {
        fingers->RemoveWeight(m_handPose);
        fingers->gestureWeight = 1;
    }
}

void HandPoseChanger::OnLateFrame() {
    for (const Fingers& fingers : {m_leftHand, m_rightHand}) {
        if (fingers) {
            // Silences the gestures while the pose is held; GiveBack sets this to 1 again.
            fingers->gestureWeight = 0;
            fingers->UpdateWeight(m_handPose, m_weight);
        }
    }
}

// Late frames and hover exits can't be relied on to clean up once this is disabled. Without this
// step the hand would keep the pose, with its gestures at 0.
void HandPoseChanger::OnDisabled() {
    GiveBack(m_leftHand);
    GiveBack(m_rightHand);
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
