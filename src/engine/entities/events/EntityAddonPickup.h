// Lets the player pick an entity up, use it and throw it. Pressing a hand's grab button while that hand or its laser is
// on the trigger grabs the entity; releasing the button lets it go. Meanwhile the hand's trigger button uses it.
//
//     { "$type": "Collider" }, { "$type": "Body" }, { "$type": "InteractionTrigger" },
//     { "$type": "EntityAddonPickup", "m_targetTrigger": "#ball", "m_enableRespawn": true, "m_respawnDelaySeconds": 3 }
//
// Prefer a touch trigger: an entity that a laser grabs jumps to the hand's tracker, which is at the eye when there is
// no headset.
#pragma once

#include "engine/entities/addons/BaseEntityAddon.h"
#include "engine/player/interaction/EventArgsInteract.h"
#include "host/base/Pose.h"
#include "host/frame/PlayTime.h"
#include "host/streams/Stream.h"

#include <optional>
#include <vector>

namespace Host {
class Body;
}

namespace Fennic {
class VelocityEstimatorAdvanced;
}

namespace Fennic::Velin {

class InteractionTrigger;

class EntityAddonPickup final : public BaseEntityAddon {
    HOST_TYPE(EntityAddonPickup, BaseEntityAddon, HOST_ORDER(1), HOST_FIELD(m_targetTrigger), HOST_FIELD(m_releaseMode),
              HOST_FIELD(m_throwThreshould), HOST_FIELD(m_throwSpeedMultiply), HOST_FIELD(m_pivotOverrideGrip),
              HOST_FIELD(m_estimator), HOST_FIELD(m_eventOnPickupGrab), HOST_FIELD(m_eventOnPickupRelease),
              HOST_FIELD(m_eventOnPickupUseDown), HOST_FIELD(m_eventOnPickupUseUp), HOST_FIELD(m_enableRespawn),
              HOST_FIELD(m_respawnDelaySeconds), HOST_OPERATION(SetIsPaused), HOST_OPERATION(CheckGrab),
              HOST_OPERATION(CheckUngrab), HOST_OPERATION(SetUngrab), HOST_OPERATION(SetUseDown),
              HOST_OPERATION(SetUseUp), HOST_OPERATION(ThrowRigidbody), HOST_OPERATION(Respawn))

    using HandType = Platform::VRDefine::HandType;
    using Interactions = Host::Observable<EventArgsInteract>;

public:
    /// What a release does: the entity flies on with the speed of the hand, or is back at its respawn pose at once.
    HOST_INNER_ENUM(ReleaseModeType, Throw, Respawn)

    // ---- Who holds it ----

    bool IsGrabbed() const { return m_grabSourceArgs.has_value(); }

    /// The hand collider or laser that holds the entity, and its hand. Empty and `None` while the entity is not held.
    Host::Ref<Host::Component> GrabSource() const;
    HandType GrabSourceHandType() const { return m_grabSourceHandType; }

    /// Whether this hand holds any pickup.
    static bool IsAnyHeldBy(HandType hand);

    /// Publish the interactor that holds, or has released, the entity. Complete when the addon is destroyed.
    Interactions OnPickupGrabAsObservable() { return StreamOf(m_eventOnPickupGrab); }
    Interactions OnPickupReleaseAsObservable() { return StreamOf(m_eventOnPickupRelease); }
    Interactions OnPickupUseDownAsObservable() { return StreamOf(m_eventOnPickupUseDown); }
    Interactions OnPickupUseUpAsObservable() { return StreamOf(m_eventOnPickupUseUp); }

    // ---- Settings ----

    /// The trigger whose interactors may grab. It is read once, when both the addon and the engine are ready.
    const Host::Ref<InteractionTrigger>& TargetTrigger() const { return m_targetTrigger; }
    void SetTargetTrigger(const Host::Ref<InteractionTrigger>& trigger) { m_targetTrigger = trigger; }

    /// The point of the entity that goes into the hand: the authored one, else the entity's origin.
    Host::Ref<Host::Transform> PivotGrip() const { return m_pivotOverrideGrip ? m_pivotOverrideGrip : Place(); }

    /// While paused, the entity does not follow the hand and the respawn countdown stands still.
    void SetIsPaused(bool isPaused) { m_isPaused = isPaused; }

    // ---- The steps that the buttons trigger. Code may call them too ----

    /// Finds the first interactor of this hand that is on the trigger.
    bool TryGetGrabHand(HandType hand, EventArgsInteract& args) const;

    /// `CheckGrab` grabs the entity if this hand is on the trigger. `CheckUngrab` releases it if this hand holds it.
    void CheckGrab(HandType hand);
    void CheckUngrab(HandType hand);

    /// Makes `hand` hold the entity. An entity that is held already is released first, as by `SetUngrab`.
    void SetGrab(HandType hand, EventArgsInteract args);

    /// These three do nothing while the entity is not held. `SetUngrab` also ends a use, as by `SetUseUp`.
    void SetUngrab();
    void SetUseDown();
    void SetUseUp();

    /// Throws the entity: gives its body the velocity and spin of its recent movement. Does nothing if it has no body
    /// or a kinematic one.
    void ThrowRigidbody();

    /// Moves the entity back to where it was created, and stops its body. Does nothing unless `m_enableRespawn` is set.
    void Respawn();

private:
    void OnAwake() override;
    void OnEntityReset() override {}
    void OnEntityDestroyed() override {}
    void OnFrame() override;

    Interactions StreamOf(InteractorEvent& event) const { return event.AsObservable().TakeUntilDestroyed(this); }
    void OnVelinReady();
    void FollowTrigger();
    void FollowUseButton(HandType hand);
    void FollowHand();
    bool HasFreeBody() const;
    void StopBody();

    Host::Ref<InteractionTrigger> m_targetTrigger;
    ReleaseModeType m_releaseMode = ReleaseModeType::Throw;
    float m_throwThreshould = 1;        // metres per second; a throw at least this fast is amplified
    float m_throwSpeedMultiply = 1.5f;  // by this factor
    Host::Ref<Host::Transform> m_pivotOverrideGrip;
    Host::Ref<VelocityEstimatorAdvanced> m_estimator;  // when unset, one is added
    InteractorEvent m_eventOnPickupGrab;
    InteractorEvent m_eventOnPickupRelease;
    InteractorEvent m_eventOnPickupUseDown;
    InteractorEvent m_eventOnPickupUseUp;
    bool m_enableRespawn = false;
    float m_respawnDelaySeconds = 0.05f;  // of game time, from each release

    Host::Ref<Host::Body> m_rigidBody;
    std::vector<EventArgsInteract> m_componentsPointing;  // in the order in which they entered the trigger
    std::optional<EventArgsInteract> m_grabSourceArgs;
    Host::Ref<Host::Transform> m_grabSourcePivot;
    HandType m_grabSourceHandType = HandType::None;
    Host::SubscriptionGroup m_useButton;
    bool m_isUsing = false;
    Host::Pose m_initialPose;  // in the world
    Host::PlayTime m_playTime;
    std::optional<float> m_respawnDelayTime;  // seconds until it respawns; absent when that is not due
    bool m_isPaused = false;

    static inline std::vector<Host::Ref<EntityAddonPickup>> s_held;
};

}  // namespace Fennic::Velin
