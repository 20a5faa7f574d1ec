/*
 * Plays small storylines on a rig and compares the order of the events that StorylineController
 * sends out. The fixture turns each event into a word and joins the words in m_events; a test
 * starts a node, lets frames run until the story waits or ends, acts on it, and takes the text.
 * The node table in m_engine decides what follows which result. Beyond the plain order, the tests
 * cover failures, stops at awkward moments, stacked storylines, the player's place, queued starts
 * and automatic saves.
 */
#include "engine/state/StorylineController.h"

#include "engine/Stage.h"
#include "engine/core/SequenceRig.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/state/StateStoryline.h"
#include "engine/state/VelinStateController.h"
#include "platform/CameraStateController.h"
#include "platform/SlowDisk.h"
#include "platform/VRPlatformManager.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

// What is given as more goes in front of the other fields, so it has to end with a comma.
std::string Sequence(const std::string& steps, const std::string& more = "") {
    return more + R"("SceneNamesToLoad": ["Street", "Yard"], "m_commandList": [)" + Steps(steps) + "]";
}

class StorylineTest : public Platform::TestWithBothDisks {
protected:
    StorylineTest() {
        // The subscribers copy tell and the name, because these locals are gone when the
        // constructor returns, while the events come later.
        const auto tell = [this](std::string text) { m_events += (m_events.empty() ? "" : ", ") + std::move(text); };
        const auto follow = [&](const Host::Observable<Host::Unit>& stream, const std::string& name) {
            m_following.Add(stream.Subscribe([=] { tell(name); }));
        };
        follow(m_story.OnBeforeStartMainProcessAsObservable(), "start");
        follow(m_story.OnBeforeInitialSceneLoadAsObservable(), "scenes");
        follow(m_story.OnAfterAdvSequencePreloadsAsObservable(), "preloaded");
        follow(m_story.OnBeforeAdvSequenceAsObservable(), "play");
        follow(m_story.OnAfterStorylineSceneAnyStatusAsObservable(), "after");
        follow(m_story.OnResetTemporaryChangesRequestedAsObservable(), "reset");
        m_following.Add(m_story.OnBeforeInitialLoadAsObservable().Subscribe(
            [=](const auto& node) { tell(fmt::format("node {}", node->SequenceIndex)); }));
        m_following.Add(m_story.OnStorylineSceneCompletedAsObservable().Subscribe(
            [=](SequenceResult node) { tell(fmt::format("{} gives {}", node.SequenceIndex, node.Result)); }));
        m_following.Add(
            m_story.OnNextIndexDecidedAsObservable().Subscribe([=](int next) { tell(fmt::format("next {}", next)); }));
        m_following.Add(m_story.OnAfterMainProcessAsObservable().Subscribe([=, this](EndStatusType status) {
            tell(Host::EnumText(status));
            ++m_ends;
        }));
    }

    /// Until whatever began waits for somebody.
    void Run() {
        // The count starts at 60 and has to fall below 0, so the condition holds at its 61st call.
        m_engine.WaitFor([frames = 60]() mutable { return --frames < 0; });
    }

    // Ends that came before the call count too, which matters for nodes that finish during an
    // earlier Run. The extra Run lets late events arrive, and the reset makes the next call count
    // from zero.
    void WaitForEnd(int ends = 1) {
        EXPECT_TRUE(m_engine.WaitFor([&] { return m_ends >= ends; }));
        Run();
        m_ends = 0;
    }

    // Empties the text as well, so the next check sees only what happened since.
    std::string TakeEvents() { return std::exchange(m_events, {}); }

    // The result of a node picks its entry in NextTarget, and -1 means that nothing follows: node
    // 4 goes to 2 after result 0 and ends after result 1. Nodes 5 and 10 have a sequence but no
    // row, and 7 and 8 have a row but no sequence. Node 4 hangs until somebody ends it, and node 1
    // passes to the next one without a new load.
    SequenceRig m_engine{{{1, Sequence("a", R"("DefaultNextOptions": {"NextPreload": "Seemless"}, )")},
                          {2, Sequence("a")},
                          {3, Sequence("a")},
                          {4, Sequence("hang")},
                          {5, Sequence("a, fail")},
                          {10, Sequence("save")}},
                         R"({"SequenceIndex": 1, "NextTarget": [2, -1]},
                            {"SequenceIndex": 2, "BackgroundIndex": 1, "SpawnIndex": 5},
                            {"SequenceIndex": 3, "InputValue": -1},
                            {"SequenceIndex": 4, "NextTarget": [2, -1]},
                            {"SequenceIndex": 6, "StoryProcessMode": 7},
                            {"SequenceIndex": 7, "StoryProcessMode": "SceneBased", "TargetScene": "Room",
                             "SpawnIndex": 3, "NextTarget": [-1, 2]},
                            {"SequenceIndex": 8, "StoryProcessMode": "SceneBased", "TargetScene": "Ruin"})"};
    // The rig stands above these two because members are made in the order of declaration, and
    // both need a running engine.
    const std::shared_ptr<Stage> m_stage = Stage::Enter();
    StorylineController& m_story = *VelinManager::Storyline();
    std::string m_events;
    int m_ends = 0;
    // Comes last so that it is destroyed first, before the text and the counter that its
    // subscribers write to.
    Host::SubscriptionGroup m_following;
};

