/*
 * Checks the components that carry values between a sequence and the objects around it: emitters
 * that push a switch, a variable or a named event into the sequence and report what it writes, and
 * filters that turn a value into one of two calls. The scene is wired in JSON: the switch emitter
 * calls the fork, which notes "on" or "off", and the judge compares variable 1 with 5. MachineRig
 * adds listeners to the other two emitters, so the order of events can be read from the shared
 * trace.
 */
#include "engine/scenes/wiring/BaseSequenceEventEmitter.h"

#include "engine/scenes/SceneRig.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/scenes/wiring/BaseEventFilter.h"
#include "host/objects/Destruction.h"

namespace Fennic::Velin {
namespace {

/// A sequence that waits for its switch 1, its variable 1 and the event "Go", and then answers with all three.
const std::string Machine = R"(, {"$name": "Machine", "$id": "machine", "$components": [
    {"$type": "SequenceComponentEmbed", "m_processParallelly": true, "m_commands": [
        {"$type": "CommandWaitState", "Target": {"StateType": "Switch", "SourceType": "Processor", "Index": 1}, "Source": {"Index": 1}},
        {"$type": "CommandWaitState", "Target": {"SourceType": "Processor", "Index": 1}, "Source": {"Index": 5}},
        {"$type": "CommandSequenceCustomEvent", "EventName": "Go", "ProcessMode": "Wait"},
        {"$type": "CommandStateWrite", "Target": {"StateType": "Switch", "SourceType": "Processor", "Index": 1}},
        {"$type": "CommandStateWrite", "Target": {"SourceType": "Processor", "Index": 2}, "Source": {"Index": 6}},
        {"$type": "CommandStateWrite", "Target": {"SourceType": "Processor", "Index": 1}, "Source": {"Index": 7}},
        {"$type": "CommandSequenceCustomEvent", "EventName": "go", "ValueInput": {"Index": 8}},
        {"$type": "CommandSequenceCustomEvent", "EventName": "Go", "ValueInput": {"Index": 9}}]}],
    "$children": [{"$name": "Wires", "$id": "wires", "$components": [
        {"$type": "SequenceEventEmitterStateSwitch", "m_targetIndex": 1, "m_eventOnEmit": [{"to": "#fork", "call": "Run", "pass": true}]},
        {"$type": "SequenceEventEmitterStateVariable", "m_targetIndex": 1},
        {"$type": "SequenceEventEmitterCustom", "m_targetEventName": "Go"}]}]},
    {"$id": "fork", "$components": [{"$type": "EventFilterBoolean", "m_eventOnTrue": )" +
                            Notes("on") + R"(, "m_eventOnFalse": )" + Notes("off") + R"(}]},
    {"$name": "Judge", "$components": [{"$type": "EventFilterVelinConditional", "m_processorSource": "#machine",
        "m_evaluateCondition": {"Comparisons": [{"ConditionLeft": {"SourceType": "Processor", "Index": 1}, "ConditionRight": {"Index": 5}}]},
        "m_eventOnEvaluate": [{"to": "#fork", "call": "Run", "pass": true}], "m_eventOnTrue": )" +
                            Notes("five") + R"(, "m_eventOnFalse": )" + Notes("other") + "}]}";

struct MachineRig : SceneRig {
    // The listeners can be added here because the fields below are initialised before this body
    // runs. AddTo ties a listener to the emitter it listens to.
    MachineRig() : SceneRig({.scenes = {{"Shop", Descriptor("SceneDescriptorEvent") + Machine}}}) {
        const auto note = [](int value) { trace += fmt::format("{} ", value); };
        variable->EventOnEventReceived().Add(note).AddTo(&*variable);
        custom->EventOnEventReceived().Add(note).AddTo(&*custom);
    }

    // Has to stay the first field: fields are initialised in the order of their declaration, and
    // the lookups below need the objects of this scene.
    Host::Ref<BaseSceneDescriptor> shop = Enter("Shop");
    Host::Ref<BaseSequenceComponent> sequence = Find("Machine")->Get<BaseSequenceComponent>();
    Host::Ref<SequenceEventEmitterStateSwitch> flag = Find("Wires")->Get<SequenceEventEmitterStateSwitch>();
    Host::Ref<SequenceEventEmitterStateVariable> variable = Find("Wires")->Get<SequenceEventEmitterStateVariable>();
    Host::Ref<SequenceEventEmitterCustom> custom = Find("Wires")->Get<SequenceEventEmitterCustom>();
};

TEST(SequenceEventEmitters, CarryChangesIntoAPlayingSequenceAndOutOfIt) {
    MachineRig rig;
    // A fresh switch is already off, so this is no change and leaves no "off" in the trace.
    rig.flag->EmitProcessorEvent(false);
    const auto play = rig.sequence->PlayAsync();
    // The second round sends the same values again and must add nothing: the trace holds "on 5"
    // once. The sequence goes on waiting, as the event "Go" has not come.
    for (int round = 0; round < 2; ++round) {
        rig.flag->EmitProcessorEvent(true);
        rig.variable->EmitProcessorEvent(5);
        rig.world.Run(8);
    }
    EXPECT_EQ(TakeTrace(), "on 5");

    // The 1 is this event itself, which ends the wait. The sequence then turns the switch off,
    // writes 7 to variable 1 and sends "Go" with 9. Writing 6 to variable 2 is not reported, as
    // the emitter watches variable 1, and neither is "go" with 8, since event names are
    // case-sensitive.
    rig.custom->EmitProcessorEvent(1);
    rig.Finish(play);
    EXPECT_EQ(TakeTrace(), "1 off 7 9");

    // Only the sequence component goes; the emitters live on a child object and survive. Without a
    // sequence, an emitter does not even call its own listeners.
    Host::DestroyNow(rig.sequence);
    rig.custom->EmitProcessorEvent(1);
    EXPECT_EQ(TakeTrace(), "");
}

TEST(EventFilterVelinConditional, ReadsTheValuesOfItsSource) {
    MachineRig rig;
    const auto judge = Find("Judge")->Get<EventFilterVelinConditional>();
    // Variable 1 starts out different from 5, hence "other" and then "off": the true or false
    // event comes before the one that passes the result on. The sequence is not playing, yet its
    // values can be read and set.
    judge->Run();
    rig.variable->EmitProcessorEvent(5);
    judge->Run();
    EXPECT_EQ(TakeTrace(), "other off 5 five on");
}

}  // namespace
}  // namespace Fennic::Velin
