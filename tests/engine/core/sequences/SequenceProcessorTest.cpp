/*
 * Plays short scripts on a processor and checks which commands ran, in which order, and how each
 * run ended. A Script text becomes commands that are loaded into a processor; PlayAsync starts
 * them, and they add words to a trace that the tests share. A test therefore takes the trace,
 * which empties it, or clears it before counting. Runs that wait go on while the rig's world runs,
 * through engine.Finish or engine.world.Run.
 */
#include "engine/core/sequences/SequenceProcessor.h"

#include "engine/core/Script.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/state/StateValues.h"
#include "host/frame/Clock.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

using enum SequenceProcessor::StatusType;

/// The message of a failure; "cancelled" for a cancellation, and nothing without either.
std::string TextOf(const std::exception_ptr& failure) {
    // The cancellation is caught first, so that it gets its own word even if the general handler
    // would match it too.
    try {
        if (failure) {
            std::rethrow_exception(failure);
        }
        return "";
    } catch (const Host::CancelledException&) {
        return "cancelled";
    } catch (const Host::Exception& e) {
        return e.Message();
    }
}

TEST(SequenceProcessor, GoesThroughBlocks) {
    struct Case {
        const char* script;
        const char* trace;
        const char* failure = "";
    };
    // A minus in front disables a command. The number after break or jump limits how often it
    // acts: break 1 leaves the inner loop once, giving a left c, and on the next outer pass lets b
    // run, giving a b a b c. The word left appears when a loop is given up early, by a break, an
    // outward jump, a return or a failure.
    const Case cases[] = {
        {"a, -b, c", "a c"},
        {"if no, a, else, b, end, c", "b c"},
        {"if yes, a, elsif yes, b, else, c, end, d", "a d"},
        {"-if yes, a, else, b, end", "b"},
        {"if yes, a, -end, b", "a b"},
        {"if no, if yes, a, elsif yes, b, else, c, end, end, d", "d"},
        {"loop 3, a, end, b", "a a a b"},
        // What a break leaves behind does not count when the loop is entered again.
        {"loop 2, loop 2, a, break 1, b, end, c, end", "a left c a b a b c"},
        // Into two blocks, which close in their order; the jump back leaves both.
        {"jump in 1, if no, loop 2, label in, a, end, b, end, c", "a a b c"},
        {"label out, a, if yes, loop 2, jump out 1, b, end, end", "a left a b b"},
        {"a, loop 2, return 3, b, end, c", "a left"},
        {"a, if no, b", "a", "JumpToNextDeindent cannot find paired deindent."},
        {"a, end, b", "a", "No block is open."},
        {"jump nowhere", "", "The index lies outside the list."},
        {"loop 2, if yes, fail, end, end", "fail left", "It failed."},
    };
    EngineRig engine;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.script);
        const auto processor = Script(c.script).Load(engine);
        const auto playing = processor->PlayAsync();
        // None of these commands wait, so the whole run fits into the PlayAsync call. A failed run
        // counts as done too, and its failure is read from the processor.
        ASSERT_TRUE(playing.IsDone());
        EXPECT_EQ(TakeTrace(), c.trace);
        EXPECT_EQ(TextOf(processor->InternalException()), c.failure);
    }
}

TEST(SequenceProcessor, FailsWhenItIsCaughtInALoop) {
    EngineRig engine;
    // Two hundred jumps back are still accepted, while the endless loop below is stopped after its
    // 201st a.
    const auto jumps = Script("label here, jump here 200, a").Load(engine);
    engine.Finish(jumps->PlayAsync());
    EXPECT_EQ(jumps->Status(), Completed);

    const auto loop = Script("while yes, a, end").Load(engine);
    for (int run = 0; run < 2; ++run) {
        trace.clear();
        EXPECT_THROW(engine.Finish(loop->PlayAsync()), SequenceInfinityLoopException);
        EXPECT_EQ(std::ranges::count(trace, 'a'), 201);
        EXPECT_EQ(engine.Finish(loop->PlayAsync()), -1);  // a failed one has to be loaded anew
        // Loading again makes the processor playable, and the next run counts its passes from
        // zero. The temporary Script lives to the end of this statement, so until Finish has
        // returned.
        engine.Finish(loop->LoadFromCommandContainerAsync(*std::make_unique<Script>("while yes, a, end")));
    }
}

