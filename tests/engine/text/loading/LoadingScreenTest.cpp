/*
 * Tests when the loading screen appears and goes, and what it shows. LoadingRig builds a manager
 * with several presentations; the tests hold busy tokens to start loads, run frames of fixed
 * length, and compare the text from Shown. The cases cover timing, a load that starts as another
 * ends, the turning of frames, the choice of pattern for each node, and a routine that is cut
 * short.
 */
#include "engine/Stage.h"
#include "engine/core/SequenceRig.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/ParamStartGame.h"
#include "engine/state/StorylineController.h"
#include "engine/text/loading/DataSequenceLoadingPattern.h"
#include "engine/text/loading/LoadingScreenManager.h"
#include "foundation/FoundationTypes.h"
#include "host/frame/Clock.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Velin::Velface {
namespace {

using enum BusyPriorityType;

// A power of two, so adding it up again and again gives exact times in a double.
constexpr double FrameSeconds = 1.0 / 64;

/// The presentations are "Sprite", an empty entry, "Renderer" and "Animator". Node 1 chooses the third, and node 2 has
/// a row that is switched off. Frames last half a second.
struct LoadingRig : SequenceRig {
    // Both nodes hang, so a node ends only when a test ends it. Extra rows are put behind the last
    // row of the pattern table and must begin with a comma.
    explicit LoadingRig(const std::string& moreRows = "")
        : SequenceRig({{1, Hang()}, {2, Hang()}}, R"({"SequenceIndex": 1, "NextTarget": [2]}, {"SequenceIndex": 2})",
                      WithScreens(moreRows)) {
        Wait(2);  // the start of the engine was a busy phase too
    }

    // The cast cuts off a part of a frame: 0.1 s is 6.4 frames and runs 6.
    void Wait(double seconds) { world.Run(static_cast<int>(seconds / FrameSeconds), FrameSeconds); }

    static LoadingScreenManager& Manager() { return *LoadingScreenManager::Instance(); }
    // The phase lasts until the token is disposed, so the caller has to keep it.
    static BusyLocker::Token Hold(BusyPriorityType level) { return VelinManager::Busy()->CreateToken(level, nullptr); }

    /// The active presentations, each with the sprites that it shows: "Sprite A B".
    static std::string Shown() {
        std::string shown;
        for (const Host::Transform* screen : Manager().Place()->Children()) {
            // Nothing separates two active presentations, so a second one would show up as a
            // longer text in the comparisons. Sprites that are disabled or missing are left out,
            // and the result is empty when no presentation is active.
            if (screen->Self()->IsActiveSelf()) {
                shown += screen->ObjectName();
                for (const auto& visual : screen->Self()->GetAllBelow<Host::SpriteVisual>()) {
                    shown += visual->IsEnabled() && visual->GetSprite() ? " " + visual->GetSprite()->ObjectName() : "";
                }
            }
        }
        return shown;
    }

private:
    static std::string Hang() { return R"("m_commandList": [)" + Steps("hang") + "]"; }

    static Platform::RigOptions WithScreens(const std::string& moreRows) {
        Platform::RigOptions options;
        options.types.push_back(RegisterFoundationTypes);
        // The position in _loadingScreens is the screen index, so the null holds index 1 and
        // "#renderer" is 2. The null among the renderers is likewise a frame of its own, in which
        // nothing is seen.
        options.objects = R"(, {"$id": "loading", "$components": [
            {"$type": "LoadingScreenManager", "_data": "Patterns", "_loadingScreens": ["#sprite", null, "#renderer", "#animator"]}],
            "$children": [
            {"$name": "Sprite", "$id": "sprite", "$components": [
                {"$type": "UILoadingScreenSprite", "_parentObject": "#sprite", "_switcherFrame": "#frame",
                 "_switcherPattern": "#pattern", "_durationToSwapFrame": 0.5}], "$children": [
                {"$id": "frame", "$components": [{"$type": "SpriteVisual"}, {"$type": "SpriteSwitcher", "_sprites": ["A", "B"]}]},
                {"$id": "pattern", "$components": [{"$type": "SpriteVisual"}, {"$type": "SpriteSwitcher", "_sprites": ["A", "B"]}]}]},
            {"$name": "Renderer", "$id": "renderer", "$components": [
                {"$type": "UILoadingScreenRenderer", "_parentObject": "#renderer", "_renderers": ["#a", null, "#b"],
                 "_durationToSwapFrame": 0.5}], "$children": [
                {"$id": "a", "$components": [{"$type": "SpriteVisual", "m_sprite": "A"}]},
                {"$id": "b", "$components": [{"$type": "SpriteVisual", "m_sprite": "B"}]}]},
            {"$name": "Animator", "$id": "animator", "$components": [
                {"$type": "UILoadingScreenAnimator", "m_parentObject": "#animator"}]}]})";
        options.catalogue = R"(, {"address": "Patterns", "file": "patterns.json", "type": "DataSequenceLoadingPattern"},
            {"address": "A", "file": "A.json", "type": "Sprite"}, {"address": "B", "file": "B.json", "type": "Sprite"})";
        // The default pattern has index 1, which selects sprite B for the pattern while the frame
        // switcher alternates between A and B. Hence the texts "Sprite A B" and "Sprite B B".
        options.files = {{"A.json", R"({"recipe": "disc", "size": 4})"},
                         {"B.json", R"({"recipe": "disc", "size": 4})"},
                         {"patterns.json", R"({"_defaultPattern": {"IndexPattern": 1}, "_params": [
                              {"SequenceIndex": 1, "Pattern": {"IndexScreen": 2}},
                              {"SequenceIndex": 2, "IsOverride": false, "Pattern": {"IndexScreen": 3}})" +
                                               moreRows + "]}"}};
        return options;
    }
};

