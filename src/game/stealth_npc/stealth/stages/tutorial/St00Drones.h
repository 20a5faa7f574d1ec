// The drones of a teaching stage, and the areas that they guard. One is the sentry of DroneMovement.h. The other bars a
// way until a noise draws it off; its chart needs the bool "IsMoving" and the trigger "Shoot".
//
// An area goes beside its trigger, and switches that trigger on only while it would notice the player.
#pragma once

#include "game/stealth_npc/stealth/stages/TimedTurn.h"
#include "host/physics/ContactReceiver.h"

namespace FNSound {
class FNSSource;
}

namespace Fennic::Velin {
class BaseSequenceComponent;
class ObjectReferenceResolverSceneProp;
}  // namespace Fennic::Velin

namespace Fennic::Solvane::Stealth {

class DroneMovement;
class EnemyAttack;
class StealthPlayer;
class StealthSound;
class StealthSoundListener;

/// Lets its drone attack the player when he enters, and plays a sequence. While that plays, the area does not react.
class BaseSt00DroneArea : public Host::Component, public Host::ContactReceiver {
    HOST_TYPE(BaseSt00DroneArea, Host::Component, HOST_FIELD(m_sequence), HOST_FIELD(m_collider))

private:
    virtual bool IsWatched() const = 0;
    virtual void Attack() = 0;

    void OnFixedStep() override;
    void OnEntered(const Host::Ref<Host::Collider>& other) override;

    Host::Ref<Velin::BaseSequenceComponent> m_sequence;
    Host::Ref<Host::Collider> m_collider;
};

/// The area of a sentry.
class St00Drone01Area final : public BaseSt00DroneArea {
    HOST_TYPE(St00Drone01Area, BaseSt00DroneArea, HOST_FIELD(m_droneMovement), HOST_FIELD(m_target),
              HOST_FIELD(m_checkLookTarget), HOST_FIELD(m_dontDetectWhenRotating), HOST_FIELD(m_dontDetectWhenCrouch),
              HOST_FIELD(m_stealthPlayer))

private:
    bool IsWatched() const override;
    void Attack() override;

    Host::Ref<DroneMovement> m_droneMovement;
    Host::Ref<Host::Transform> m_target;
    bool m_checkLookTarget = false;  // the area is watched only while `m_target` is the drone's look target
    bool m_dontDetectWhenRotating = false;
    bool m_dontDetectWhenCrouch = false;
    Host::Ref<StealthPlayer> m_stealthPlayer;
};

/// Sorts the noises of an ordinary listener by where they were made.
class St00Drone03SoundListener final : public Host::Component {
    HOST_TYPE(St00Drone03SoundListener, Host::Component, HOST_FIELD(m_soundListener), HOST_FIELD(m_cyllinderCollider),
              HOST_FIELD(m_detectAreaCollider), HOST_FIELD(m_soundSource), HOST_FIELD(m_resolver))

public:
    /// Noises inside one of the two colliders, and all others.
    Host::Observable<Host::Ref<StealthSound>> OnSoundListenedAsObservable() const { return m_subjectListened; }
    Host::Observable<Host::Unit> OnSoundListenFailedAsObservable() const { return m_subjectFailed; }

private:
    void OnCreated() override;
    void Sort(const Host::Ref<StealthSound>& sound);

    Host::Ref<StealthSoundListener> m_soundListener;
    Host::Ref<Host::Collider> m_detectAreaCollider;

    // A noise in this collider is a hit: it plays the sound, and fires the trigger "Hit" of the entity's animator.
    Host::Ref<Host::Collider> m_cyllinderCollider;
    Host::Ref<FNSound::FNSSource> m_soundSource;
    Host::Ref<Velin::ObjectReferenceResolverSceneProp> m_resolver;

    Host::Subject<Host::Ref<StealthSound>> m_subjectListened;
    Host::Subject<Host::Unit> m_subjectFailed;
};

/// Turns to the first noise that its listener accepts, flies there, and stays.
class St00Drone03Movement final : public Host::Component {
    HOST_TYPE(St00Drone03Movement, Host::Component, HOST_FIELD(m_moveSequence), HOST_FIELD(m_failedSequence),
              HOST_FIELD(m_rotateDuration), HOST_FIELD(m_moveDuration), HOST_FIELD(m_listenInterval),
              HOST_FIELD(m_enemyAttack), HOST_FIELD(m_shootTarget), HOST_FIELD(m_soundListener), HOST_FIELD(m_animator),
              HOST_OPERATION(Shoot))

public:
    HOST_INNER_ENUM(DroneState, Idle, Looking, Moving, End)

    DroneState State() const { return m_state; }

    /// Fires at `m_shootTarget`, unless something is in the way.
    void Shoot();

private:
    void OnCreated() override;
    void OnFrame() override;
    void Follow(const StealthSound& sound);
    void Ignore();

    Host::Ref<Velin::BaseSequenceComponent> m_moveSequence;    // optional
    Host::Ref<Velin::BaseSequenceComponent> m_failedSequence;  // optional; for a noise in the wrong place
    float m_rotateDuration = 0;                                // in seconds, as the next two
    float m_moveDuration = 0;
    float m_listenInterval = 0;  // the least time between two failed sequences, and before the first
    Host::Ref<EnemyAttack> m_enemyAttack;
    Host::Ref<Host::Transform> m_shootTarget;
    Host::Ref<St00Drone03SoundListener> m_soundListener;
    Host::Ref<Host::StateAnimator> m_animator;

    DroneState m_state = DroneState::Idle;
    glm::vec3 m_targetPosition{0};
    TimedTurn m_turn;
    glm::vec3 m_startPosition{0};
    float m_startMoveTime = 0;
    float m_lastListenTime = 0;
};

/// The area of the listening drone. It is watched until the drone hears something.
class St00Drone03Area final : public BaseSt00DroneArea {
    HOST_TYPE(St00Drone03Area, BaseSt00DroneArea, HOST_FIELD(m_droneMovement))

private:
    bool IsWatched() const override { return m_droneMovement->State() == St00Drone03Movement::DroneState::Idle; }
    void Attack() override { m_droneMovement->Shoot(); }

    Host::Ref<St00Drone03Movement> m_droneMovement;
};

}  // namespace Fennic::Solvane::Stealth
