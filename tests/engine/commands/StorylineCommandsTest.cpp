/*
 * Checks the two commands with which a sequence ends the current storyline or leads to another
 * node of it. The exit command is played between two traced steps, so the trace shows whether the
 * sequence went on after it. The start command runs inside a small story of six nodes, where the
 * fixture records each node that begins until one waits in its scene. Run starts at a node and
 * then follows, while Follow alone picks up a change that is already under way.
 */
#include "engine/commands/StorylineCommands.h"

#include "engine/Stage.h"
#include "engine/core/SequenceRig.h"
#include "engine/state/StateStoryline.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

/// Plays "a", the command and "b". Gives the trace and the result, or the failure.
std::string PlayBetweenSteps(EngineRig& engine, const std::shared_ptr<BaseCommand>& command) {
    Script script("a, b");
    // Goes between the two steps. A trace of "a" alone means that the command ended the sequence
    // or failed before "b".
    script.list.insert(script.list.begin() + 1, command);
    const auto processor = script.Load(engine);
    // The name appears in the failure messages that the tests compare.
    processor->SetName("Script");
    // This is the result if no command writes one, so an end of 5 shows that the return value was
    // left alone.
    processor->SetInputValue(5);
    std::string end;
    try {
        end = std::to_string(engine.Finish(processor->PlayAsync()));
    } catch (const Host::Exception& failure) {
        end = failure.TypeName() + ": " + failure.what();
    }
    return TakeTrace() + " | " + end;
}

TEST(StorylineCommands, ExitActsWhereItIsExpected) {
    using Mode = CommandLogicStorylineExit::UnexpectedSequenceModeType;
    EngineRig engine;
    engine.Start();
    VelinManager::States()->SetCurrentSequenceIndex(100);
    std::vector<int> requests;
    const Host::Subscription following =
        VelinManager::Storyline()->OnEndCurrentStorylineRequestedAsObservable().Subscribe(
            [&](int result) { requests.push_back(result); });

    const struct {
        int expected;
        Mode mode;
        bool isWritten;
        std::vector<int> requests;
        std::string end;
    } cases[] = {
        {100, Mode::Error, true, {2}, "a | 2"},
        {100, Mode::Refuse, false, {0}, "a | 5"},
        {200, Mode::DoAnyway, true, {2}, "a | 2"},
        {200, Mode::Refuse, true, {}, "a | 2"},
        {200,
         Mode::Error,
         true,
         {},
         "a | InvalidOperationException: Script - StorylineExit: Unexpected sequence index (expected: 200, got 100)"},
        {200,
         Mode{7},
         true,
         {},
         "a | InvalidOperationException: Script - StorylineExit: Invalid UnexpectedSequenceMode (7)"},
    };
    for (const auto& [expected, mode, isWritten, expectedRequests, end] : cases) {
        const auto command = std::make_shared<CommandLogicStorylineExit>();
        command->InitializeParameters(0);
        command->ExpectedSequenceIndex = expected;
        command->UnexpectedSequenceMode = mode;
        command->IsWriteReturnValue = isWritten;
        command->TargetReturnValue = 2;
        // The subscription adds to the same list in all rounds.
        requests.clear();
        EXPECT_EQ(PlayBetweenSteps(engine, command), end);
        EXPECT_EQ(requests, expectedRequests) << end;
    }
}

