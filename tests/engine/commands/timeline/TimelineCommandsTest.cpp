/*
 * Checks the commands that play, pause, wait for and redirect the timelines of a background. A
 * small scene is built from JSON, commands are played against it, and the course of a run is
 * written down as a string of the seconds it passed through. These strings show where sections
 * made the run loop or jump. The remaining tests look at when waiting commands finish and at what
 * happens when a timeline or background does not exist.
 */
#include "engine/commands/timeline/TimelineCommands.h"

#include "engine/commands/PlayCommand.h"
#include "engine/commands/entity/BehaviourCommands.h"
#include "engine/entities/LookRig.h"
#include "engine/entities/addons/EntityAddonTimeline.h"
#include "engine/scenes/BackgroundAddonTimeline.h"
#include "engine/scenes/ObjBackground.h"
#include "host/animation/timelines/TimelinePlayer.h"

#include <fmt/ranges.h>

namespace Fennic::Velin {
namespace {

// Doubled braces come out of fmt::format as single ones, so the result is one JSON clip that
// covers the second from `start` to `start + 1`.
std::string Section(int start, const char* type, const char* label, const char* target = "") {
    return fmt::format(
        R"({{"start": {}, "duration": 1, "content": {{"Type": "{}", "MarkerLabel": "{}", "DefaultTarget": "{}"}}}})",
        start, type, label, target);
}

/// The current background, with three players of one timeline of six seconds. The last of them loops.
struct Harbour : LookRig {
    // "#1" is listed by both the background and the entity, so a command for either one reaches
    // the same player. The null gives the background a fourth slot, index 3, without a timeline.
    explicit Harbour(const std::vector<std::string>& sections = {})
        : LookRig({{"Trip", "Timeline",
                    fmt::format(R"({{"length": 6, "tracks": [{{"$type": "TimeControlTrack", "clips": [{}]}}]}})",
                                fmt::join(sections, ", "))},
                   {"Harbour", "SceneObject", R"({"$children": [
                        {"$components": [{"$type": "ObjBackground"},
                                         {"$type": "BackgroundAddonTimeline", "m_playables": ["#0", "#1", "#2", null]}]},
                        {"$components": [{"$type": "EntityProp", "m_spawnOnStart": true},
                                         {"$type": "EntityAddonTimeline", "m_playables": ["#1"]}]},
                        {"$id": "0", "$components": [{"$type": "TimelinePlayer", "m_timeline": "Trip", "m_wrap": "Hold"}]},
                        {"$id": "1", "$components": [{"$type": "TimelinePlayer", "m_timeline": "Trip", "m_wrap": "Hold"}]},
                        {"$id": "2", "$components": [{"$type": "TimelinePlayer", "m_timeline": "Trip", "m_wrap": "Loop"}]}]})"}}) {
        Run(3);
        VelinManager::Objects()->SetCurrentBackground(timelines->Background());
        // Drops whatever the setup logged, so that a test can count its own messages.
        log.clear();
    }

    static Host::Task<> Do(CommandTimelinePlayer::TimelineType type, int index, bool waits = false) {
        return Play<CommandTimelinePlayer>([=](auto& it) {
            it.TimelinePlayerType = type;
            it.TimelineIndex = index;
            it.TimelinePlayerStartWithWaitFlag = waits;
        });
    }

    static void Escape(const char* label) {
        Play<CommandTimelineEscapeTo>([=](auto& it) { it.BranchNameFromLoop = label; }).Result();
    }

    /// The whole seconds through whose middle a player passes, until there are `count` or it has ended: "0112".
    std::string Follow(int index, std::size_t count) {
        const auto player = timelines->GetPlayable(index);
        std::string seconds;
        // The check of the time ends the loop even if a player that holds its last frame still
        // counts as playing.
        while (seconds.size() < count && player->IsPlaying() && player->Time() < 6) {
            Run();
            // The exact comparison needs a frame step that lands on the half seconds without
            // rounding, as 0.125 does.
            if (std::fmod(player->Time(), 1) == 0.5) {
                seconds += std::to_string(static_cast<int>(player->Time()));
            }
        }
        return seconds;
    }

