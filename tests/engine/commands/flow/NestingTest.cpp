/*
 * Plays sequences that call other sequences, and checks what passes between them: input and
 * result, loop state, objects, events and failures. Scripts are numbered from one and call each
 * other by that number, or by a place in their node's list. Sequences that play at the same time
 * share one trace, so its order shows how their steps interleave. Some tests play a sequence again
 * or from two callers, to show that a run leaves nothing behind in it.
 */
#include "engine/commands/entity/BaseCommandEntity.h"
#include "engine/commands/flow/FlowRig.h"
#include "engine/entities/BaseEntityProp.h"

namespace Fennic::Velin {
namespace {

/// Leaves the names of its entities in the trace.
class NameTargets final : public BaseCommandEntity {
    HOST_TYPE(NameTargets, BaseCommandEntity)
public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken) override {
        // A target without an object adds nothing: "names" asks for the objects 5 and 0 of the
        // processor, and one name appears.
        for (const auto& entity : GetTargetedEntities(processor)) {
            trace += entity->ObjectName() + " ";
        }
        return {};
    }
};

// "ask" hands in 7 and stores the result in the counter. "next" takes a position in NextTarget,
// not a sequence index. "listen" waits for a global event with a value above 5 and returns that
// value.
const CommandWords Words = {
    {"ask", R"("CommandLogicExternalSequence", "SourceIndex": @, "IsChangeInitialReturnValue": true,
               "InputOnPlay": {"Index": 7}, "IsSetResultValueToState": true, "TargetToSet": <n>)"},
    {"next", R"("CommandLogicExternalSequence", "SourceIndex": @, "UseNextList": true,
                "IsSetResultValueToState": true, "TargetToSet": <n>)"},
    {"emit", R"("CommandSequenceCustomEvent", "EventName": "@", "ValueInput": <n>)"},
    {"shout", R"("CommandSequenceCustomEvent", "EventName": "@", "ValueInput": <n>, "IsGlobalEvent": true)"},
    {"listen", R"("CommandSequenceCustomEvent", "EventName": "@", "IsGlobalEvent": true, "ProcessMode": "Wait",
                  "UseFilterComparison": true, "ComparisonType": "Greater", "ValueInput": {"Index": 5},
                  "WriteMode": true, "ValueOutput": {"SourceType": "ReturnValue"})"},
    {"names", R"("NameTargets", "TargetEntities": [{"Type": "Processor", "PrimaryIndex": 5}, {"Type": "Processor"}])"},
};

TEST(NestedSequences, TakeAnInputAndGiveAResult) {
    // Sequence 2 gives its input back, so "ask" yields 7. In sequence 3 the return leaves both
    // loops at once, hence one a and no b. Position 1 of [3, 2] is sequence 2 again, now with the
    // input 9 of its node.
    FlowRig engine({"ask 2, if 7, same, end, ask 3, if 4, written, end, next 1, if 9, node, end", "note",
                    "loop 2, loop 2, a, return 4, end, end, b"},
                   Words, R"({"SequenceIndex": 1, "NextTarget": [3, 2]}, {"SequenceIndex": 2, "InputValue": 9})");
    EXPECT_EQ(engine.Trace(1), "same a written node");
}

TEST(NestedSequences, NestThemselves) {
    // The counter is the depth, and "add -1" restores it on the way out. The loops at depths 1 and
    // 2 run twice each, so bottom is reached 2 x 2 = 4 times.
    FlowRig engine({"add 1, if 3, bottom, else, loop 2, down, call 1, end, end, add -1",  // each level has its own loop
                    "add 1, call 3", "add 1, call 2"});
    for (int run = 0; run < 2; ++run) {
        EXPECT_EQ(engine.Trace(1), "down down bottom down bottom down down bottom down bottom");
        EXPECT_EQ(engine.Trace(2), "!Infinity sequence loop detected.");
        // The first sequence and 32 nested ones have added 1 before the next call is refused. The
        // second round must get just as deep, so the failure may not leave its depth behind.
        EXPECT_EQ(engine.N(), 1 + 32);
    }
}

TEST(NestedSequences, KeepTheLoopsOfTwoCallersApart) {
    FlowRig engine({"call 3", "call 3", "loop 3, wait, end, done"});
    const auto first = engine.Load(1)->PlayAsync();
    const auto second = engine.Load(2)->PlayAsync();
    engine.Finish(first);
    const std::string both = engine.Trace(second);
    // The trace holds both runs: three rounds for each caller make six waits, and a loop counter
    // in common would give fewer.
    EXPECT_EQ(std::ranges::count(both, 'w'), 6) << both;
}

TEST(NestedSequences, PlayAgainAfterAFailureAndAfterAnUnload) {
    FlowRig engine({"call 2, b", "if 1, fail, end, a", "call 9"});
    // With the counter at 1 the nested sequence fails, and this ends its caller before b.
    engine.SetN(1);
    EXPECT_EQ(engine.Trace(engine.Load(1)->PlayAsync()), "fail !It failed.");
    EXPECT_EQ(engine.Trace(1), "a b");

    const auto caller = engine.Load(1);
    VelinManager::Sequence()->Unload(2);
    // Without this reset an unloaded sequence is not loaded again, as the second Unload below
    // shows.
    VelinManager::Sequence()->ResetLoadRequests();
    EXPECT_EQ(engine.Trace(caller->PlayAsync()), "a b");
    VelinManager::Sequence()->Unload(2);  // on purpose, so it stays away
    EXPECT_EQ(engine.Trace(caller->PlayAsync()), "!Sequence Reader[2] is not found.");

    EXPECT_THROW(engine.Load(3), FailedToLoadSequenceException);
}

TEST(NestedSequences, ActOnTheObjectsOfTheirCallerAndSendHimTheirEvents) {
    Platform::RigOptions options;
    options.types.push_back([](Host::TypeRegistry& types) { types.Add<NameTargets>(); });
    FlowRig engine({"call 3", "call 3", "names, call 4", "names, emit Moved"}, Words, "", options);
    Host::SubscriptionGroup listening;
    const auto makeLever = [&](int sequence, const std::string& doorName) {
        const auto door = Host::SceneObject::Create(doorName);
        door->Add<EntityProp>();
        const auto lever = engine.Load(sequence, {door});
        // The event is sent by sequence 4, two calls down, and has to arrive at the outermost
        // caller.
        listening.Add(lever->CustomEventAsObservable().Subscribe(
            [sequence](const CustomEvent& event) { trace += fmt::format("{}:{} ", sequence, event.Name); }));
        return lever;
    };
    const auto first = makeLever(1, "Gate");
    const auto second = makeLever(2, "Hatch");
    EXPECT_EQ(engine.Trace(first->PlayAsync()), "Gate Gate 1:Moved");
    EXPECT_EQ(engine.Trace(second->PlayAsync()), "Hatch Hatch 2:Moved");
    // Both levers use the same sequences 3 and 4; the second must not have left its door in them.
    EXPECT_EQ(engine.Trace(first->PlayAsync()), "Gate Gate 1:Moved");
}

TEST(CustomEvents, EndOnlyTheWaitThatAsksForThem) {
    // The first shout carries 5, which is not above 5. With 6, "bell" differs in its case and
    // "emit" is not global. The last shout carries 7 and fits.
    FlowRig engine({"listen Bell, heard", "add 5, shout Bell, add 1, shout bell, emit Bell, a, add 1, shout Bell, b"},
                   Words);
    EXPECT_EQ(engine.Trace(2), "a b");
    const auto waiting = engine.Load(1)->PlayAsync();
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::FastForward);
    // The listener goes on within the shout, so heard stands before b; the fast forward alone did
    // not end its wait.
    EXPECT_EQ(engine.Trace(2), "a heard b");
    EXPECT_EQ(engine.Finish(waiting), 7);
}

}  // namespace
}  // namespace Fennic::Velin
