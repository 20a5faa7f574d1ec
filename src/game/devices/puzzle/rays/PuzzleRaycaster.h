// The rays of laser puzzles. A raycaster casts along the forward axis of `m_ray` in every frame. `PuzzleRaycaster` also
// tells a receiver when the ray arrives at it and when it leaves, so that one ray can switch the next one on:
//
//     {"$type": "PuzzleReceivedRayChecker",
//      "m_successEvent": [{"to": "#next", "call": "SetRaycastEnable", "with": true}],
//      "m_failureEvent": [{"to": "#next", "call": "SetRaycastEnable", "with": false}]}
//
// A ray hits triggers and the player's hands too, unless its mask and trigger rule say otherwise. One that leaves into
// empty space tells nobody: put a wall behind each receiver.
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

/// Goes on the object of a collider that rays may hit. It raises what was requested in its next frame hook, the
/// success before the failure. What was requested while it was switched off comes as soon as it is enabled again, so
/// that an old failure cannot follow the success of a ray that has come back.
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

    Host::AuthoredEvent<> m_successEvent;  // a ray has arrived
    Host::AuthoredEvent<> m_failureEvent;  // it has gone on to another collider, or was switched off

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
    /// Casts now. No receiver is told of it.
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

/// Only casts, for a beam that is merely shown or validated.
class SimplePuzzleRaycaster final : public PuzzleRaycasterBase {
    HOST_TYPE(SimplePuzzleRaycaster, PuzzleRaycasterBase)

protected:
    void OnFrame() override { Raycast(); }
};

class PuzzleRaycaster final : public PuzzleRaycasterBase {
    HOST_TYPE(PuzzleRaycaster, PuzzleRaycasterBase, HOST_FIELD(m_enableRaycast), HOST_OPERATION(SetRaycastEnable),
              HOST_OPERATION(RaycastRecursively), HOST_OPERATION(SendFailureEvent))

public:
    /// Switching the ray off gives its receiver a failure, in the next frame hook.
    void SetRaycastEnable(bool isEnabled) { m_enableRaycast = isEnabled; }
    /// Casts now and tells the receivers, also while the ray is off. A ray that hits nothing forgets its receiver.
    void RaycastRecursively();
    /// Gives the receiver a failure, unless the ray has left into empty space.
    void SendFailureEvent();

protected:
    void OnFrame() override;

private:
    void UpdateReceivers();

    bool m_enableRaycast = true;

    Host::Ref<Host::Collider> m_toldCollider;  // what was hit when the receivers were last brought up to date
    Host::Ref<PuzzleReceivedRayChecker> m_rayChecker;
};

/// Passes when a ray, cast now, ends on one of the targets. That holds for a ray that is switched off, too.
class PuzzleRaycastValidator final : public PuzzleValidatorBase {
    HOST_TYPE(PuzzleRaycastValidator, PuzzleValidatorBase, HOST_FIELD(m_raycaster), HOST_FIELD(m_targets))

public:
    bool Validate() override;

private:
    Host::Ref<PuzzleRaycasterBase> m_raycaster;
    std::vector<Host::Ref<Host::Collider>> m_targets;
};

/// Keeps the end of a drawn beam where its ray ends.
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