TEST(LoadingScreenManager, ShowsAndHidesByTheBusyPhasesInRealTime) {
    struct Phase {
        BusyPriorityType level;
        double from, to;
    };
    // The screen appears 1 s after the load began, stays for at least 1 s, and goes 0.5 s after
    // the load ended: a load from 0 to 5 gives 1 and 5.5. A light phase brings it up but does not
    // keep it, hence 1 and 2. A load that begins in the quiet half second after another counts as
    // its continuation, so at 1.25 the screen comes at once, and goes at 2.25 after its shortest
    // stay.
    const struct {
        const char* what;
        std::vector<Phase> phases;
        std::vector<double> changes;  // when it shows, hides, shows, ...
    } cases[] = {
        {"short", {{BaseRoutine, 0, 0.8}}, {}},
        {"short, and a light one in the quiet time", {{BaseRoutine, 0, 0.8}, {NoBlackout, 1.2, 1.4}}, {}},
        {"short, and another in the quiet time", {{BaseRoutine, 0, 0.8}, {MinorRoutine, 1.25, 1.3}}, {1.25, 2.25}},
        {"long and light", {{NoBlackout, 0, 3}}, {1, 2}},
        {"long", {{BaseRoutine, 0, 5}}, {1, 5.5}},
        {"two with a small gap", {{BaseRoutine, 0, 3}, {MinorRoutine, 3.3, 4}}, {1, 4.5}},
        {"two with a wide gap", {{BaseRoutine, 0, 2.5}, {BaseRoutine, 3.5, 6}}, {1, 3, 4.5, 6.5}}};
    LoadingRig rig;
    // Stopping the game's time must not change the results, as the delays count real time.
    for (const float timeScale : {1.0f, 0.0f}) {
        Host::Clock::SetTimeScale(timeScale);
        for (const auto& [what, phases, changes] : cases) {
            SCOPED_TRACE(fmt::format("{}, time scale {}", what, timeScale));
            std::vector<BusyLocker::Token> tokens(phases.size());
            std::vector<double> seen;
            for (double now = 0; now < 8; now += FrameSeconds, rig.Wait(FrameSeconds)) {
                for (std::size_t i = 0; i < phases.size(); ++i) {
                    // A token stays set after it is disposed, so each phase begins only once. From
                    // its end on it is disposed again in every frame, which relies on Dispose
                    // being repeatable.
                    if (now >= phases[i].from && !tokens[i]) {
                        tokens[i] = rig.Hold(phases[i].level);
                    } else if (now >= phases[i].to) {
                        tokens[i]->Dispose();
                    }
                }
                // An odd number of changes means that the screen was last seen to appear, so a
                // state that differs from this is a new change. Each time it appears, the busy
                // level must have reached that of the loading screen.
                if (const bool isShown = !rig.Shown().empty(); isShown != (seen.size() % 2 == 1)) {
                    seen.push_back(now);
                    EXPECT_TRUE(!isShown || VelinManager::Busy()->IsBusyPriorityGreaterOrEqual(LoadingScreen));
                }
            }
            // Stops here if the counts differ, since the loop below reads both lists by the same
            // index.
            ASSERT_EQ(seen.size(), changes.size());
            for (std::size_t i = 0; i < seen.size(); ++i) {
                EXPECT_NEAR(seen[i], changes[i], 3 * FrameSeconds);
            }
            // Beyond the tokens of the phases, the manager must have given up its own level as
            // well.
            EXPECT_FALSE(VelinManager::Busy()->IsAnyBusy());
        }
    }
}

// Whoever has waited for the end of a load goes on inside the call that ends it, and may load the next thing there.
TEST(LoadingScreenManager, ShowsALoadThatBeginsWhenAnotherEnds) {
    LoadingRig rig;
    const auto first = rig.Hold(BaseRoutine);
    rig.Wait(3);
    first->Dispose();
    BusyLocker::Token next;
    Host::Start([&]() -> Host::Task<> {
        // The first token is already disposed, but the screen is still up and keeps the lock busy.
        // The wait therefore ends when the manager lets go, and the next load begins inside that
        // call.
        co_await VelinManager::Busy()->WaitBusyAnyAsync();
        next = rig.Hold(BaseRoutine);
    }).Forget();
    rig.Wait(3);
    EXPECT_EQ(rig.Shown(), "Sprite A B");
    next->Dispose();
    rig.Wait(1);
    EXPECT_EQ(rig.Shown(), "");
}