INSTANTIATE_TEST_SUITE_P(Disk, StorylineTest, Platform::BothDisks, Platform::DiskName);

TEST_P(StorylineTest, TellsInOrderWhatHappens) {
    // The scene of node 8 cannot be loaded, which gives the last row its error.
    m_stage->failing = "Ruin";
    const auto nobody = [] {};
    const auto request = [this] { m_story.EndCurrentStoryline(1); };
    const auto stop = [this] { m_story.StopAll(); };
    const struct {
        int node;
        std::function<void()> act;
        std::string events;
        // Filled just for the rows that end in Error: there the rest of the cleanup waits for the
        // StopAll after the row. In all other rows it is done before the end is told, so StopAll
        // adds nothing.
        std::string eventsAtStop{};
    } cases[] = {
        {2, nobody, "node 2, scenes, preloaded, play, 2 gives 0, after, reset, Finished"},
        {1, nobody,
         "node 1, scenes, preloaded, play, 1 gives 0, after, next 2, "
         "node 2, play, 2 gives 0, after, reset, Finished"},
        {7, request,
         "node 7, scenes, 7 gives 1, after, reset, next 2, reset, "
         "node 2, scenes, preloaded, play, 2 gives 0, after, reset, Finished"},
        {4, request, "node 4, scenes, preloaded, play, 4 gives 1, after, reset, Finished"},
        {4, [this] { m_story.EndCurrentStoryline(2); },  // there is no third target
         "node 4, scenes, preloaded, play, 4 gives 2, after, reset, next 2, reset, "
         "node 2, scenes, preloaded, play, 2 gives 0, after, reset, Finished"},
        {4, stop, "node 4, scenes, preloaded, play, after, reset, Canceled"},
        {4, [] { VelinManager::Sequence()->StopAll(); },
         "node 4, scenes, preloaded, play, after, reset, after, reset, Canceled"},
        {7, stop, "node 7, scenes, after, reset, Canceled"},
        {7,
         [&] {
             // With this mark the same stop leaves out the after and reset of the row above, and
             // only Canceled remains.
             m_story.MarkedAsCompatibilityCancellation({});
             stop();
         },
         "node 7, scenes, Canceled"},
        {3, nobody, "node 3, scenes, preloaded, play, 3 gives -1, after, Error", "reset"},
        {5, nobody, "node 5, scenes, preloaded, play, Error", "after, reset"},
        {6, nobody, "node 6, Error", "reset"},
        {8, nobody, "node 8, scenes, Error", "reset"},
    };
    for (const auto& [node, act, events, eventsAtStop] : cases) {
        m_story.StartStoryline(node);
        Run();
        // Nodes that need no help have already ended in the Run above; the others now wait, 4 in
        // its hanging step and 7 in its scene.
        act();
        WaitForEnd();
        EXPECT_EQ(TakeEvents(), "start, " + events);
        EXPECT_EQ(m_stage->Held(), "") << events;
        EXPECT_FALSE(VelinManager::Sequence()->IsAnyPlaying()) << events;
        m_story.StopAll();
        EXPECT_EQ(TakeEvents(), eventsAtStop) << events;
    }
}

TEST_P(StorylineTest, ReportsFailures) {
    std::string failure;
    const auto following = VelinManager::Events()->GameExceptionThrownAsObservable().Subscribe(
        [&](const std::exception_ptr& thrown) { failure = Host::Describe(thrown); });
    // The failure reaches both the caller who waits and the general event stream. The result -1 is
    // still recorded for the file, but the sequence does not count as read.
    EXPECT_THROW(m_engine.Finish(m_story.StartStorylineAsync(3)), InvalidSequenceReturnValueException);
    EXPECT_EQ(failure, "InvalidSequenceReturnValueException: Sequence returned error code (-1).");
    EXPECT_FALSE(VelinManager::States()->GetGlobalSequenceReaded(3));
    EXPECT_EQ(VelinManager::States()->GetFileSequenceResult(3), -1);
}

