// The player as the guards perceive him: a centre that follows his head, footsteps that they can hear, and his health.
// Start from the template "Stealth/Run".
//
// Shots hit the solid collider `m_colliderHead`. Give it, the shots and the guards a layer each, and keep the layer
// "Player" apart from the first two. Otherwise the collider pushes the player about, and his capsule catches the shots.
#pragma once

#include "game/stealth_npc/stealth/run/IStealthGameManager.h"
#include "game/stealth_npc/stealth/run/IStealthPlayer.h"
#include "host/animation/clips/Curve.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/physics/ContactReceiver.h"

namespace Fennic {
class VelocityEstimatorAdvanced;
}

namespace Fennic::Solvane::Stealth {

class PlayerDamageEffect;
class StealthPlayerVignette;
class StealthSound;

class StealthPlayer final : public Host::Component, public IStealthPlayer {
    HOST_TYPE(StealthPlayer, Host::Component, HOST_FIELD(m_transformCenter), HOST_FIELD(m_playerDamageEffect),
              HOST_FIELD(m_soundDamage), HOST_FIELD(m_vignette), HOST_FIELD(m_enableFootstep),
              HOST_FIELD(m_transformFoot), HOST_FIELD(m_soundFootstep), HOST_FIELD(m_footstepMaxVelocity),
              HOST_FIELD(m_footstepFrequency), HOST_FIELD(m_curveFootstepFrequency), HOST_FIELD(m_footstepRange),
              HOST_FIELD(m_curveFootstepRange), HOST_FIELD(m_footstepVolume), HOST_FIELD(m_curveFootstepVolume),
              HOST_FIELD(m_colliderHead), HOST_FIELD(m_heightOffset), HOST_FIELD(m_healthMax),
              HOST_INJECT(m_stealthGameManager), HOST_OPERATION(Damage), HOST_OPERATION(Respawn),
              HOST_OPERATION(OnStartStealth))

public:
    bool IsCrouch() const override { return m_isCrouch; }
    const Host::Ref<Host::Transform>& TransformCenter() const override { return m_transformCenter; }
    Host::Ref<Host::Transform> SightTransform() const override { return m_transformCenter; }
    Host::Ref<Host::SceneObject> gameObject() const override { return Self(); }
    Host::Ref<Host::Transform> MyTransform() const { return Place(); }

    /// Publishes the remaining health after each hit, except for the one that kills him.
    Host::Observable<int> OnDamagedAsObservable() const { return m_subjectOnDamaged; }
    Host::Observable<Host::Unit> OnDiedAsObservable() const override { return m_subjectOnDied; }

    /// Does nothing while he is dead.
    void Damage(int damage);

    /// Both restore his health, as the start of a run does. The vignette stays until its component is disabled.
    void Respawn() { m_health = m_healthMax; }
    void OnStartStealth() { Respawn(); }

private:
    void OnStarted() override;
    void OnFrame() override;
    void FollowTheRig();
    void MakeFootsteps();

    Host::Ref<Host::Transform> m_transformCenter;
    float m_heightOffset = 0.5f;  // the height of the centre above the head, in metres
    Host::Ref<Host::Collider> m_colliderHead;

    int m_healthMax = 3;
    Host::Ref<PlayerDamageEffect> m_playerDamageEffect;  // optional
    Host::Ref<StealthSound> m_soundDamage;
    Host::Ref<StealthPlayerVignette> m_vignette;

    // Steps. Each curve scales the value before it, over his speed as a share of `m_footstepMaxVelocity`.
    bool m_enableFootstep = false;
    Host::Ref<Host::Transform> m_transformFoot;  // follows his feet
    Host::Ref<StealthSound> m_soundFootstep;     // on the object of `m_transformFoot`, or below it
    float m_footstepMaxVelocity = 1;             // in metres per second; at 0 he makes no steps
    float m_footstepFrequency = 1;               // in steps per second
    Host::Curve m_curveFootstepFrequency;
    float m_footstepRange = 6;  // in metres
    Host::Curve m_curveFootstepRange;
    float m_footstepVolume = 1;
    Host::Curve m_curveFootstepVolume;

    Host::Ref<IStealthGameManager> m_stealthGameManager;
    Host::Ref<VelocityEstimatorAdvanced> m_velocityEstimatorFoot;
    int m_health = 0;
    bool m_isCrouch = false;
    float m_valueNextFootstep = 0;  // a step is due at 1
    Host::Subject<Host::Unit> m_subjectOnDied;
    Host::Subject<int> m_subjectOnDamaged;
};

/// Tells a shot whose collider it has struck.
class StealthCollider final : public Host::Component {
    HOST_TYPE(StealthCollider, Host::Component, HOST_FIELD(Parent))

public:
    Host::Ref<Host::Component> Parent;
};

/// Marks the collider by which areas recognise the player.
class StealthPlayerCollider final : public Host::Component {
    HOST_TYPE(StealthPlayerCollider, Host::Component, HOST_FIELD(m_player))

public:
    /// Returns the marker on the collider's object. Empty for a collider that is not the player's.
    static Host::Ref<StealthPlayerCollider> On(const Host::Ref<Host::Collider>& collider);

    const Host::Ref<StealthPlayer>& Player() const { return m_player; }

private:
    Host::Ref<StealthPlayer> m_player;
};

/// Raises its event each time the player enters the trigger on its object.
class AreaEventEmitter final : public Host::Component, public Host::ContactReceiver {
    HOST_TYPE(AreaEventEmitter, Host::Component, HOST_FIELD(m_eventOnHit))

private:
    void OnEntered(const Host::Ref<Host::Collider>& other) override;

    Host::AuthoredEvent<> m_eventOnHit;
};

/// Tells content what happens to the player.
class PlayerEventEmitter final : public Host::Component {
    HOST_TYPE(PlayerEventEmitter, Host::Component, HOST_FIELD(m_stealthPlayer), HOST_FIELD(m_eventsOnDamage),
              HOST_FIELD(m_eventsOnDied), HOST_FIELD(m_eventOnCrouch), HOST_FIELD(m_eventOnStand))

private:
    void OnCreated() override;
    void OnStarted() override { m_prevIsCrouch = m_stealthPlayer->IsCrouch(); }
    void OnFrame() override;

    Host::Ref<StealthPlayer> m_stealthPlayer;
    Host::AuthoredEvent<int> m_eventsOnDamage;  // passes the health that is left
    Host::AuthoredEvent<> m_eventsOnDied;
    Host::AuthoredEvent<> m_eventOnCrouch;
    Host::AuthoredEvent<> m_eventOnStand;
    bool m_prevIsCrouch = false;
};

}  // namespace Fennic::Solvane::Stealth