TEST(SequenceProcessor, LeavesTimeForOthers) {
    EngineRig engine;
    // A counted loop is not taken for an endless one, however long it is. Run(3) can return
    // because the processor gives way from time to time, which also lets the cancellation take
    // effect.
    const auto endless = Script("loop 2000000000, a, end").Load(engine);
    Host::CancellationSource source;
    const auto playing = endless->PlayAsync(source.Token());
    engine.world.Run(3);
    EXPECT_FALSE(playing.IsDone());
    source.Cancel();
    engine.world.Run();
    EXPECT_EQ(endless->Status(), Cancelled);
    EXPECT_THROW(playing.Result(), Host::CancelledException);
}

/// Runs another processor inside its own.
class Call final : public Scripts::Step {
public:
    explicit Call(std::shared_ptr<SequenceProcessor> nested) : m_nested(std::move(nested)) {}
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override {
        co_await processor.ProcessNestedSequenceAsync(m_nested, 0, token);
    }

private:
    std::shared_ptr<SequenceProcessor> m_nested;
};

TEST(SequenceProcessor, CountsNestedRunsBeforeItLeavesTimeForOthers) {
    EngineRig engine;
    Script script("loop 100, call, end");
    script.list[1] = std::make_shared<Call>(Script("loop 100, a, end").Load(engine));
    const auto outer = script.Load(engine);
    trace.clear();
    const auto playing = outer->PlayAsync();
    // 3300 passes make about 9900 commands before the outer run first gives way. One nested run
    // has only some 300, so with a count of its own it would not reach that limit, and all 10'000
    // passes would be played in one go.
    EXPECT_NEAR(std::ranges::count(trace, 'a'), 3300, 100);  // each pass is three commands
    engine.Finish(playing);
    EXPECT_EQ(std::ranges::count(trace, 'a'), 10'000);
}

TEST(SequenceProcessor, EndsInAllWays) {
    EngineRig engine;
    struct Case {
        const char* script;
        bool isPaused;
        bool isCancelled;
        SequenceProcessor::StatusType status;
        int result;
        const char* failure;
    };
    const Case cases[] = {
        {"", false, false, Completed, 5, ""},
        {"wait, a", false, false, Completed, 5, ""},
        {"wait, return 3, a", false, false, Completed, 3, ""},
        {"wait, fail", false, false, Failed, -1, "It failed."},
        {"hang", false, true, Cancelled, -1, "cancelled"},
        {"a", true, true, Cancelled, -1, "cancelled"},
        {"a", true, false, Completed, 5, ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.script);
        const auto processor = Script(c.script).Load(engine);
        // The input is also the result unless a return command sets another, hence the 5 in
        // completed rows.
        processor->SetInputValue(5);
        Host::CancellationSource source;
        trace.clear();
        if (c.isPaused) {
            VelinManager::Events()->Pause();
        }
        const auto playing = processor->PlayAsync(source.Token());
        engine.world.Run(2);
        EXPECT_EQ(playing.IsDone(), !c.isPaused && !c.isCancelled);
        // The cancellation has to come before the unpause: a paused run that is released first
        // would play a and complete, as in the last row.
        if (c.isCancelled) {
            source.Cancel();
        }
        VelinManager::Events()->Unpause();
        EXPECT_TRUE(playing.IsDone());
        EXPECT_EQ(processor->Status(), c.status);
        EXPECT_EQ(processor->ReturnValue(), c.result);
        EXPECT_EQ(TextOf(processor->InternalException()), c.failure);
    }
}

TEST(SequenceProcessor, JumpsToWhatTheReaderFindsFurtherOn) {
    EngineRig engine;
    Script script("if yes, a, end, loop 2, a, end");
    const auto reader = std::make_shared<SequenceReader>();
    engine.Finish(reader->LoadFromCommandContainerAsync(script));
    const auto isStep = [](const BaseCommand& command) { return dynamic_cast<const Scripts::Step*>(&command); };
    // The list is if, a, end, loop, a, end at 0 to 5, and blocks are no Steps. Behind the last end
    // nothing is found, which gives -1; behind the end at 2 it is the a at 4, inside the loop
    // opened at 3.
    EXPECT_EQ(reader->GetCommandPointer(isStep).Index, 1);
    EXPECT_EQ(reader->GetCommandPointerLater(*script.list[5], isStep).Index, -1);
    const ParamSequencePointer inLoop = reader->GetCommandPointerLater(*script.list[2], isStep);
    EXPECT_EQ(inLoop.ToString(), "Pointer (index: 4, stacks: [(3, [Loop])])");

    SequenceProcessor processor(reader);
    // The processor is put at 3, one before the target, so that a step forward lands on 4; the
    // stack is already that of the target.
    processor.SetSequencePointerWithDecrement(inLoop);
    EXPECT_EQ(processor.CurrentPointer().Index, 3);
    EXPECT_EQ(processor.CurrentPointer().StackLogicIndent(), inLoop.StackLogicIndent());

    processor.ResetStates();
    EXPECT_EQ(processor.PlayAsync().Result(), -1);
    EXPECT_EQ(TakeTrace(), "");
}

TEST(SequenceProcessor, WaitsForTheRunBefore) {
    EngineRig engine;
    const auto processor = Script("a, wait, b").Load(engine);
    const auto first = processor->PlayAsync();
    // The second run is held back behind the first, so none of its words appear before the first
    // has played its b.
    const auto second = processor->PlayAsync();
    EXPECT_EQ(TakeTrace(), "a wait");
    engine.Finish(second);
    EXPECT_TRUE(first.IsDone());
    EXPECT_EQ(TakeTrace(), "b a wait b");

    const auto hanging = Script("hang").Load(engine);
    const auto never = hanging->PlayAsync();
    const auto impatient = hanging->PlayAsync();
    const double begin = Host::Clock::Time();
    // The timeout of the second run marks the shared processor as Failed, although the first run
    // is still open.
    EXPECT_THROW(engine.Finish(impatient), Host::TimeoutException);
    EXPECT_NEAR(Host::Clock::Time() - begin, 5, 0.1);
    EXPECT_FALSE(never.IsDone());
    EXPECT_EQ(hanging->Status(), Failed);
}

TEST(SequenceProcessor, RemembersSwitchesAndVariables) {
    SequenceProcessor processor;
    std::string changes;
    const auto switches = processor.OnStateSwitchChangedAsObservable().Subscribe(
        [&](SwitchChange change) { changes += fmt::format("{}:{} ", change.Index, change.Flag); });
    const auto variables = processor.OnStateVariableChangedAsObservable().Subscribe(
        [&](VariableChange change) { changes += fmt::format("{}={} ", change.Index, change.Value); });
    // Unset entries read as false and 0, so writing these values changes nothing, notifies nobody
    // and does not even create the state values.
    EXPECT_FALSE(processor.SetSwitch(5, false));
    EXPECT_FALSE(processor.SetVariable(5, 0));
    EXPECT_EQ(processor.StateValues(), nullptr);
    EXPECT_TRUE(processor.SetVariable(5, 7));
    EXPECT_FALSE(processor.SetVariable(5, 7));
    EXPECT_TRUE(processor.SetSwitch(2, true));
    EXPECT_EQ(processor.GetVariable(5), 7);
    EXPECT_TRUE(processor.GetSwitch(2));
    EXPECT_EQ(changes, "5=7 2:true ");
}

TEST(SequenceProcessor, RunsAnotherInsideACommand) {
    EngineRig engine;
    const auto outer = Script("hang").Load(engine);
    const auto inner = Script("a, wait, return 4").Load(engine);
    outer->SetSourceContext(VelinManager::Instance());
    outer->SetIsMarkedAsPararell(true);
    inner->SetName("Inner");
    const auto playing = outer->ProcessNestedSequenceAsync(inner, 9);
    // The input 9 stands as the return value until the return command replaces it with 4.
    // Meanwhile the inner run rests at its wait, index 1.
    EXPECT_EQ(inner->ReturnValue(), 9);
    EXPECT_TRUE(inner->IsMarkedAsPararell());
    EXPECT_EQ(inner->SourceContext(), outer->SourceContext());
    EXPECT_EQ(outer->LastNestedSequenceResult(), std::nullopt);
    EXPECT_EQ(inner->ToString(), "<b>Inner</b> (Playing, [<b>1</b>]<b>Step</b>)");
    EXPECT_EQ(engine.Finish(playing), 4);
    EXPECT_EQ(outer->LastNestedSequenceResult(), 4);
}

}  // namespace
}  // namespace Fennic::Velin