TEST(LoadingScreenManager, TurnsTheFramesOfTheChosenPresentationOnScaledTime) {
    LoadingRig rig;
    const auto busy = rig.Hold(BaseRoutine);
    // Returns count + 1 states: the one now and one after each further half second.
    const auto afterFrames = [&](int count) {
        std::string shown = rig.Shown();
        for (int i = 0; i < count; ++i) {
            rig.Wait(0.5);
            shown += ", " + rig.Shown();
        }
        return shown;
    };
    // The screen appears at 1 s, so this is a quarter of a second into its first frame. All
    // samples then fall in the middle of a frame, away from the moment of the swap: A at 1.25, B
    // at 1.75 and A at 2.25.
    rig.Wait(1.25);
    EXPECT_EQ(afterFrames(2), "Sprite A B, Sprite B B, Sprite A B");
    // There is no sprite 7, so the pattern shows nothing and only the frame's A is left. With the
    // time scale at 0 that frame stands still, although the wait goes on.
    rig.Manager().SetPattern({.IndexScreen = 0, .IndexPattern = 7});
    Host::Clock::SetTimeScale(0);
    EXPECT_EQ(afterFrames(1), "Sprite A, Sprite A");
    Host::Clock::SetTimeScale(1);

    // The renderers take turns, with an empty frame for the null entry. Index 1 is the empty
    // presentation, and 4 and -1 lie outside the list; all three show nothing and, as checked
    // below, log nothing.
    const std::pair<int, const char*> screens[] = {{2, "Renderer A, Renderer, Renderer B, Renderer A"},
                                                   {3, "Animator, Animator, Animator, Animator"},
                                                   {1, ", , , "},
                                                   {4, ", , , "},
                                                   {-1, ", , , "}};
    for (const auto& [index, shown] : screens) {
        rig.Manager().SetScreenIndex(index);
        EXPECT_EQ(afterFrames(3), shown) << index;
    }
    EXPECT_TRUE(rig.log.empty());
}

TEST(LoadingScreenManager, TakesEachNodesPatternAlsoFromATableThatListsOneTwice) {
    // The added row lists sequence 1 again with another screen, so the table has both 2 and 3 for
    // it.
    LoadingRig rig(R"(, {"SequenceIndex": 1, "Pattern": {"IndexScreen": 3}})");
    const auto stage = Stage::Enter();
    try {
        Host::Assets::BuiltIn<DataSequenceLoadingPattern>("Patterns")->MakeDictionary();
        ADD_FAILURE();
    } catch (const Host::DuplicateKeyException& error) {
        EXPECT_STREQ(error.what(), "The loading patterns list the sequence 1 twice.");
    }

    VelinManager::Instance()->StartVelinGame({ParamStartGame::GameLoadType::LoadSequence, 1});
    // Node 1 gets "Renderer" from its first row, where the added row would give "Animator". The
    // row of node 2 is switched off, so that node falls back to the default pattern and its
    // screen, "Sprite".
    for (const char* screen : {"Renderer", "Sprite"}) {
        ASSERT_TRUE(rig.WaitFor([] { return trace == "hang "; }));
        // Cleared so that the next pass waits for the hang of the following node and not for this
        // one.
        trace.clear();
        // Shows the screen directly, without a busy phase and its delay.
        rig.Manager().SetVisible(true);
        EXPECT_TRUE(rig.Shown().starts_with(screen)) << rig.Shown();
        VelinManager::Storyline()->EndCurrentStoryline(0);
    }
}

TEST(LoadingScreenManager, LeavesNoScreenOrLevelBehindWhenItsRoutineIsCutShort) {
    for (const bool isDestroyed : {false, true}) {
        LoadingRig rig;
        // Fetched beforehand, because the manager can no longer be asked for it once it is
        // destroyed.
        const auto screen = rig.Manager().Place()->Child("Sprite")->Self();
        const auto busy = rig.Hold(BaseRoutine);
        rig.Wait(3);
        ASSERT_TRUE(screen->IsActiveSelf());
        if (isDestroyed) {
            Host::DestroyNow(LoadingScreenManager::Instance());
        } else {
            Host::DestroyNow(VelinManager::Instance());  // the routine fails when it asks for the busy lock
        }
        // The load ends only after the manager or the hub is gone, so the token has to bear being
        // disposed without them.
        busy->Dispose();
        rig.Wait(0.1);
        EXPECT_FALSE(screen->IsActiveSelf()) << isDestroyed;
        // The hub is gone in the second case, so HasInstance has to come first to keep Busy from
        // being called on it.
        EXPECT_FALSE(VelinManager::HasInstance() && VelinManager::Busy()->IsAnyBusy());
    }
}

}  // namespace
}  // namespace Fennic::Velin::Velface
