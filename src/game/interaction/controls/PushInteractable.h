// A push button whose part slides along an axis under a hand. It triggers when it is pushed deep enough, and untriggers
// when it has come back far enough:
//
//     m_button->TriggerEvent().Add([this] { Ring(); }).AddTo(this);
//
// Start from the template "Controls/PushButton". The collider has to cover the whole stroke and begin some 2 cm before
// the face. The default depths are huge: 0.03, 0.02 and 0.01 suit a finger.
#pragma once

#include "game/interaction/hands/IReachHint.h"
#include "host/base/Errors.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/Interactor.h"

namespace Fennic::Solvane::Interaction {

/// Thrown when an interactable is set up in a way that cannot work.
class InteractableException : public Host::Exception {
public:
    using Exception::Exception;
};

class PushInteractable : public Host::Interactable, public IReachHint {
    HOST_TYPE(PushInteractable, Host::Interactable, HOST_FIELD(m_movingPart), HOST_FIELD(m_maxDepth),
              HOST_FIELD(m_triggerDepth), HOST_FIELD(m_untriggerDepth), HOST_FIELD(m_triggerRadius),
              HOST_FIELD(m_pushAxis), HOST_FIELD(m_moveByOriginalPosition), HOST_FIELD(m_reTriggerInterbal),
              HOST_FIELD(m_popSpeed), HOST_FIELD(m_pushPositionOffsetZ), HOST_FIELD(m_triggerEvent),
              HOST_FIELD(m_untriggerEvent), HOST_FIELD(m_hoverEvent))

public:
    HOST_INNER_ENUM(Axis, PositiveX, PositiveY, PositiveZ, NegativeX, NegativeY, NegativeZ)

    struct InteractionArgs {
        HOST_TYPE(InteractionArgs, void)

    public:
        Host::Ref<Host::Interactor> Interactor;  // empty when the hand has left
        float DepthRate = 0;                     // from 0 at rest to 1 at `m_maxDepth`
    };

    Host::AuthoredEvent<InteractionArgs>& TriggerEvent() { return m_triggerEvent; }
    Host::AuthoredEvent<InteractionArgs>& UntriggerEvent() { return m_untriggerEvent; }

    /// Raised in every frame while a hand is on the button. Of two hands, the one that pushes deeper counts.
    Host::AuthoredEvent<InteractionArgs>& HoverEvent() { return m_hoverEvent; }

    /// The metres by which the stroke is shortened.
    float MaxTriggerOffset() const { return m_maxTriggerOffset; }
    void SetMaxTriggerOffset(float offset) { m_maxTriggerOffset = offset; }

    bool IsSelectableBy(const Host::Ref<Host::Interactor>& /*interactor*/) const override { return false; }
    Reach ReachOf(const Host::Interactable& interactable) const override;

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void MovePart() const;
    void UpdateSwitch();
    float DepthOf(const Host::Interactor& hand) const;
    float CurrentDepth() const;
    InteractionArgs CurrentArgs() const;

    // Depths are in metres along the axis, in the space of the part's parent.
    Host::Ref<Host::Transform> m_movingPart;  // needs a parent
    float m_maxDepth = 0.2f;
    float m_triggerDepth = 0.15f;
    float m_untriggerDepth = 0.05f;
    float m_triggerRadius = -1;  // radius of the face for a `PushInteractionShape`; unlimited below 0.001
    Axis m_pushAxis = Axis::PositiveZ;
    bool m_moveByOriginalPosition = false;  // the part rests where it was authored, not at its parent's origin
    float m_reTriggerInterbal = -1;         // minimum seconds from an untrigger to the next trigger; off if negative
    float m_popSpeed = -1;                  // metres per second at which the part comes back; at once for 0 or less
    float m_pushPositionOffsetZ = 0;        // is added to the hand's depth
    Host::AuthoredEvent<InteractionArgs> m_triggerEvent;
    Host::AuthoredEvent<InteractionArgs> m_untriggerEvent;
    Host::AuthoredEvent<InteractionArgs> m_hoverEvent;

    bool m_isReady = false;
    glm::vec3 m_restPosition{0};
    float m_maxTriggerOffset = 0;
    Host::Ref<Host::Interactor> m_hand;
    bool m_isTriggered = false;
    float m_reTriggerTimer = 0;
};

namespace PushInteractableAxisExtension {

/// Returns the unit vector of the axis; forward for an invalid value.
glm::vec3 ToVector3(PushInteractable::Axis axis);

}  // namespace PushInteractableAxisExtension

/// Vibrates the hand that triggers the push button on the same object. For other moments, content wires further events
/// of the button to it, with "pass": true.
class PushInteractableHapticSource final : public Host::Component {
    HOST_TYPE(PushInteractableHapticSource, Host::Component, HOST_FIELD(m_amplitude), HOST_FIELD(m_duration),
              HOST_OPERATION(SendHandHapticImpulse))

public:
    void SendHandHapticImpulse(const PushInteractable::InteractionArgs& args);

protected:
    void OnCreated() override;

private:
    float m_amplitude = 0;  // from 0 to 1
    float m_duration = 0;   // seconds
};

}  // namespace Fennic::Solvane::Interaction
