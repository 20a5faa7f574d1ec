/*
 * Drives three independent props from hover events, frame updates and trigger contacts. The ghost
 * hand loops a tween until the first hover. The gramophone's checker measures how far the crank
 * has turned, plays its sequence and then sets the record spinning through `SetRotatable`. The
 * vase check answers a contact by placing the shards before it starts its sequence.
 */
#include "game/investigation/trial/props/TrialSceneProps.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/scenes/placed/LoadPropComponents.h"
#include "game/interaction/controls/ClankIndicator.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/objects/Layers.h"
#include "host/physics/Collider.h"
#include "host/physics/Queries.h"
#include "host/tweens/Sequence.h"
#include "host/tweens/TransformTweens.h"

namespace Fennic::Velin::Props::Inspection {

// ---- The ghost hand ----

// At creation, so that an event of the scene's start can show the hand.
void TrialPanelCrash::OnCreated() {
    m_initPos = m_ghostHand->LocalPosition();
    DisappearGhostHand();
    const auto onHovered = [this] {
        DisappearGhostHand();
        // Nothing in this class sets the flag again, so later calls of `StartGhostHand` return
        // early.
        m_enabledGhostHand = false;
    };
    m_interactable->HoverEntered().Add(onHovered).AddTo(this);
}

void TrialPanelCrash::StartGhostHand() {
    if (!m_enabledGhostHand) {
        return;
    }
    // Without this, an earlier endless loop would go on moving the same hand.
    KillSequence();
    m_ghostHand->Self()->SetActive(true);
    // A killed loop leaves the hand in mid-move, and the new one has to begin at the top.
    m_ghostHand->SetLocalPosition(m_initPos);
    m_sequence =
        Host::Sequence()
            .Interval(m_delayDuration)
            .Append(Host::TweenLocalPositionAlong(m_ghostHand, Host::Axis::Up, m_endY, m_moveDuration).Ease(m_ease))
            .Loops(Host::Tween::Endless)
            .LinkTo(this);
    m_sequence.Play();
}

void TrialPanelCrash::DisappearGhostHand() {
    KillSequence();
    m_ghostHand->Self()->SetActive(false);
}

// ---- The gramophone ----

void TrialGramophoneRecordRotate::OnFrame() {
    if (!m_isRotatable) {
        return;
    }
    // The timer is cleared only when the time is up. With a play time of 10, a record stopped
    // after 4 seconds turns for 6 more when it is next made rotatable.
    m_timer += Host::Clock::FrameTime();
    if (m_timer < m_playTime) {
        m_record->Place()->Turn({0, m_rotateSpeed * Host::Clock::FrameTime(), 0});
    } else {
        m_isRotatable = false;
        m_timer = 0;
    }
}

void TrialGramophoneChecker::OnEnabled() {
    m_clankTriggered = false;
    m_clank->ResetIndicator();
    // Read after the reset, so that the turning counts from the angle that the reset leaves.
    m_baseRotate = m_clank->CurrentRotate();
}

void TrialGramophoneChecker::OnFrame() {
    if (m_clankTriggered || !m_sequence) {
        return;
    }
    // From a base of 30, an angle of 300 has turned 270 of 540 degrees and reports 0.5. Turning
    // back lowers the share again.
    const float turned = std::abs(m_clank->CurrentRotate() - m_baseRotate);
    if (turned <= m_clankRotateTriggerAngle) {
        return OnUpdate.Invoke(Host::InverseLerp(0, m_clankRotateTriggerAngle, turned));
    }
    // When retryable, the flag stays false and the new base makes the next share start from 0.
    // Otherwise only `OnEnabled` arms the check again.
    m_clankTriggered = !IsRetryable;
    m_baseRotate = m_clank->CurrentRotate();
    OnUpdate.Invoke(1);
    m_sequence->Play();
    if (m_record) {
        m_record->SetRotatable(true);
    }
}

// ---- The vase ----

void TrialVaseHitCheck::OnEntered(const Host::Ref<Host::Collider>& other) {
    if (!Target || other->Self() != Target->Self() || VelinManager::Sequence()->IsNormalPlaying()) {
        return;
    }
    // The ray runs from 1 m above the centre to 1 m below it. Starting above still finds the floor
    // when the vase has already sunk into it.
    const Host::Ray down{Target->WorldBounds().Centre() + Host::Axis::Up, -Host::Axis::Up};
    const auto floor = Host::Physics::Cast(down, 2, {.layers = Host::Layers::Mask({"Environment"})});
    if (!floor) {
        return;
    }
    if (const auto& shards = BrokenVase->InstanceComponent()) {
        shards->Place()->SetPosition(floor->point);
    }
    Sequence->Play();
    // Raised in the same call that starts the sequence, without waiting for its end.
    m_onComplete.Invoke();
}

}  // namespace Fennic::Velin::Props::Inspection
