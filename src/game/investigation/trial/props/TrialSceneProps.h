// Small things for the scenes around a trial: a ghost hand that shows a move, a gramophone, and a vase that breaks.
// content/showroom/hearing/ wires them up.
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/physics/ContactReceiver.h"
#include "host/tweens/Tween.h"

namespace Host {
class Interactable;
}

namespace Fennic::Solvane::Interaction {
class ClankIndicator;
}

namespace Fennic::Velin {
class BaseSequenceComponent;
class LoadGlobalPropComponent;
}  // namespace Fennic::Velin

namespace Fennic::Velin::Props::Inspection {

/// A ghost hand that shows the same downward move again and again, until a hand has come to the thing that it means.
class TrialPanelCrash final : public Host::Component {
    HOST_TYPE(TrialPanelCrash, Host::Component, HOST_FIELD(m_interactable), HOST_FIELD(m_ghostHand), HOST_FIELD(m_endY),
              HOST_FIELD(m_moveDuration), HOST_FIELD(m_ease), HOST_FIELD(m_delayDuration),
              HOST_FIELD(m_enabledGhostHand), HOST_OPERATION(StartGhostHand), HOST_OPERATION(DisappearGhostHand),
              HOST_OPERATION(KillSequence))

public:
    /// Does nothing once the thing has been hovered.
    void StartGhostHand();
    void DisappearGhostHand();

    /// Stops the hand where it is.
    void KillSequence() { m_sequence.Kill(); }

protected:
    void OnCreated() override;

private:
    Host::Ref<Host::Interactable> m_interactable;
    Host::Ref<Host::Transform> m_ghostHand;
    float m_endY = 0;  // its local height at the end of the move
    float m_moveDuration = 0;
    Host::Ease m_ease = Host::Ease::Linear;
    float m_delayDuration = 0;  // seconds before each move
    bool m_enabledGhostHand = true;

    Host::Tween m_sequence;
    glm::vec3 m_initPos{0};
};

/// Spins a record about its own up axis for a while, each time it is made rotatable.
class TrialGramophoneRecordRotate final : public Host::Component {
    HOST_TYPE(TrialGramophoneRecordRotate, Host::Component, HOST_FIELD(m_playTime), HOST_FIELD(m_record),
              HOST_FIELD(m_rotateSpeed), HOST_OPERATION(SetRotatable))

public:
    bool Rotatable() const { return m_isRotatable; }
    void SetRotatable(bool isRotatable) { m_isRotatable = isRotatable; }

protected:
    void OnFrame() override;

private:
    float m_playTime = 0;  // seconds
    Host::Ref<Host::SceneObject> m_record;
    float m_rotateSpeed = 0;  // degrees per second

    bool m_isRotatable = false;
    float m_timer = 0;
};

/// Plays a sequence when a crank has been turned far enough, in either direction. Without a sequence it does nothing.
class TrialGramophoneChecker final : public Host::Component {
    HOST_TYPE(TrialGramophoneChecker, Host::Component, HOST_FIELD(m_clankRotateTriggerAngle), HOST_FIELD(m_clank),
              HOST_FIELD(m_sequence), HOST_FIELD(m_record), HOST_FIELD(OnUpdate), HOST_FIELD(IsRetryable))

public:
    Host::AuthoredEvent<float> OnUpdate;  // in each frame until it plays: the share of the angle, from 0 to 1
    bool IsRetryable = false;             // plays again after each further angle; otherwise once for each enabling

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    float m_clankRotateTriggerAngle = 540;  // degrees
    Host::Ref<Solvane::Interaction::ClankIndicator> m_clank;
    Host::Ref<BaseSequenceComponent> m_sequence;
    Host::Ref<TrialGramophoneRecordRotate> m_record;  // may be left out

    bool m_clankTriggered = false;
    float m_baseRotate = 0;  // the crank's angle from which the turning counts
};

/// A trigger that notices a falling vase. It puts the broken one on the floor below, which has to lie on the layer
/// "Environment" within a metre, and plays a sequence. Nothing happens while a normal sequence plays.
class TrialVaseHitCheck final : public Host::Component, public Host::ContactReceiver {
    HOST_TYPE(TrialVaseHitCheck, Host::Component, HOST_FIELD(Target), HOST_FIELD(BrokenVase), HOST_FIELD(Sequence),
              HOST_FIELD(m_onComplete))

public:
    Host::Ref<Host::Collider> Target;               // of the vase
    Host::Ref<LoadGlobalPropComponent> BrokenVase;  // is skipped until it has loaded
    Host::Ref<BaseSequenceComponent> Sequence;

protected:
    void OnEntered(const Host::Ref<Host::Collider>& other) override;

private:
    Host::AuthoredEvent<> m_onComplete;
};

}  // namespace Fennic::Velin::Props::Inspection