    const Host::Ref<Host::Transform> root = Make<Host::Transform>("Harbour");
    // Must stay below `root`, from which it is initialized. Both are ready before the
    // constructor's body uses them.
    const Host::Ref<BackgroundAddonTimeline> timelines = root->Self()->GetBelow<BackgroundAddonTimeline>();
};

using Type = CommandTimelinePlayer::TimelineType;

TEST(TimeControl, SectionsLoopBranchAndJump) {
    const std::string round = Section(1, "Loop", "Round");
    const std::string home = Section(4, "Marker", "Home");
    // With "Home", the second case passes 0, 1, 1, gets the name at 1.5, finishes that pass and
    // goes on at 4: "01145". An unknown name also ends the loop, but the run simply continues with
    // 2. In the fourth case two sections are called "Home", and the run goes to the marker at 4,
    // not to the loop at 2. The last case shows that a loop can be a destination too: second 1 is
    // skipped.
    const struct {
        std::vector<std::string> sections;
        const char* branch;  // is set in the middle of the third second that plays
        const char* way;
    } cases[] = {{{round, home}, nullptr, "01111111"},
                 {{round, home}, "Home", "01145"},
                 {{round, home}, "Nowhere", "0112345"},
                 {{Section(0, "Marker", ""), home, Section(2, "Loop", "Home"), round}, "Home", "01145"},
                 {{Section(2, "Branch", "Fork", "Home"), home}, "Fork", "01245"},
                 {{Section(2, "Branch", "Fork", "Nowhere"), home}, nullptr, "012345"},
                 {{Section(2, "FlagJamp", "Flag", "Home"), home}, nullptr, "01245"},
                 {{Section(2, "FlagJamp", "Flag", "Home"), home, Section(5, "Marker", "Bed")}, "Bed", "0125"},
                 {{Section(0, "Loop", "First"), Section(2, "Loop", "Second"), home}, "Second", "00022222"}};
    for (const auto& [sections, branch, way] : cases) {
        Harbour harbour(sections);
        harbour.Do(Type::Play, 0).Result();
        // Stops in the middle of a second, so a name set now still finds the current section
        // running. Three seconds here and at most five below give no more than eight digits.
        std::string passed = harbour.Follow(0, 3);
        if (branch) {
            harbour.Escape(branch);
        }
        EXPECT_EQ(passed + harbour.Follow(0, 5), way);
    }
}

TEST(TimeControl, ANameThatIsSetBeforeARunCountsForThatRunAndThatPlayerAlone) {
    Harbour harbour({Section(1, "Loop", "Round"), Section(4, "Marker", "Home")});
    // Stopping at the end lets the next run of the same player begin at second 0 again.
    const auto wayOf = [&](int index) {
        harbour.Do(Type::Play, index).Result();
        const std::string way = harbour.Follow(index, 4);
        harbour.Do(Type::Stop, index).Result();
        return way;
    };
    // The run of player 1 leaves the name in place for player 0, whose first run uses it up:
    // "0145", then "0111" again.
    harbour.Escape("Home");
    EXPECT_EQ(wayOf(1), "0111");
    EXPECT_EQ(wayOf(0), "0145");
    EXPECT_EQ(wayOf(0), "0111");
    harbour.Finish(Play<CommandEntityTimeline>([&](auto& it) {
        it.TargetEntities = {TargetOf(harbour.root->Self()->GetBelow<EntityAddonTimeline>()->Place())};
        // Nothing is played here; the command only leaves the name with the entity's timeline,
        // which is player 1 of the background.
        it.PlayMode = CommandEntityTimeline::PlayModeType::Nothing;
        it.IsSetBranchName = true;
        it.TargetBranchName = "Home";
    }));
    EXPECT_EQ(wayOf(1), "0145");
}

TEST(TimelineCommands, WaitOnlyForTimelinesThatAreHeld) {
    Harbour harbour;
    // The last player loops and would never end, so the command returns at once despite the flag.
    EXPECT_TRUE(harbour.Do(Type::Play, 2, true).IsDone());
    const auto first = harbour.Do(Type::Play, 0, true);
    harbour.Do(Type::Play, 1).Result();
    harbour.Do(Type::Pause, 1).Result();
    const auto all = Play<CommandWaitTimeline>();
    // The six seconds have to end after more than 40 and at most 52 frames, so a different frame
    // step would upset both counts.
    harbour.Run(40);
    EXPECT_FALSE(first.IsDone());
    harbour.Run(12);
    EXPECT_TRUE(first.IsDone());
    // Player 1 is paused and still holds up the general wait, while the looping player 2 does not.
    EXPECT_FALSE(all.IsDone());
    harbour.Do(Type::Resume, 1).Result();
    harbour.Finish(all);
}

TEST(TimelineCommands, WarnOfAnIndexWithoutATimelineAndFailWithoutABackground) {
    Harbour harbour;
    // One index below the range, the empty slot and one past the end. Each has to finish at once,
    // although it was told to wait, and add one message.
    for (const int index : {-1, 3, 4}) {
        harbour.Do(Type::Play, index, true).Result();
    }
    EXPECT_EQ(harbour.log.size(), 3);

    // Takes the common base class, so the same setup serves all three commands.
    const auto elsewhere = [](BaseCommandTimeline& it) {
        it.IsAnotherBackground = true;
        it.SceneName = "Nowhere";
    };
    EXPECT_THROW(Play<CommandTimelinePlayer>(elsewhere).Result(), Host::MissingComponentException);
    EXPECT_THROW(Play<CommandWaitTimeline>(elsewhere).Result(), Host::MissingComponentException);
    EXPECT_NO_THROW(Play<CommandTimelineEscapeTo>(elsewhere).Result());
}

}  // namespace
}  // namespace Fennic::Velin