TEST_P(StorylineTest, CleansUpAfterANodeHoweverItIsLeft) {
    // A start without a stop follows a failure.
    EXPECT_THROW(m_engine.Finish(m_story.StartStorylineAsync(5)), CommandException);
    TakeEvents();
    m_story.StartStoryline(7);
    Run();
    // The first after and reset belong to the failed node 5, whose cleanup was put off until this
    // start. The second reset is the one that comes before a start that follows another story.
    EXPECT_EQ(TakeEvents(), "after, reset, reset, start, node 7, scenes");

    // The stop comes between two nodes that have no reset between them.
    m_story.StartStoryline(1);
    // Node 1 leads to 2 without a reset, so the stop has to bring the missing one, and just once.
    // There is no after, because that of node 1 has been told and node 2 has not played.
    EXPECT_TRUE(m_engine.WaitFor([&] { return m_events.contains("next 2"); }));
    TakeEvents();
    m_story.StopAll();
    Run();
    EXPECT_EQ(TakeEvents(), "reset, Canceled");

    // The stop comes when the screen is black for a node that has not begun.
    m_story.StartStoryline(4);
    // The stop comes before the node has begun, so the cleanup has a reset but no after.
    EXPECT_TRUE(m_engine.WaitFor([&] { return m_events.contains("preloaded"); }));
    m_story.StopAll();
    Run();
    EXPECT_TRUE(m_events.ends_with("play, reset, Canceled")) << m_events;

    // The stop is the answer to the failure.
    const auto stopping =
        VelinManager::Events()->GameExceptionThrownAsObservable().Subscribe([this] { m_story.StopAll(); });
    EXPECT_THROW(m_engine.Finish(m_story.StartStorylineAsync(5)), CommandException);
    EXPECT_TRUE(m_events.ends_with("Error, after, reset")) << m_events;
}

// In the first round node 7 is still loading when 4 is put on top of it. In the second, 7 has
// ended with result 1, and its follower 2 is the one that loads.
TEST_P(StorylineTest, StacksOnANodeThatStillLoads) {
    for (const bool isOldSceneThere : {false, true}) {
        // Ends node 4 of the round before, which would hang on.
        m_story.StopAll();
        m_story.StartStoryline(7);
        if (isOldSceneThere) {
            Run();
            m_story.EndCurrentStoryline(1);
        }
        const int loading = isOldSceneThere ? 2 : 7;
        EXPECT_TRUE(m_engine.WaitFor([&] { return m_story.CurrentSequenceIndex() == loading; }));
        m_story.StartStackedStoryline(4);
        Run();
        EXPECT_TRUE(VelinManager::Sequence()->IsNormalPlaying());
        const auto& stack = VelinManager::States()->GetFileStoryline()->StackedLocations;
        ASSERT_EQ(stack.size(), 1u);
        // The place to return to is the node that was loading, even though it never came to play.
        EXPECT_EQ(stack[0]->SequenceIndex, loading);
        EXPECT_EQ(stack[0]->VelinSceneName, "");
    }
}

TEST_P(StorylineTest, PutsThePlayerInHisPlace) {
    m_engine.Finish(m_story.StartStorylineAsync(1));
    EXPECT_EQ(m_stage->history, (std::vector<std::string>{"Street", "active Yard"}));
    // Node 2 follows 1 without a new load, so its SpawnIndex 5 is not used and the scenes appear
    // in the history just once.
    EXPECT_EQ(m_stage->spawns->last, 0);
    m_stage->locomotion->isViewDowned = true;
    // Without spawn points the player must be put at the origin and not stay at 1, 2, 3. The
    // lowered view has to be undone as well.
    m_stage->spawns = nullptr;
    m_stage->player->MyTransform()->SetPosition({1, 2, 3});
    m_engine.Finish(m_story.StartStorylineAsync(2));
    EXPECT_EQ(m_stage->player->MyTransform()->Position(), glm::vec3(0));
    EXPECT_FALSE(m_stage->locomotion->isViewDowned);

    m_story.StartStoryline(7);
    EXPECT_TRUE(m_engine.WaitFor([&] { return m_stage->SceneName() == "Room"; }));
    // A scene-based node does not place the player itself here; it leaves the index 3 from its row
    // in the reservation.
    EXPECT_EQ(m_stage->reserved->SpawnIndex, 3);
}

