/*
 * Checks how games start, end, replace each other and return to the title. The tests give orders
 * to VelinManager, run frames until a scene is reached and then compare the stage's history of
 * scenes. Much of it is about orders that overlap: a start during a return, a return during a
 * start, or two of the same kind. The tests of GameTest run once for each kind of disk, so they
 * must not count on how many frames a load takes.
 */
#include "engine/Stage.h"
#include "engine/core/SequenceRig.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/ParamStartGame.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "host/picture/Camera.h"
#include "platform/SlowDisk.h"
#include "platform/VRPlatformManager.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace Fennic::Velin {
namespace {

using enum ParamStartGame::GameLoadType;
using Names = std::vector<std::string>;

class GameTest : public Platform::TestWithBothDisks {
protected:
    // Only begins the start. The caller finishes the task, or leaves it open to give another order
    // meanwhile.
    Host::Task<> Start(ParamStartGame::GameLoadType type, int index = 0) {
        return VelinManager::Instance()->StartVelinGameAsync({type, index});
    }

    // The name alone is not enough, as the stage may still hold something when the scene is
    // already there.
    bool WaitForScene(const std::string& name) {
        return m_engine.WaitFor([&] { return m_stage->SceneName() == name && m_stage->Held().empty(); });
    }

    // Sequence 1 has a step named "fail" and no node. Node 2 plays an empty sequence and leads to
    // node 7, and nodes 7 and 8 are scenes with nothing after them. The engine is declared before
    // the stage, so it is running when the stage is entered.
    SequenceRig m_engine{{{1, R"("m_commandList": [)" + Steps("fail") + "]"}, {2, R"("m_commandList": [])"}},
                         R"({"SequenceIndex": 2, "NextTarget": [7]},
                            {"SequenceIndex": 7, "StoryProcessMode": "SceneBased", "TargetScene": "Room"},
                            {"SequenceIndex": 8, "StoryProcessMode": "SceneBased", "TargetScene": "Cellar"})"};
    const std::shared_ptr<Stage> m_stage = Stage::Enter();
};

INSTANTIATE_TEST_SUITE_P(Disk, GameTest, Platform::BothDisks, Platform::DiskName);

TEST_P(GameTest, EndsAtTheTitle) {
    m_engine.Finish(Start(LoadSequence, 7));
    EXPECT_TRUE(WaitForScene("Room"));
    // Taken while the game runs, so that the check below is about this game's lifetime.
    const auto game = VelinManager::Events()->GameLifetime();
    // Node 7 has no next target, so its end is the end of the game.
    VelinManager::Storyline()->EndCurrentStoryline(0);
    EXPECT_TRUE(WaitForScene("Title"));
    EXPECT_TRUE(game.IsCancelled());
    EXPECT_EQ(m_stage->history, (Names{"Room", "Title"}));
    EXPECT_EQ(m_stage->locomotion->resets, 1);
    EXPECT_EQ(m_stage->silences, 1);
}

TEST_P(GameTest, EndsTheGameBefore) {
    m_engine.Finish(Start(LoadSequence, 7));
    EXPECT_TRUE(WaitForScene("Room"));
    // Left locked on purpose, because the next start has to undo it.
    VelinManager::States()->LockAutoSave({});
    const auto game = VelinManager::Events()->GameLifetime();

    const auto first = Start(LoadSequence, 8);
    // No frame has run since the first start, which is still under way. The second is refused at
    // once and must not disturb it, so the scene becomes "Cellar" and not "Room".
    const auto second = Start(LoadSequence, 7);
    EXPECT_THROW(second.Result(), DuplicatedOperationException);
    m_engine.Finish(first);
    EXPECT_TRUE(WaitForScene("Cellar"));
    EXPECT_EQ(m_stage->history, (Names{"Room", "Cellar"}));
    EXPECT_TRUE(game.IsCancelled());
    EXPECT_FALSE(VelinManager::States()->IsAutoSaveDisabled());
}

TEST_P(GameTest, GoesToTheTitleWhenThereIsNothingToStart) {
    // The folder has to exist before the stream can create a file in it. Slot 3 gets a damaged
    // file, while slot 2 has none.
    std::filesystem::create_directories(m_engine.SaveFolder());
    std::ofstream(m_engine.SaveFolder() + "/File003.vln") << "damaged";
    // Saves a state whose sequence index is 0, so that Continue finds a file it can read but no
    // valid place to go on from.
    VelinManager::States()->SetCurrentSequenceIndex(0);
    m_engine.Finish(VelinManager::States()->AutoSaveAsync());
    const struct {
        ParamStartGame param;
        std::string reason;
    } cases[] = {
        {{LoadFile, 2}, "StateFileNotFoundException"},
        {{LoadFile, 3}, "SerializationException"},
        {{Continue, 0}, "Invalid storyline state detected."},
        {{LoadDebug, 0}, "Unknown type of GameLoadType."},
    };
    const auto eye = m_engine.Hub()->EyeCamera();
    for (const auto& [param, reason] : cases) {
        // Otherwise the title of the case before would satisfy the wait below.
        m_stage->scene = nullptr;
        m_engine.log.clear();
        m_engine.Finish(Start(param.Type, param.Index));
        EXPECT_TRUE(WaitForScene("Title")) << param.ToString();
        // The parameter and the reason must be in the same line, so that the log says which start
        // failed and why.
        EXPECT_TRUE(std::ranges::any_of(m_engine.log, [&](const std::string& line) {
            return line.contains(param.ToString()) && line.contains(reason);
        })) << reason;
        m_engine.world.Run();
        EXPECT_EQ(eye->Mask(), 1u);  // all that belongs to the game
    }
}

TEST_P(GameTest, ReturnsToTheTitleOnceAtATime) {
    m_engine.Finish(Start(LoadSequence, 7));
    EXPECT_TRUE(WaitForScene("Room"));
    VelinManager::Instance()->ForceTitle("Credits");
    // A return is under way, so this one is ignored and the scene stays "Credits". The awaitable
    // form below is done at once for the same reason.
    VelinManager::Instance()->ForceTitle();
    EXPECT_TRUE(VelinManager::Instance()->ForceTitleAsync("", {}).IsDone());
    EXPECT_TRUE(WaitForScene("Credits"));
    EXPECT_EQ(m_stage->history, (Names{"Room", "Credits"}));

    // Whoever stops a game himself also says what comes next.
    m_engine.Finish(Start(LoadSequence, 7));
    EXPECT_TRUE(WaitForScene("Room"));
    // After this, the end of the storyline no longer leads to the title, and the game stays in
    // "Room" for all 30 frames.
    VelinManager::Instance()->ForceStopCurrentMainProcess();
    VelinManager::Storyline()->EndCurrentStoryline(0);
    m_engine.world.Run(30);
    EXPECT_EQ(m_stage->SceneName(), "Room");
}

TEST_P(GameTest, ReachesTheTitleWhateverTheOldSceneStillStarts) {
    m_engine.Finish(Start(LoadSequence, 7));
    EXPECT_TRUE(WaitForScene("Room"));
    VelinManager::Instance()->ForceTitle();
    // Lets the return get under way before the old scene starts another node.
    m_engine.world.Run(3);
    // Node 2 leads on to node 7, so if this start were followed, "Room" would be loaded over the
    // title.
    VelinManager::Storyline()->StartStoryline(2);
    m_engine.Finish(Host::Frames(60));
    EXPECT_EQ(m_stage->SceneName(), "Title");
}

TEST_P(GameTest, HidesTheSceneUntilTheTitleIsReady) {
    // The mask that the eye camera has while the scene is hidden.
    constexpr unsigned Hidden = 64;
    const auto eye = m_engine.Hub()->EyeCamera();
    const auto busy = [] { return VelinManager::Busy()->CreateToken(BusyPriorityType::BaseRoutine, {}); };
    m_engine.Finish(Start(LoadSequence, 7));
    EXPECT_TRUE(WaitForScene("Room"));

    const auto returning = VelinManager::Instance()->ForceTitleAsync("", {});
    // The end of a busy time can make the scene visible again, which must not happen during a
    // return.
    busy()->Dispose();
    EXPECT_EQ(eye->Mask(), Hidden);  // a busy time ends before the load begins
    // Waits for the name alone, so that the next token can be taken as soon as the title is
    // loaded.
    EXPECT_TRUE(m_engine.WaitFor([&] { return m_stage->SceneName() == "Title"; }));
    const auto startUp = busy();
    // The return is complete while the token is still held, so it is the token's end that shows
    // the title.
    m_engine.Finish(returning);
    EXPECT_EQ(eye->Mask(), Hidden);  // the title is loaded, but not started up
    startUp->Dispose();
    EXPECT_NE(eye->Mask(), Hidden);
}

TEST_P(GameTest, AStartCancelsTheReturnToTheTitle) {
    // Each round lets the return run one frame longer before the new start, so that the start
    // meets it at a different stage.
    for (int frames = 0; frames < 9; ++frames) {  // up to the load of the title, and past it
        m_engine.Finish(Start(Continue));         // there is no file
        m_engine.world.Run(frames);
        m_engine.Finish(Start(LoadSequence, 7));
        m_engine.Finish(Host::Frames(30));
        EXPECT_EQ(m_stage->SceneName(), "Room") << frames;
    }
}

TEST_P(GameTest, AReturnToTheTitleCancelsTheStart) {
    // Gives Continue a valid file, so that the start would succeed if it were not cancelled.
    VelinManager::States()->SetCurrentSequenceIndex(7);
    m_engine.Finish(VelinManager::States()->AutoSaveAsync());
    for (const bool isReturningAlready : {false, true}) {
        m_stage->history.clear();
        // In the second round the start first cancels a return to "Credits" and is then cancelled
        // itself. Just "Title" may be left in the history in both rounds.
        if (isReturningAlready) {
            VelinManager::Instance()->ForceTitle("Credits");
        }
        const auto start = Start(Continue);
        VelinManager::Instance()->ForceTitle();
        EXPECT_THROW(m_engine.Finish(start), Host::CancelledException);
        m_engine.Finish(Host::Frames(30));
        EXPECT_EQ(m_stage->history, Names{"Title"});
    }
}

TEST_P(GameTest, StopsAGameThatHasLostItsMainProcess) {
    m_engine.Finish(Start(LoadSequence, 7));
    EXPECT_TRUE(WaitForScene("Room"));
    VelinManager::States()->LockAutoSave({});
    // The game now has no main process that could clean up after it. The next start still has to
    // end it, which the lifted lock shows.
    VelinManager::Instance()->ForceStopCurrentMainProcess();
    m_engine.Finish(Start(LoadSequence, 8));
    EXPECT_TRUE(WaitForScene("Cellar"));
    EXPECT_FALSE(VelinManager::States()->IsAutoSaveDisabled());
}

TEST_P(GameTest, LeavesNothingOfAFailedNodeBehind) {
    int failures = 0;
    const auto counting = VelinManager::Events()->GameExceptionThrownAsObservable().Subscribe([&] { ++failures; });
    // Take(1) limits this to the first node, the one that fails. Its override must not be left
    // over for the game started at the end.
    const auto overriding = VelinManager::Sequence()->OnBeforeStorylineProcessAsObservable().Take(1).Subscribe(
        [] { VelinManager::Sequence()->SetSequenceOverrideAutoSaveAfterSequence(false); });
    m_engine.Finish(Start(LoadSequence, 1));
    EXPECT_TRUE(m_engine.WaitFor([&] { return failures == 1; }));
    m_engine.world.Run(3);
    // The failure leaves the screen at least partly faded, and the return to the title has to
    // clear that.
    EXPECT_GT(VelinManager::Screen()->FadeColorSequenceBlink().a, 0);

    VelinManager::Instance()->ForceTitle();
    EXPECT_TRUE(WaitForScene("Title"));
    m_engine.world.Run(60);
    EXPECT_EQ(VelinManager::Screen()->FadeColorSequenceBlink().a, 0);
    m_engine.Finish(Start(LoadSequence, 2));
    EXPECT_TRUE(WaitForScene("Room"));
    // Node 2 was saved after its sequence, with node 7 as the place to go on from. With the
    // override still in force there would have been no such save.
    EXPECT_EQ(VelinManager::States()->AutoSaveSeuqenceIndex(), 7);
}

TEST_P(GameTest, ADisposedEngineLoadsNoTitle) {
    m_engine.Finish(Start(LoadSequence, 7));
    EXPECT_TRUE(WaitForScene("Room"));
    // Once the engine is disposed, the end of the storyline must not load a scene any more.
    VelinManager::Instance()->ForceDisposeVelin();
    VelinManager::Storyline()->EndCurrentStoryline(0);
    m_engine.Finish(Host::Frames(40));
    EXPECT_EQ(m_stage->history, Names{"Room"});
}

TEST(Game, WaitsForTheEngine) {
    // Unlike SequenceRig, this rig does not start the engine by itself, so the game has to wait
    // until Start is called below.
    EngineRig engine;
    const auto stage = Stage::Enter();
    const auto game = VelinManager::Instance()->StartVelinGameAsync({LoadFile, 5});
    engine.world.Run(20);
    EXPECT_FALSE(game.IsDone());
    engine.Start();
    // There is no file 5, but that does not make the task throw.
    engine.Finish(game);
}

}  // namespace
}  // namespace Fennic::Velin
