/*
 * Drives watchers, an accessor and a condition trigger inside a running engine rig, and checks
 * when they look at their values and whom they tell. A test describes one object in JSON, starts
 * the rig, then changes switches, variables or the component itself and lets frames pass. The
 * authored events and the test components append lines to one shared log, which the test takes and
 * compares. Taking the log empties it, so a comparison covers just what happened since the
 * previous one, and the order of the steps matters.
 */
#include "engine/core/values/StateWatcher.h"

#include "BeforeEachTest.h"
#include "engine/EngineRig.h"
#include "engine/core/contracts/IInitialSpawn.h"
#include "engine/core/contracts/ISequenceProcessorSource.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/core/values/StateAccessorValue.h"
#include "engine/core/values/StateConditionTrigger.h"
#include "engine/state/VelinStateController.h"
#include "host/objects/Destruction.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

using Log = std::vector<std::string>;
Log s_log;
// Initialising this constant registers the clearing, so lines that one test leaves behind cannot
// show up in the next.
const bool hasEmptyLog = BeforeEachTest([] { s_log.clear(); });

Log TakeLog() {
    return std::exchange(s_log, {});
}

/// What the authored events call, and a source of values that knows how often it is asked.
class TestListener : public Host::Component, public ISequenceProcessorSource {
    // The operations listed here are the ones that the "call" entries of the authored events name
    // as text, so renaming a method means changing the JSON too.
    HOST_TYPE(TestListener, Host::Component, HOST_OPERATION(HearFlag), HOST_OPERATION(HearValue), HOST_OPERATION(Hear))

public:
    void HearFlag(bool flag) { s_log.push_back(ObjectName() + (flag ? " true" : " false")); }
    void HearValue(int value) { s_log.push_back(ObjectName() + " " + std::to_string(value)); }
    void Hear() { s_log.push_back(ObjectName() + " succeeded"); }

    Host::Ref<SequenceProcessor> Processor() const override {
        ++timesAsked;
        return processor;
    }

    std::shared_ptr<SequenceProcessor> processor = std::make_shared<SequenceProcessor>();
    // Mutable because Processor() is const. The count is not reset between steps, so the test that
    // reads it works with differences.
    mutable int timesAsked = 0;
};

class TestEntity : public Host::Component, public IInitialSpawnEntity {
    HOST_TYPE(TestEntity, Host::Component)
    void SetInitialSpawnFlag(bool targetFlag, bool changeImmediately) override {
        s_log.push_back(std::string("entity ") + (targetFlag ? "comes" : "goes") + (changeImmediately ? " now" : ""));
    }
};

class TestPlaceholder : public Host::Component, public IInitialSpawnPlaceholder {
    HOST_TYPE(TestPlaceholder, Host::Component)
    void SetInitialSpawnFlag(bool flag) override { s_log.push_back(flag ? "placeholder on" : "placeholder off"); }
};

// Makes the test components known to the rig, so that the "$type" entries of a scene can name
// them.
void RegisterTestTypes(Host::TypeRegistry& types) {
    types.Add<TestListener, TestEntity, TestPlaceholder>();
}

/// An object "Tested" that has such a component, with the listener beside it. The fields begin with a comma.
std::string Scene(const std::string& type, const std::string& fields, const std::string& children = "") {
    // The fields land inside the component's braces right after its type, which is why they need
    // the leading comma; the children fill an array of their own and need none. The id sits on the
    // object, so "#listener" reaches the listener beside the tested component.
    return R"(, {"$name": "Tested", "$id": "listener", "$components": [{"$type": "TestListener"}, {"$type": ")" + type +
           "\"" + fields + R"(}], "$children": [)" + children + "]}";
}

// Holds once global switch 5 is set and fails before that, so a test can turn the result with a
// single call.
const std::string IsGlobal5On = R"(, "m_evaluateCondition": {"NestedConditions": null, "Comparisons": [
    {"ConditionLeft": {"StateType": "Switch", "SourceType": 3, "Index": 5}, "ConditionRight": {"Index": 1}}]})";

template <class T>
struct WatcherRig : EngineRig {
    explicit WatcherRig(std::string objects)
        : EngineRig({.objects = std::move(objects), .types = {RegisterTestTypes}}) {}

    // Members are initialised after the base class, so the rig has already built the objects when
    // these two searches run.
    Host::Ref<T> tested = Host::SceneObject::FindFirst<T>();
    Host::Ref<TestListener> listener = Host::SceneObject::FindFirst<TestListener>();
};

