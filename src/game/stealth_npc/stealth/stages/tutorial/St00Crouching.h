// The pieces with which a stage teaches the player to crouch: a low passage, and sequences that comment on his stance.
#pragma once

#include "host/objects/Component.h"
#include "host/physics/ContactReceiver.h"

namespace Fennic::Velin {
class BaseSequenceComponent;
}

namespace Fennic::Solvane::Stealth {

class StealthPlayer;

/// While the player is inside the trigger on its object, the crouch button cannot raise his view. Several of them can
/// make up one passage.
class St00CrouchAreaTrigger final : public Host::Component, public Host::ContactReceiver {
    HOST_TYPE(St00CrouchAreaTrigger, Host::Component, HOST_FIELD(m_isAreaEnter))

public:
    bool IsAreaEnter() const { return m_isAreaEnter; }

private:
    void OnEntered(const Host::Ref<Host::Collider>& other) override;
    void OnLeft(const Host::Ref<Host::Collider>& other) override;
    void OnDisabled() override { SetIsInside(false); }
    void SetIsInside(bool isInside);

    static inline int s_enteredAreas = 0;

    bool m_isAreaEnter = false;
    Host::Ref<Host::Transform> m_playerTransform;
};

/// Plays one of two sequences on request, by whether the player crouches.
class St00CrouchDetector final : public Host::Component {
    HOST_TYPE(St00CrouchDetector, Host::Component, HOST_FIELD(m_crouchSequence), HOST_FIELD(m_standSequence),
              HOST_OPERATION(Play))

public:
    void Play();

private:
    Host::Ref<Velin::BaseSequenceComponent> m_crouchSequence;
    Host::Ref<Velin::BaseSequenceComponent> m_standSequence;
};

/// Bars a low passage to a player who stands, and comments when he crouches or stands up in it.
class St00CrouchEvent final : public Host::Component {
    HOST_TYPE(St00CrouchEvent, Host::Component, HOST_FIELD(m_crouchSequence), HOST_FIELD(m_standSequence),
              HOST_FIELD(m_player), HOST_FIELD(m_trigger), HOST_FIELD(m_collider), HOST_OPERATION(EnableCrouchSequence))

public:
    /// From now on, the next crouch plays the crouch sequence. That happens only once.
    void EnableCrouchSequence() { m_canPlayCrouchSequence = true; }

private:
    void OnFixedStep() override;

    Host::Ref<Velin::BaseSequenceComponent> m_crouchSequence;  // optional
    Host::Ref<Velin::BaseSequenceComponent> m_standSequence;   // optional; once for each visit to the area
    Host::Ref<StealthPlayer> m_player;
    Host::Ref<St00CrouchAreaTrigger> m_trigger;
    Host::Ref<Host::Collider> m_collider;  // the bar

    bool m_canPlayCrouchSequence = false;
    bool m_crouchSequencePlayed = false;
    bool m_standSequencePlayed = false;
};

}  // namespace Fennic::Solvane::Stealth
