// A step machine that a scene carries for itself: a fixed chain of three steps. Each step shows and hides objects,
// plays sequences at its start and its end, gives hints after a while, and ends when its condition comes true:
//
//     { "$type": "StateSequence100100Manager",
//       "m_accept_1": { "OnStart": "#greeting", "UseFinishCondition": true, "FinishCondition": { "Comparisons": [...] },
//                       "Hints": [ { "Delay": 20, "OnHint": "#hint" } ] }, ... }
//     "m_eventOnReady": [ { "to": "#steps", "call": "StartSequence" } ]
//
// The machine writes no switch or variable itself; its sequences do.
#pragma once

#include "engine/core/values/ParamConditions.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"

#include <vector>

namespace Fennic::Velin {
class BaseSequenceComponent;
}

namespace Fennic::Solvane::StateSequence {

/// The base of the step machines.
class StateSequenceManager : public Host::Component {
    HOST_TYPE(StateSequenceManager, Host::Component)

protected:
    StateSequenceManager() = default;
};

/// Where a step stands: its start sequence plays, it waits for its condition, or its end sequence plays.
HOST_ENUM(ElementState, PreStart, Playing, Finished)

struct HintSequences {
    HOST_TYPE(HintSequences, void, HOST_FIELD(Delay), HOST_FIELD(OnHint))

public:
    float Delay = 0;  // seconds from the end of the step's start sequence; at 0 the hint never plays
    Host::Ref<Velin::BaseSequenceComponent> OnHint;
};

/// One step. Any of its sequences and objects may be missing.
struct StateSequenceElement {
    HOST_TYPE(StateSequenceElement, void, HOST_FIELD(OnStart), HOST_FIELD(OnEnd), HOST_FIELD(UseFinishCondition),
              HOST_FIELD(FinishCondition), HOST_FIELD(DeactivateObjects), HOST_FIELD(ActiveObjects),
              HOST_FIELD(DeactivateObjectsOnEnd), HOST_FIELD(ActiveObjectsOnEnd), HOST_FIELD(Hints))

public:
    using Objects = std::vector<Host::Ref<Host::SceneObject>>;

    Host::Ref<Velin::BaseSequenceComponent> OnStart;
    Host::Ref<Velin::BaseSequenceComponent> OnEnd;
    bool UseFinishCondition = false;  // without it the step never ends by itself
    Velin::ParamConditions FinishCondition;
    Objects DeactivateObjects;  // these two before `OnStart`
    Objects ActiveObjects;
    Objects DeactivateObjectsOnEnd;  // these two before `OnEnd`
    Objects ActiveObjectsOnEnd;
    std::vector<HintSequences> Hints;
};

class StateSequence100100Manager final : public StateSequenceManager {
    HOST_TYPE(StateSequence100100Manager, StateSequenceManager, HOST_FIELD(m_onInitialize), HOST_FIELD(m_accept_1),
              HOST_FIELD(m_accept_2), HOST_FIELD(m_openSequence), HOST_OPERATION(StartSequence),
              HOST_OPERATION(FinishState))

    using Token = Host::CancellationToken;
    using Step = const StateSequenceElement*;  // one of the three members, or null for none

public:
    /// Plays the initial sequence and begins the chain, also a second time. Does nothing while the object is inactive.
    void StartSequence();
    Host::Task<> ExecuteSequences(Token token);

    /// Waits until no normal sequence plays, ends the current step, and starts `next`. Does nothing while another
    /// change is under way.
    Host::Task<> ChangeSequence(Step next, Token token);

    /// Changes to the step after the current one, whatever the condition says.
    void FinishState() { ChangeSequence(GetNextState(), Lifetime()).Forget(); }

    /// Null after the last step, and without a current one.
    Step GetNextState() const;

    /// These spawn and despawn an object that stands for an entity. A world object, and any other, is switched.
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
    float m_currentStateTime = 0;  // seconds for which the current step has been playing
    ElementState m_currentElementState = ElementState::PreStart;
    bool m_isChanging = false;
};

}  // namespace Fennic::Solvane::StateSequence