TEST(StateWatcher, SwitchesEachKindOfChildInItsOwnWay) {
    WatcherRig<StateWatcherCondition> rig(
        Scene("StateWatcherCondition",
              IsGlobal5On + R"(, "m_eventOnEvaluateChanged": [{"to": "#listener", "call": "HearFlag", "pass": true}])",
              R"({"$name": "Plain"}, {"$name": "Entity", "$components": [{"$type": "TestEntity"}]},
                 {"$name": "Placeholder", "$components": [{"$type": "TestPlaceholder"}]})"));
    // Gives one digit for each child in scene order: "010" means that only the second one is
    // active.
    const auto children = [&] {
        std::string active;
        for (const Host::Transform* const child : rig.tested->Place()->Children()) {
            active += child->Self()->IsActiveSelf() ? '1' : '0';
        }
        return active;
    };
    // Frames that pass before the start must not evaluate anything, and the label shows that there
    // is no value yet.
    rig.world.Run(2);
    EXPECT_EQ(TakeLog(), Log());
    EXPECT_EQ(rig.tested->ValueLabel(), "(N/A)");

    rig.Start();
    // Even a first result of false is reported: the event comes first, then the children in their
    // order.
    EXPECT_EQ(TakeLog(), (Log{"Tested false", "entity goes now", "placeholder off"}));
    // The entity stays active although the flag is false, because it is handed the flag to act on
    // by itself. The plain child and the placeholder are switched off.
    EXPECT_EQ(children(), "010");
    EXPECT_EQ(rig.tested->ValueLabel(), "False");

    VelinManager::States()->SetGlobalSwitch(5, true);
    // This watcher does not look in every frame, so the changed switch goes unnoticed until it is
    // asked.
    rig.world.Run(2);
    EXPECT_EQ(TakeLog(), Log());
    rig.tested->ForceEvaluate();
    // Finds the same value again and adds nothing, so the log holds the three lines of the forced
    // evaluation alone.
    rig.tested->Evaluate(false);
    EXPECT_EQ(TakeLog(), (Log{"Tested true", "entity comes now", "placeholder on"}));
    EXPECT_EQ(children(), "111");
    // Forcing reports again even though the value is still true.
    rig.tested->ForceEvaluate();
    EXPECT_EQ(TakeLog().size(), 3u);
}

TEST(StateWatcher, LooksOnceInEveryFrameWhileItIsThere) {
    WatcherRig<StateWatcherValue> rig(
        Scene("StateWatcherValue", R"(, "m_evaluateOnStart": false, "m_evaluateInLoop": true,
            "m_processorSource": "#listener", "m_valutTarget": {"SourceType": 2, "Index": 1},
            "m_eventOnEvaluateChanged": [{"to": "#listener", "call": "HearValue", "pass": true}])"));
    // The watcher reports its first value, 0, although evaluating on start is turned off, because
    // it looks in the loop.
    rig.Start();
    EXPECT_EQ(TakeLog(), Log{"Tested 0"});

    // Returns how many times the listener was asked for its processor during these frames, which
    // is how often the watcher looked.
    const auto run = [&](int frames) {
        const int before = rig.listener->timesAsked;
        rig.world.Run(frames);
        return rig.listener->timesAsked - before;
    };
    rig.listener->processor->SetVariable(1, 7);
    // Three frames give three looks but one event, since the value changes from 0 to 7 only once.
    EXPECT_EQ(run(3), 3);
    EXPECT_EQ(TakeLog(), Log{"Tested 7"});

    rig.tested->SetEnabled(false);
    // Changed while the watcher is disabled, so the 8 has to be picked up by the first look after
    // enabling.
    rig.listener->processor->SetVariable(1, 8);
    EXPECT_EQ(run(3), 0);
    rig.tested->SetEnabled(true);
    EXPECT_EQ(run(1), 1);
    EXPECT_EQ(TakeLog(), Log{"Tested 8"});

    // Only the component is destroyed; the listener lives on and can still be read.
    Host::DestroyNow(rig.tested);
    EXPECT_EQ(run(3), 0);
}

TEST(StateWatcher, LooksAtOnceOrAFrameLater) {
    WatcherRig<StateWatcherCondition> rig(Scene("StateWatcherCondition", R"(, "m_delayStartEvaluate": true)"));
    rig.Start();
    // With the delay, starting alone leaves the watcher unevaluated; the next frame does it.
    // Having no condition counts as true.
    EXPECT_FALSE(rig.tested->IsEvaluatedOnce());
    rig.world.Run();
    EXPECT_TRUE(rig.tested->Value());

    // A watcher added after the start gets its value within one frame as well.
    const auto late = Host::SceneObject::Create("Late")->Add<StateWatcherCondition>();
    rig.world.Run();
    EXPECT_TRUE(late->Value());
}

TEST(StateAccessorValue, HearsEveryChangeAndWrites) {
    const std::string events = R"(, "m_eventOnValueChanged": [{"to": "#listener", "call": "HearValue", "pass": true}])";
    WatcherRig<StateAccessorValue> rig(Scene("StateAccessorValue", R"(, "m_targetWrite": {"Index": 5})" + events));
    rig.world.Run();
    rig.Start();
    VelinManager::States()->SetGlobalVariable(5, 12);
    // Variable 6 is not the target, so 13 must be missing from the log.
    VelinManager::States()->SetGlobalVariable(6, 13);
    // True is written as 1, so the request for 1 that follows changes nothing and the two writes
    // give one line.
    rig.tested->SetValueBool(true);
    rig.tested->RequestSetValue(1);
    EXPECT_EQ(TakeLog(), (Log{"Tested 0", "Tested 12", "Tested 1"}));
    Host::DestroyNow(rig.tested);
    // A destroyed accessor must no longer hear the variable it was following.
    VelinManager::States()->SetGlobalVariable(5, 14);
    EXPECT_EQ(TakeLog(), Log());
}

TEST(StateConditionTrigger, AsksWhenItIsTold) {
    WatcherRig<StateConditionTrigger> rig(
        Scene("StateConditionTrigger",
              IsGlobal5On + R"(, "m_eventOnEvaluated": [{"to": "#listener", "call": "HearFlag", "pass": true}],
                                 "m_eventOnEvaluateSucceeded": [{"to": "#listener", "call": "Hear"}])"));
    rig.Start();
    // The log then holds a single line, which also shows that starting the rig did not evaluate. A
    // false result raises no success event.
    rig.tested->Evaluate();
    EXPECT_EQ(TakeLog(), Log{"Tested false"});
    VelinManager::States()->SetGlobalSwitch(5, true);
    rig.tested->Evaluate();
    EXPECT_EQ(TakeLog(), (Log{"Tested true", "Tested succeeded"}));
}

}  // namespace
}  // namespace Fennic::Velin
