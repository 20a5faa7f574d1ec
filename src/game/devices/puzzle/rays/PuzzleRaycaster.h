// The rays of laser puzzles. A raycaster casts a ray along the forward axis of `m_ray` in every frame.
// `PuzzleRaycaster` also notifies a receiver when the ray hits it and when it leaves, so that one ray can switch on the
// next:
//
//     {"$type": "PuzzleReceivedRayChecker",
//      "m_successEvent": [{"to": "#next", "call": "SetRaycastEnable", "with": true}],
//      "m_failureEvent": [{"to": "#next", "call": "SetRaycastEnable", "with": false}]}
//
// A ray also hits triggers and the player's hands, unless its mask and trigger rule exclude them. A receiver is not
// notified when the ray moves off it into empty space, so put a wall behind each receiver.
#pragma once

#include "foundation/core/IHolder.h"
#include "game/devices/puzzle/checks/PuzzleValidatorBase.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Layers.h"
#include "host/physics/Collider.h"

namespace Fennic::Solvane::Puzzle {

struct PuzzleRaycasterData {
    Host::Ref<Host::Collider> m_collider;  // empty when nothing was hit
    glm::vec3 m_point{0};                  // where the ray ends, in the world
};

/// Receives rays; add it to the scene object of the collider that they hit. It raises the requested events in its next
/// `OnFrame`, success before failure. Events that were requested while it was disabled are raised as soon as it is
/// enabled, so that an old failure cannot follow the success of a ray that has returned.
class PuzzleReceivedRayChecker final : public Host::Component {
    HOST_TYPE(PuzzleReceivedRayChecker, Host::Component, HOST_FIELD(m_successEvent), HOST_FIELD(m_failureEvent),
              HOST_OPERATION(RequestSuccessEvent), HOST_OPERATION(RequestFailureEvent))

public:
    void RequestSuccessEvent() { m_isRequiredSuccessEvent = true; }
    void RequestFailureEvent() { m_isRequiredFailureEvent = true; }

protected:
    void OnEnabled() override { RaiseRequested(); }
    void OnFrame() override { RaiseRequested(); }

private:
    void RaiseRequested();

    Host::AuthoredEvent<> m_successEvent;  // a ray has hit the receiver
    Host::AuthoredEvent<> m_failureEvent;  // the ray has moved to another collider, or was switched off

    bool m_isRequiredSuccessEvent = false;
    bool m_isRequiredFailureEvent = false;
};

class PuzzleRaycasterBase : public Host::Component, public Fennic::Module::Generic::IHolder<PuzzleRaycasterData> {
    HOST_TYPE(PuzzleRaycasterBase, Host::Component, HOST_FIELD(m_ray), HOST_FIELD(m_maxDistance),
              HOST_FIELD(m_queryTriggerInteraction), HOST_FIELD(m_layerMask))

public:
    /// Whether the ray passes through trigger colliders or ends at them.
    HOST_INNER_ENUM(TriggerRule, Ignore, Collide)

    /// The result of the last cast.
    PuzzleRaycasterData Value() const final { return m_value; }
    /// Casts the ray immediately and returns the result. Receivers are not notified.
    PuzzleRaycasterData Raycast();

protected:
    PuzzleRaycasterBase() = default;

    PuzzleRaycasterData m_value;

private:
    Host::Ref<Host::Transform> m_ray;
    float m_maxDistance = 5;  // metres
    TriggerRule m_queryTriggerInteraction = TriggerRule::Collide;
    Host::LayerMask m_layerMask;
};

/// Casts without notifying receivers, for a beam that is only displayed or validated.
class SimplePuzzleRaycaster final : public PuzzleRaycasterBase {
    HOST_TYPE(SimplePuzzleRaycaster, PuzzleRaycasterBase)

protected:
    void OnFrame() override { Raycast(); }
};

class PuzzleRaycaster final : public PuzzleRaycasterBase {
    HOST_TYPE(PuzzleRaycaster, PuzzleRaycasterBase, HOST_FIELD(m_enableRaycast), HOST_OPERATION(SetRaycastEnable),
              HOST_OPERATION(RaycastRecursively), HOST_OPERATION(SendFailureEvent))

public:
    /// Switches the ray on or off. After switching it off, the receiver gets a failure in the next `OnFrame`.
    void SetRaycastEnable(bool isEnabled) { m_enableRaycast = isEnabled; }
    /// Casts the ray immediately and notifies the receivers, even while the ray is off. If the ray hits nothing, its
    /// receiver is forgotten.
    void RaycastRecursively();
    /// Requests a failure from the current receiver. Does nothing if the last cast hit nothing.
    void SendFailureEvent();

protected:
    void OnFrame() override;

private:
    void UpdateReceivers();

    bool m_enableRaycast = true;

    Host::Ref<Host::Collider> m_toldCollider;  // what the ray hit when the receivers were last notified
    Host::Ref<PuzzleReceivedRayChecker> m_rayChecker;
};

/// Casts the raycaster's ray, and passes if it ends on one of the targets. It does so even if the ray is switched off.
class PuzzleRaycastValidator final : public PuzzleValidatorBase {
    HOST_TYPE(PuzzleRaycastValidator, PuzzleValidatorBase, HOST_FIELD(m_raycaster), HOST_FIELD(m_targets))

public:
    bool Validate() override;

private:
    Host::Ref<PuzzleRaycasterBase> m_raycaster;
    std::vector<Host::Ref<Host::Collider>> m_targets;
};

/// Moves the end of a drawn beam to the point where its ray ends.
class PrismLaserRaycastTail final : public Host::Component {
    HOST_TYPE(PrismLaserRaycastTail, Host::Component, HOST_FIELD(m_raycaster), HOST_FIELD(m_tail))

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    Host::Ref<PuzzleRaycasterBase> m_raycaster;
    Host::Ref<Host::Transform> m_tail;  // needs a parent

    Host::Ref<Host::Transform> m_parent;
};

}  // namespace Fennic::Solvane::Puzzle
