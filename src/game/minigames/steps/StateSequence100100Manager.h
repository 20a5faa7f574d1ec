// A small state machine for a scene: a fixed chain of three steps. Each step shows and hides objects, plays sequences
// at its start and its end, gives hints after a while, and ends when its condition becomes true:
//
//     { "$type": "StateSequence100100Manager",
//       "m_accept_1": { "OnStart": "#greeting", "UseFinishCondition": true, "FinishCondition": { "Comparisons": [...] },
//                       "Hints": [ { "Delay": 20, "OnHint": "#hint" } ] }, ... }
//     "m_eventOnReady": [ { "to": "#steps", "call": "StartSequence" } ]
//
// The component itself changes no switches or variables; only its sequences do.
#pragma once

#include "engine/core/values/ParamConditions.h"
#include "host/frame/PlayTime.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"

#include <vector>

namespace Fennic::Velin {
class BaseSequenceComponent;
}

namespace Fennic::Solvane::StateSequence {

/// The base class of such state machines.
class StateSequenceManager : public Host::Component {
    HOST_TYPE(StateSequenceManager, Host::Component)

protected:
    StateSequenceManager() = default;
};

/// The phase of a step: its start sequence is playing, it waits for its condition, or its end sequence is playing.
HOST_ENUM(ElementState, PreStart, Playing, Finished)

struct HintSequences {
    HOST_TYPE(HintSequences, void, HOST_FIELD(Delay), HOST_FIELD(OnHint))

public:
    float Delay = 0;  // seconds from the end of the step's start sequence to the hint; 0 for no hint
    Host::Ref<Velin::BaseSequenceComponent> OnHint;
};

/// One step. Each of its sequences and objects may be empty.
struct StateSequenceElement {
    HOST_TYPE(StateSequenceElement, void, HOST_FIELD(OnStart), HOST_FIELD(OnEnd), HOST_FIELD(UseFinishCondition),
              HOST_FIELD(FinishCondition), HOST_FIELD(DeactivateObjects), HOST_FIELD(ActiveObjects),
              HOST_FIELD(DeactivateObjectsOnEnd), HOST_FIELD(ActiveObjectsOnEnd), HOST_FIELD(Hints))

public:
    using Objects = std::vector<Host::Ref<Host::SceneObject>>;

    Host::Ref<Velin::BaseSequenceComponent> OnStart;
    Host::Ref<Velin::BaseSequenceComponent> OnEnd;
    bool UseFinishCondition = false;  // if false, the step only ends when `FinishState` is called
    Velin::ParamConditions FinishCondition;
    Objects DeactivateObjects;  // these two lists are applied before `OnStart`
    Objects ActiveObjects;
    Objects DeactivateObjectsOnEnd;  // these two lists are applied before `OnEnd`
    Objects ActiveObjectsOnEnd;
    std::vector<HintSequences> Hints;
};

class StateSequence100100Manager final : public StateSequenceManager {
    HOST_TYPE(StateSequence100100Manager, StateSequenceManager, HOST_FIELD(m_onInitialize), HOST_FIELD(m_accept_1),
              HOST_FIELD(m_accept_2), HOST_FIELD(m_openSequence), HOST_OPERATION(StartSequence),
              HOST_OPERATION(FinishState))

    using Token = Host::CancellationToken;
    using Step = const StateSequenceElement*;  // points to one of the three steps below; null for none

public:
    /// Plays the initial sequence and starts the first step. A second call starts again. Does nothing while the object
    /// is inactive.
    void StartSequence();
    Host::Task<> ExecuteSequences(Token token);

    /// Waits until no normal sequence plays, ends the current step, and starts `next`. Does nothing while another
    /// change is under way.
    Host::Task<> ChangeSequence(Step next, Token token);

    /// Ends the current step, whatever its condition says, and starts the next one.
    void FinishState() { ChangeSequence(GetNextState(), Lifetime()).Forget(); }

    /// Returns the step after the current one. Null if that is the last one, or if there is no current step.
    Step GetNextState() const;

    /// Show or hide objects. An object that stands for an entity is spawned or despawned; any other is activated or
    /// deactivated.
    static void ActivateObjects(const StateSequenceElement::Objects& objects) { Show(objects, true); }
    static void DeActivateObjects(const StateSequenceElement::Objects& objects) { Show(objects, false); }

protected:
    void OnFrame() override;

private:
    static void Show(const StateSequenceElement::Objects& objects, bool isShown);

    Host::Ref<Velin::BaseSequenceComponent> m_onInitialize;
    StateSequenceElement m_accept_1;
    StateSequenceElement m_accept_2;
    StateSequenceElement m_openSequence;

    Step m_currentSequence = nullptr;
    float m_currentStateTime = 0;  // seconds for which the current step has been playing, without pauses
    Host::PlayTime m_playTime;     // since that step began
    ElementState m_currentElementState = ElementState::PreStart;
    bool m_isChanging = false;
};

}  // namespace Fennic::Solvane::StateSequence