TEST_P(StorylineTest, GoesOnBeforeThePlayersEyesInTheSameScenes) {
    m_story.StartStoryline(1);
    EXPECT_TRUE(m_engine.WaitFor([&] { return m_events.contains("1 gives 0"); }));
    const auto isOver = [this] { return m_events.contains("2 gives 0"); };
    // Stops at whichever comes first, the end of node 2 or a hidden world. The next line then
    // tells which it was, so the result of the wait is not needed.
    m_engine.WaitFor([&] { return isOver() || Platform::VRPlatformManager::CameraState()->IsWorldHidden(); });
    EXPECT_TRUE(isOver()) << "The picture went black after: " << m_events;
}

TEST_P(StorylineTest, HearsOfTheEndOnlyOnceANodeIsLoaded) {
    m_story.StartStoryline(7);
    // The load has begun but is not over. A request to end the node that comes now is dropped and
    // not kept for later.
    EXPECT_TRUE(m_engine.WaitFor([&] { return !m_stage->history.empty(); }));
    m_story.EndCurrentStoryline(0);
    Run();
    EXPECT_EQ(TakeEvents(), "start, node 7, scenes");

    // The player looks at a menu; the story goes on when he is back.
    VelinManager::Screen()->ReserveSystemSceneLayer(SystemSceneLayerType::InMenu, &m_story);
    m_engine.world.Run(10);
    // While the menu layer is reserved, the request is kept instead: nothing is told now, and the
    // node ends with 0 as soon as the layer is gone.
    m_story.EndCurrentStoryline(0);
    Run();
    EXPECT_EQ(TakeEvents(), "");
    VelinManager::Screen()->DisposeSystemSceneLayer(&m_story);
    WaitForEnd();
    EXPECT_EQ(TakeEvents(), "7 gives 0, after, reset, Finished");

    // Also what a sequence itself does first of all counts.
    const auto following = VelinManager::Sequence()->OnFirstProcessStartedAsObservable().Subscribe(
        [this] { m_story.EndCurrentStoryline(1); });
    m_story.StopAll();
    m_story.StartStoryline(4);
    WaitForEnd();
    EXPECT_EQ(TakeEvents(), "start, node 4, scenes, preloaded, play, 4 gives 1, after, reset, Finished");
    EXPECT_EQ(m_stage->Held(), "");
}

TEST_P(StorylineTest, ReturnsFromStackedStorylines) {
    auto& states = *VelinManager::States();
    m_story.StartStoryline(7);
    Run();
    m_stage->player->MyTransform()->SetPosition({1, 2, 3});
    m_story.StartStackedStoryline(4);
    Run();
    EXPECT_EQ(m_story.CurrentSequenceIndex(), 4);
    EXPECT_EQ(states.GetFileStoryline()->StackedLocations.size(), 1u);
    TakeEvents();

    // Result 1 leads to -1 in the row of node 4. On top of another storyline that means going back
    // to node 7, not Finished.
    m_story.EndCurrentStoryline(1);  // there is no next node, and no end of the story either
    EXPECT_TRUE(m_engine.WaitFor([&] { return m_stage->SceneName() == "Room"; }));
    // On the way back the player returns to where he stood when 4 was stacked. The index -1 takes
    // the place of the 3 from the row, so the position decides.
    EXPECT_EQ(m_stage->reserved->SpawnPosition, glm::vec3(1, 2, 3));
    EXPECT_EQ(m_stage->reserved->SpawnIndex, -1);
    // Each node remembers which one ran before it: here 4 for node 7, and further down 7 for node
    // 2.
    EXPECT_EQ(states.GetFileSequenceLastCalledIndex(7), 4);
    Run();
    TakeEvents();
    m_story.EndCurrentStoryline(1);
    WaitForEnd();
    EXPECT_EQ(TakeEvents(),
              "7 gives 1, after, reset, next 2, reset, "
              "node 2, scenes, preloaded, play, 2 gives 0, after, reset, Finished");
    EXPECT_EQ(states.GetFileSequenceLastCalledIndex(2), 7);

    // The storyline above goes on seamlessly from node to node, but not to the one below.
    m_story.StartStoryline(7);
    Run();
    {
        // Lives only in this block. If it stayed, it would also end the sequences that are started
        // further down.
        const auto ending = VelinManager::Sequence()->OnFirstProcessStartedAsObservable().Subscribe(
            [this] { m_story.EndCurrentStoryline(1); });
        m_story.StartStackedStoryline(1);
        EXPECT_TRUE(m_engine.WaitFor([&] { return m_events.contains("1 gives 1"); }));
        Run();
    }
    // Node 1 passes on without a load to its own followers, but node 7 below needs its scene Room
    // again.
    EXPECT_EQ(m_stage->SceneName(), "Room");

    // So does one that ends with a result for which there is no next node.
    m_story.StartStackedStoryline(4);
    Run();
    TakeEvents();
    m_story.EndCurrentStoryline(2);
    Run();
    // Alone, node 4 falls back to its first target, 2, when the result is 2. When stacked, it
    // returns to node 7 instead.
    EXPECT_EQ(TakeEvents(), "4 gives 2, after, reset, next 7, reset, node 7, scenes");

    // A sequence without a next node ends the whole story, also for the one below.
    m_story.StartStoryline(4);
    Run();
    m_story.StartStackedStoryline(2);
    // Node 2 ends by itself during this Run and hands back to node 4, which hangs again.
    Run();
    TakeEvents();
    m_story.EndCurrentStoryline(0);
    WaitForEnd();
    // By its row, node 4 would go on to 2 after result 0. The story ends all the same, because
    // node 2 above it had no next node.
    EXPECT_EQ(TakeEvents(), "4 gives 0, after, reset, Finished");
}