/// Nodes 1 to 4 have a sequence that leads elsewhere; 10 and 20 wait in a scene.
struct StorylineStartTest : testing::Test {
    // "after" is traced only if the start command lets its own sequence go on, so the trace tells
    // a refusal from a jump.
    static std::string Sequence(const std::string& command) {
        return R"("m_commandList": [{"$type": "CommandStorylineStart", "m_serializeVersion": 1, )" + command + "}, " +
               Steps("after") + "]";
    }
    // Results count from 0 in NextTarget: result 0 leads to 10 and result 1 to 20. There is no
    // entry for result 2, which the last part of GoesToItsTarget uses.
    static std::string Nodes() {
        std::string text;
        for (const int index : {1, 2, 3, 4}) {
            text += fmt::format(R"({{"SequenceIndex": {}, "NextTarget": [10, 20]}}, )", index);
        }
        return text + R"({"SequenceIndex": 10, "StoryProcessMode": "SceneBased", "TargetScene": "Ten"},
                         {"SequenceIndex": 20, "StoryProcessMode": "SceneBased", "TargetScene": "Twenty"})";
    }

    /// Starts there. Gives all nodes that have begun until one of them waits in its scene.
    std::vector<int> Run(int sequence) {
        VelinManager::Storyline()->StartStoryline(sequence);
        return Follow();
    }
    std::vector<int> Follow() {
        // Run calls this after StartStoryline. The list still gets the first node, because its
        // event comes only in a later frame.
        nodes.clear();
        // Without this, the scene of the previous run would still have a name and the wait could
        // end at once.
        stage->scene = nullptr;
        engine.Finish(
            Host::WaitUntil([&] { return !stage->SceneName().empty() && !VelinManager::Busy()->IsAnyBusy(); }));
        return nodes;
    }

    SequenceRig engine{
        {{1, Sequence(R"("TargetSequenceIndex": 1, "UseNextList": true)")},
         {2, Sequence(R"("TargetSequenceIndex": 2, "UseNextList": true)")},
         {3, Sequence(R"("TargetSequenceIndex": 20, "IsStackPlay": true)")},
         {4, Sequence(R"("TargetSequenceIndex": 20, "IsVerifyCurrentSequenceIndex": true, "ExpectedSequenceIndex": 9,
                         "UnexpectedSequenceMode": "Refuse")")}},
        Nodes()};
    std::shared_ptr<Stage> stage = Stage::Enter();

    // Declared before the subscription that fills it, so it is destroyed after it.
    std::vector<int> nodes;
    Host::Subscription following = VelinManager::Storyline()->OnBeforeInitialLoadAsObservable().Subscribe(
        [this](const auto& node) { nodes.push_back(node->SequenceIndex); });
};

TEST_F(StorylineStartTest, GoesToItsTarget) {
    const auto stacked = [] { return VelinManager::States()->GetFileStoryline()->StackedLocations.size(); };
    // Position 1 in the next list of node 1 is 20. Node 3 names 20 directly and also stacks its
    // location.
    EXPECT_EQ(Run(1), (std::vector{1, 20}));
    EXPECT_EQ(Run(3), (std::vector{3, 20}));
    EXPECT_EQ(stacked(), 1);
    EXPECT_EQ(TakeTrace(), "");

    // Node 4 expects to run as sequence 9, so its start is refused. The sequence then ends
    // normally, and the story takes the first entry, 10.
    EXPECT_EQ(Run(4), (std::vector{4, 10})) << "Refused, the sequence and the story go on.";
    EXPECT_EQ(stacked(), 0);
    EXPECT_EQ(TakeTrace(), "after");

    VelinManager::Storyline()->StartStoryline(2);
    engine.Finish(VelinManager::Storyline()->OnAfterMainProcessAsObservable().FirstAsync());
    EXPECT_EQ(VelinManager::Sequence()->StorylineProcessor()->Status(), SequenceProcessor::StatusType::Failed)
        << "The node has no result 2.";
}

TEST_F(StorylineStartTest, NeedsANodeForItsNextList) {
    const auto command = std::make_shared<CommandStorylineStart>();
    // The script played here is loaded outside the story, so it has no next list from which to
    // choose.
    command->UseNextList = true;
    EXPECT_EQ(PlayBetweenSteps(engine, command),
              "a | InvalidOperationException: Script: The sequence belongs to no node of the story, so no sequence is "
              "next.");
}

TEST_F(StorylineStartTest, KeepsQuietInCompatibilityMode) {
    int events = 0;
    const Host::Subscription counting =
        VelinManager::Storyline()->OnAfterStorylineSceneAnyStatusAsObservable().Subscribe([&] { ++events; });
    const struct {
        int version;
        int events;
        bool isOtherPlaying;
    } cases[] = {{0, 0, true}, {1, 1, false}};
    // Version 0 starts the target without the event and leaves parallel sequences running. Version
    // 1 raises the event once and ends them.
    for (const auto& [version, expectedEvents, isOtherPlaying] : cases) {
        EXPECT_EQ(Run(10), (std::vector{10}));
        // Run may have raised the event as well; only what the command causes is to be counted.
        events = 0;
        const auto other = VelinManager::Sequence()->PlayPararellSequenceAsync(Script("hang").Load(engine));
        const auto command = std::make_shared<CommandStorylineStart>();
        command->TargetSequenceIndex = 20;
        // The version has to be set before CheckParameters and the play, as the behaviour under
        // test depends on it.
        command->SetSerializeVersion(version);
        command->CheckParameters();
        const auto processor = std::make_shared<SequenceProcessor>();
        // The command only hands over the request and is done at once; Follow then waits for the
        // new scene.
        EXPECT_TRUE(command->PlayAsync(*processor, {}).IsDone());
        EXPECT_EQ(Follow(), (std::vector{20}));
        EXPECT_EQ(events, expectedEvents);
        EXPECT_EQ(!other.IsDone(), isOtherPlaying);
        // Ends the hanging sequence that version 0 leaves behind, so that it does not run on into
        // the next round.
        VelinManager::Sequence()->StopAll();
    }
}

}  // namespace
}  // namespace Fennic::Velin
