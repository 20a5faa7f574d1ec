/*
 * Fills a gauge from holding a thing or from an outside event, and completes the panel once when
 * it is full. Select events only set `m_isHolding`; `OnFrame` turns that into time, and
 * `UpdateHoldView` is where both sources meet and completion is decided. Each frame also places
 * the reticle, draws the line to it and, if wanted, turns the panel.
 */
#include "game/investigation/trial/props/TrialSpatialInfo.h"

#include "engine/player/TrackingSpace.h"
#include "engine/rendering/ShaderGlobalProperty.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/interaction/object/InteractableObject.h"
#include "game/investigation/trial/props/TrialInfoReticle.h"
#include "host/frame/Clock.h"
#include "host/panel/PanelImage.h"
#include "host/panel/TextVisual.h"
#include "host/panel/Toggle.h"
#include "host/picture/visuals/LineVisual.h"
#include "host/services/TextBinder.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Velin::Props::Inspection {

void TrialSpatialInfo::OnStarted() {
    m_checked->SetOn(m_isCompleted);
    m_gauge->SetFillAmount(0);
    m_localizeStringEvent->SetReference(m_localizedString);
    // Past this point the interactable object is needed; without a complete action it is not
    // touched.
    if (!m_hasCompleteAction) {
        return;
    }
    const auto onTaken = [this] {
        m_isHolding = true;
        // Each new grasp starts from nothing, even if the gauge has not yet drained.
        m_currentHoldTime = 0;
    };
    m_interactableObject->SelectEntered().Add(onTaken).AddTo(this);
    m_interactableObject->SelectExited().Add([this] { m_isHolding = false; }).AddTo(this);
}

void TrialSpatialInfo::OnFrame() {
    // The two sources exclude each other, as `UpdateHold` would overwrite an outside value in the
    // next frame.
    if (!m_isExternalOverrideHold) {
        UpdateHold();
    }
    UpdateReticle();
    if (m_shouldLookAt && Platform::VRPlatformManager::Instance()) {
        FacePlayer();
    }
    m_text->SetEnabled(Host::NearlyEqual(Host::ShaderGlobals().GetFloat(ShaderGlobalProperty::TRANSITION_ENABLED), 0));
}

// ---- The gauge ----

void TrialSpatialInfo::UpdateHold() {
    constexpr float DrainRate = 3;
    // With a hold time of 4, holding for 2 seconds gives a ratio of 0.5, and letting go empties it
    // in 2/3 of a second.
    m_currentHoldTime = std::max(0.0f, m_currentHoldTime + Host::Clock::FrameTime() * (m_isHolding ? 1 : -DrainRate));
    // A hold time of 0 must not be divided by; it counts as full as soon as the thing is held.
    const float ratio = m_holdTime > 0 ? std::min(m_currentHoldTime / m_holdTime, 1.0f) : m_isHolding ? 1 : 0;
    // Completion goes by the plain ratio, so an easing curve that reaches 1 early does not
    // complete the panel early.
    UpdateHoldView(ratio, Easing::Ease(m_holdEase, 0, 1, ratio));
}

void TrialSpatialInfo::ExternalOverrideHold(float rate) {
    if (m_isExternalOverrideHold) {
        // The cap lets a rate such as 1.2 still count as full in the comparison with 1.
        UpdateHoldView(std::min(rate, 1.0f), rate);
    }
}

void TrialSpatialInfo::UpdateHoldView(float ratio, float fill) {
    m_gauge->SetFillAmount(fill);
    // The order matters: the exchange marks the panel as completed, so it may run only once the
    // ratio is 1. From then on it yields true and blocks a second completion.
    if (Host::NearlyEqual(ratio, 1) && !std::exchange(m_isCompleted, true)) {
        Complete();
    }
}

void TrialSpatialInfo::Complete() {
    m_isHolding = false;
    m_gauge->SetEnabled(false);
    SetCheckmarkOn();
    if (m_completeSequence) {
        m_completeSequence->Play();
    }
}

void TrialSpatialInfo::SetCheckmarkOn() {
    // Leaves `m_isCompleted` alone, so a mark set by an event does not keep the gauge from
    // completing later.
    m_checked->SetOn(true);
}

// ---- Its place ----

glm::vec3 TrialSpatialInfo::TargetAnchorPosition() const {
    return m_targetAnchor->PointToWorld(m_targetLocalOffset);
}

void TrialSpatialInfo::UpdateReticle() {
    // Taken once, so that the reticle does not travel with a thing that is picked up.
    if (!m_initialTargetPosition) {
        m_initialTargetPosition = TargetAnchorPosition();
    }
    m_reticle->SetPosition(*m_initialTargetPosition);
    if (m_lineRenderer) {
        m_lineRenderer->SetPointCount(2);
        m_lineRenderer->SetPoint(0, m_ownAnchor->Position());
        // Read after the reticle has moved, so that the line meets it in this frame.
        m_lineRenderer->SetPoint(1, m_reticle->Place()->Position());
    }
}

// A panel is read by looking along its forward axis, so that points away from the player.
void TrialSpatialInfo::FacePlayer() const {
    const glm::vec3 fromHead = m_canvasGroupParent->Position() - TrackingSpace::Head().Position();
    // Dropping the height difference keeps the panel upright when the head is higher or lower.
    m_canvasGroupParent->SetRotation(Host::LookRotation({fromHead.x, 0, fromHead.z}));
}

}  // namespace Fennic::Velin::Props::Inspection
