/*
 * Moves a part along one axis under the deepest hovering hand, and turns its depth into trigger
 * and untrigger events. Each frame chooses the hand, moves the part and then updates the switch,
 * so that the events report the position just set. Positions are in the space of the part's
 * parent, and nothing moves until the start has succeeded. A second component turns the trigger
 * event into a vibration of the hand.
 */
#include "game/interaction/controls/PushInteractable.h"

#include "foundation/core/Required.h"
#include "game/interaction/controls/PushInteractionShape.h"
#include "game/interaction/controls/SignedAxis.h"
#include "game/interaction/controls/StartControl.h"
#include "game/interaction/hands/PlayerHands.h"
#include "host/frame/Clock.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::Interaction {

using PushInteractableAxisExtension::ToVector3;

glm::vec3 PushInteractableAxisExtension::ToVector3(PushInteractable::Axis axis) {
    return SignedAxis(axis).value_or(Host::Axis::Forward);
}

void PushInteractable::OnCreated() {
    Interactable::OnCreated();
    m_isReady = StartControl(*this, [this] {
        // DepthOf and ReachOf convert through the parent without checking it, so the start fails
        // here if there is none.
        if (!Required(*this, m_movingPart).Parent()) {
            throw InteractableException(fmt::format("\"{}\" does not have the parent", m_movingPart->ObjectName()));
        }
        m_restPosition = m_moveByOriginalPosition ? m_movingPart->LocalPosition() : glm::vec3(0);
    });
}

void PushInteractable::OnFrame() {
    if (!m_isReady) {
        return;
    }
    const auto deepest = std::ranges::max_element(Hovering(), {}, [this](const auto& hand) { return DepthOf(*hand); });
    m_hand = deepest != Hovering().end() ? *deepest : nullptr;
    MovePart();
    UpdateSwitch();
    if (m_hand && m_movingPart) {
        m_hoverEvent.Invoke(CurrentArgs());
    }
    // A negative interval stops the timer, and a timer at zero still passes the test in
    // UpdateSwitch.
    if (m_reTriggerInterbal >= 0) {
        m_reTriggerTimer += Host::Clock::FrameTime();
    }
}

void PushInteractable::MovePart() const {
    const glm::vec3 position = m_movingPart->LocalPosition();
    const float longestPop =
        m_popSpeed > 0 ? m_popSpeed * Host::Clock::FrameTime() : std::numeric_limits<float>::infinity();
    if (m_hand) {
        const float pushed = Host::Clamp(DepthOf(*m_hand), 0, m_maxDepth - m_maxTriggerOffset);
        // The part follows a hand inwards at once but retreats by at most longestPop: from a depth
        // of 0.03 with a step of 0.01, a hand at 0.005 leaves it at 0.02.
        const float depth = std::max(pushed, glm::distance(position, m_restPosition) - longestPop);
        m_movingPart->SetLocalPosition(m_restPosition + ToVector3(m_pushAxis) * depth);
    } else if (position != m_restPosition) {
        m_movingPart->SetLocalPosition(Host::MoveTowards(position, m_restPosition, longestPop));
    }
}

void PushInteractable::UpdateSwitch() {
    const float depth = CurrentDepth();
    // Between the two depths the state stays as it is, so a trembling hand does not switch
    // repeatedly. The interval counts from the release, not from the last trigger.
    if (m_isTriggered && depth <= m_untriggerDepth) {
        m_isTriggered = false;
        m_reTriggerTimer = 0;
        m_untriggerEvent.Invoke(CurrentArgs());
    } else if (!m_isTriggered && depth >= m_triggerDepth && m_reTriggerTimer >= m_reTriggerInterbal) {
        m_isTriggered = true;
        m_triggerEvent.Invoke(CurrentArgs());
    }
}

float PushInteractable::DepthOf(const Host::Interactor& hand) const {
    const Host::Transform& parent = *m_movingPart->Parent();
    const glm::vec3 axis = ToVector3(m_pushAxis);
    const auto shape = hand.Self()->Get<PushInteractionShape>();
    const glm::vec3 point = shape ? shape->GetNearestInteractableLocalPosition(parent, m_triggerRadius, axis)
                                  : parent.PointToLocal(hand.Place()->Position());
    return glm::dot(point, axis) + m_pushPositionOffsetZ;
}

float PushInteractable::CurrentDepth() const {
    return glm::dot(m_movingPart->LocalPosition() - m_restPosition, ToVector3(m_pushAxis));
}

PushInteractable::InteractionArgs PushInteractable::CurrentArgs() const {
    // The travel ends m_maxTriggerOffset short of m_maxDepth, so the fraction can stay below 1:
    // with 0.04 and an offset of 0.01 it ends at 0.75.
    return {m_hand, m_maxDepth != 0 ? CurrentDepth() / m_maxDepth : 0};
}

Reach PushInteractable::ReachOf(const Host::Interactable& /*interactable*/) const {
    if (!m_isReady) {
        return {};
    }
    const Host::Transform& parent = *m_movingPart->Parent();
    const glm::vec3 axis = ToVector3(m_pushAxis);
    // This is the point at which DepthOf gives zero, hence the offset is subtracted here and added
    // there.
    const glm::vec3 face = Host::ProjectOnPlane(m_restPosition, axis) - axis * m_pushPositionOffsetZ;
    // Its length carries the parent's scale: at a scale of 2, a local travel of 0.03 becomes 0.06
    // in the world.
    const glm::vec3 unit = parent.VectorToWorld(axis);

    // A millimetre more, so that rounding cannot keep a button from triggering at its very end.
    const float depth = (m_maxDepth - m_maxTriggerOffset) * glm::length(unit) + 0.001f;
    return {ReachKind::Push, parent.PointToWorld(face), Host::Normalised(unit), depth};
}

void PushInteractableHapticSource::OnCreated() {
    if (const auto button = Self()->Get<PushInteractable>()) {
        button->TriggerEvent()
            .Add([this](const PushInteractable::InteractionArgs& args) { SendHandHapticImpulse(args); })
            .AddTo(this);
    }
}

void PushInteractableHapticSource::SendHandHapticImpulse(const PushInteractable::InteractionArgs& args) {
    PlayerHands::Vibrate(args.Interactor, {.intensity = m_amplitude, .duration = m_duration});
}

}  // namespace Fennic::Solvane::Interaction