TEST_P(StorylineTest, KnowsThePlacesToWhichASavedGameCanReturn) {
    // Node 9 has neither a row nor a sequence, so a saved game cannot return there.
    for (const auto& [node, isThere] : {std::pair(1, true), {5, true}, {9, false}}) {  // 5 has no row, but plays
        StateStoryline saved;
        saved.SetSequenceIndex(node);
        EXPECT_EQ(m_story.HasPlacesOf(saved), isThere) << node;
    }
}

TEST_P(StorylineTest, RunsOneAtATime) {
    m_story.StartStoryline(4);
    Run();
    m_story.StartStoryline(2);
    // Node 2 is still waiting for its turn, so this start does not cancel it. The two ends awaited
    // below are the Canceled of 4 and the Finished of 2; only then does 7 start.
    m_story.StartStoryline(7);
    WaitForEnd(2);
    EXPECT_EQ(TakeEvents(),
              "start, node 4, scenes, preloaded, play, after, reset, Canceled, "
              "reset, start, node 2, scenes, preloaded, play, 2 gives 0, after, reset, Finished, "
              "reset, start, node 7, scenes");

    // Whoever waits for his turn does not start after everything was stopped.
    m_story.StartStoryline(2);
    // Cancels node 7, which is running, and drops the waiting node 2, so there is one end and no
    // new start.
    m_story.StopAll();
    WaitForEnd();
    EXPECT_EQ(TakeEvents(), "after, reset, Canceled");
}

TEST_P(StorylineTest, WaitsForTheLastCommandOfTheNodeBefore) {
    m_story.StartStoryline(10);
    EXPECT_TRUE(m_engine.WaitFor([] { return VelinManager::Sequence()->IsNormalPlaying(); }));
    m_story.StartStoryline(4);
    // Node 4 was started while 10 was still playing, and its step must come last in the trace.
    EXPECT_TRUE(m_engine.WaitFor([] { return trace.ends_with("hang "); }));
}

TEST_P(StorylineTest, SavesBetweenNodes) {
    const auto& states = *VelinManager::States();
    m_story.StartStoryline(7);
    Run();
    EXPECT_FALSE(states.IsAutoSaveAvailable());
    m_story.EndCurrentStoryline(1);
    WaitForEnd();
    // The save is made on the way from 7 to 2 and holds the node that comes next, not the one that
    // ended.
    EXPECT_EQ(states.AutoSaveSeuqenceIndex(), 2);
    EXPECT_TRUE(states.GetGlobalSequenceReaded(7));

    // What follows a running story is saved as it begins; what is started after a stop is not.
    m_story.StartStoryline(4);
    Run();
    EXPECT_EQ(states.AutoSaveSeuqenceIndex(), 4);
    m_story.StopAll();
    m_story.StartStoryline(7);
    Run();
    EXPECT_EQ(states.AutoSaveSeuqenceIndex(), 4);
}

}  // namespace
}  // namespace Fennic::Velin
