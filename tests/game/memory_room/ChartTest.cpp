// The boards and the carousel, as the player works them.
#include "engine/core/hub/BusyLocker.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/memory_room/RoomRig.h"
#include "game/memory_room/carousel/DezuzadDailyCarousel.h"
#include "game/memory_room/carousel/RudderInteractable.h"
#include "game/memory_room/chart/DezuzadChapterBrowser.h"
#include "game/memory_room/chart/DezuzadChapterLine.h"
#include "game/memory_room/chart/DezuzadChapterNode.h"
#include "game/memory_room/progress/MemoryRoomSaveDataLoader.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/Interactor.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane::MemoryRoom {
namespace {

// Shown joins the active node names sorted by text, so this list must stay in sorted order to
// compare equal. It holds the second day's board without 1204, which stays hidden until its own
// switch is on.
const std::string SecondDay = "Chapter1201 Chapter1202 Chapter1203 Chapter1290 Chapter1300";

/// The lines that are shown, sorted: "1201-1202" is solid and "1203:1290" dashed. 0 stands for the day's start and end.
std::string Lines() {
    // A line's end is only a transform, so the chapter is found by looking upwards from it for a
    // node. An end with no node above it gives 0.
    const auto numberOf = [](const Host::Ref<Host::Transform>& end) {
        const auto node = end->Self()->GetAbove<DezuzadChapterNode>();
        return node ? node->ChapterEntity().SequenceId : 0;
    };
    // A multiset keeps duplicates, so a line drawn twice between the same chapters appears twice
    // and fails the comparison. The order is that of text, where '-' comes before ':', hence
    // "1203-1204" before "1203:1290".
    std::multiset<std::string> lines;
    for (const auto& line : Host::SceneObject::FindAll<DezuzadChapterLine>()) {
        lines.insert(fmt::format("{}{}{}", numberOf(line->From()), line->IsDashed() ? ':' : '-', numberOf(line->To())));
    }
    return fmt::format("{}", fmt::join(lines, " "));
}

TEST(Board, DashesTheFirstWorldOnceTheSecondIsOpen) {
    const std::pair<std::vector<int>, std::string> cases[] = {
        {{2}, "0-1201 1201-1202 1202-1203 1203-1290 1290-0"},  // the follower 1204 is hidden
        {{2, 1204}, "0-1201 1201-1202 1202-1203 1203-1204 1203:1290 1204-0 1290:0"},
    };
    RoomRig rig;
    for (const auto& [switches, lines] : cases) {
        // Enter only turns switches on, so the second case builds on the first. The cases must
        // therefore go from fewer switches to more.
        rig.Enter(SongRoom, switches);
        rig.Play("walk to: BeforeTheChart\nfinds: Chapter1201");
        EXPECT_EQ(Lines(), lines);
    }
}

// The board is away for 0.08 seconds, far less than the 0.5 seconds that the end of this test
// grants it to vanish. Coming back in the middle of that must still end with all nodes shown,
// opaque and able to be pointed at.
TEST(Board, IsWholeAfterAQuickStepOutAndIn) {
    RoomRig rig;
    rig.Enter(SongRoom, {2, 1201, 1202});
    rig.Play("walk to: BeforeTheChart\npoint at: Chapter1201\nreads: The dream");

    const auto area = FindNamed("ChartArea");
    const glm::vec3 home = area->Position();
    // Moving the area away instead of walking makes the distance change at once, so the time
    // outside is just the wait that follows.
    area->SetPosition({0, 0, 20});
    rig.Play("wait: 0.08");
    area->SetPosition(home);
    rig.Play("wait: 1");
    EXPECT_EQ(rig.Shown<DezuzadChapterNode>(), SecondDay);
    // The comparison is exact: a fade that stopped half-way would leave an alpha below 1.
    EXPECT_EQ(FindNamed("Chapter1202/Button/Face/Picture")->Self()->Get<Host::SpriteVisual>()->GetColor().a, 1);
    rig.Play("point at: Chapter1202\nreads: The yard");

    area->SetPosition({0, 0, 20});
    rig.Play("wait: 0.5");
    // The two texts are joined so that one comparison requires both to be empty: no node and no
    // line is left.
    EXPECT_EQ(rig.Shown<DezuzadChapterNode>() + Lines(), "");
}

// The press makes the board vanish and disables the autosave, but the chapter starts only after
// the release. If the game is busy at that moment, the board has to return and the autosave has to
// be enabled again, and a second try must succeed.
TEST(Board, OffersAChapterAgainWhoseStartWasRefused) {
    RoomRig rig({}, "start: node 1102\nplay: chapters/street/arrival.txt");  // the start ends this game, with its locks
    rig.Enter(SongRoom, {2, 1300});
    rig.Play("walk to: BeforeTheChart\npoint at: Chapter1202\npress: left\nwait: 2\nrelease: left");  // not opened
    rig.Play("point at: Chapter1300\npress: left\nnot finds: Chapter1300");
    EXPECT_TRUE(VelinManager::States()->IsAutoSaveDisabled());

    // The token is taken between press and release, so the press is still accepted and only the
    // start is refused.
    const auto busy = VelinManager::Busy()->CreateToken(Velin::BusyPriorityType::NoBlackout, {});
    rig.Play("release: left\nfinds: Chapter1300");
    busy->Dispose();
    EXPECT_FALSE(VelinManager::States()->IsAutoSaveDisabled());
    EXPECT_EQ(rig.Shown<DezuzadChapterNode>(), SecondDay);

    // The same chapter is chosen again after the refusal. This time the scene changes, and the
    // autosave stays disabled beyond the fade.
    rig.Play("wait: 0.5\npoint at: Chapter1300\npress: left\nscene: EvtCredits\nrelease: left\nnot view is: faded");
    EXPECT_TRUE(VelinManager::States()->IsAutoSaveDisabled());
}

// The edit puts an object with a small sequence at the head of the scene's object list. Its
// replacement text repeats the opening of the list and ends with a comma, so the objects that
// follow remain valid JSON.
TEST(Board, NoLongerShowsAChapterAsTouchedOnceTheStorySpeaks) {
    RoomRig rig({{"memory_room/scenes/EvtMemoryRoom_AfterThemeSong.json", R"("$objects": [)", R"("$objects": [
        {"$name": "Talk", "$components": [{"$type": "SequenceComponentEmbed", "m_commands": [
            {"$type": "CommandWaitAwake"}]}]},)"}});
    rig.Enter(SongRoom, {1102});
    rig.Play("walk to: BeforeTheChart\npoint at: Chapter1102\nfinds: Chapter1102/Hovered");
    // The pointer stays on the chapter while the sequence begins, so the change from Hovered to
    // Resting can come only from the story, not from the pointer leaving.
    FindNamed("Talk")->Self()->Get<Velin::BaseSequenceComponent>()->Play();
    rig.Play("wait: 0.2\nfinds: Chapter1102/Resting\nnot finds: Chapter1102/Hovered");
}

TEST(Board, StartsAChapterOnlyAfterTheSystemMenuHasClosed) {
    RoomRig rig;
    rig.Enter(SongRoom, {1102});
    rig.Play("walk to: BeforeTheChart\npoint at: Chapter1102\npress: left\nnot finds: Chapter1102\nkey: M");
    // The button is released while the menu is open. Four seconds later the room must still be the
    // current scene, and only closing the menu lets chapter 1102 begin.
    rig.Play("release: left\nwait: 4\nscene: " + SongRoom + "\nclick: Continue\nnot reads: Paused\nnode: 1102");
}

// The edited row makes 1102 a branch towards 1204 while the story stands at 148000. The game
// starts at that very node, so the chapter shows its branch, and pressing it starts 1204 instead
// of 1102.
TEST(Board, StartsTheOtherWorldFromABranch) {
    RoomRig rig({{"memory_room/chart.json", R"("m_sequenceId": 1102,)",
                  R"("m_sequenceId": 1102, "m_branchStartSequenceId": 148000, "m_altSequenceId": 1204,)"},
                 {"memory_room/scenes/EvtMemoryRoom_Investigation.json", "CommandDezuzadDirector", "CommandWaitTime"}},
                "start: node 148000\nscene: EvtMemoryRoom_Investigation\nnot view is: faded\nnode: 148000");
    rig.Play("walk to: BeforeTheChart\nfinds: Chapter1102/Branch\nwait: 3");
    rig.Play("point at: Chapter1102\npress: left\nnode: 1204");
}

/// Keeps what it is given, wherever it goes.
class Hand final : public Host::Interactor {
    HOST_TYPE(Hand, Host::Interactor)
};

TEST(Rudder, FollowsOneHandInSmallSteps) {
    RoomRig rig;
    // The class exists only in this test, so it is added to the registry before the first hand is
    // created from it.
    Host::Types().Add<Hand>();
    rig.Enter(SongRoom, {});
    const auto rudder = rig.The<RudderInteractable>();
    const Host::Ref<Host::Transform> axis = FindNamed("Helm");
    const auto moveTo = [&](const Host::Ref<Hand>& hand, float degrees) {
        const float angle = glm::radians(degrees);
        // The hand is put on a circle of 0.2 around the helm's own z axis. 0 degrees is straight
        // up and 90 degrees lies at x = -0.2, so degrees grow towards negative x.
        hand->Place()->SetPosition(axis->PointToWorld(glm::vec3(-std::sin(angle), std::cos(angle), 0) * 0.2f));
        rig.Play("wait: 0.8");
        return std::lround(rudder->CurrentDegree());
    };
    const auto grabAt = [&](float degrees) {
        const Host::Ref<Hand> hand = Host::SceneObject::Create("Hand")->Add<Hand>();
        // The hand takes its place before it grips, so the angle of the grip counts as the start
        // and does not turn the rudder.
        moveTo(hand, degrees);
        rudder->Manager()->Select(hand, rudder);
        return hand;
    };

    const auto first = grabAt(100);
    // From the grip at 100 to 130 is a turn of 30. The next move, to 230, is a step of 100 at once
    // and leaves the rudder where it was.
    EXPECT_EQ(moveTo(first, 130), 30);
    EXPECT_EQ(moveTo(first, 230), 30) << "a jump";
    const auto second = grabAt(0);
    // The first hand still holds the rudder, so the second hand's 40 degrees add nothing.
    EXPECT_EQ(moveTo(second, 40), 30);
    // The turn goes on from 130, the last angle that was followed: 30 + (110 - 130) = 10. Counted
    // from the jump to 230 it would be a step of -120.
    EXPECT_EQ(moveTo(first, 110), 10);
}

TEST(Carousel, SelectsOpenDaysAndPassesClosedOnesWithADayMissing) {
    // The days 1, 2 and 4 stand side by side. The story stands on the last, and has never seen the second.
    RoomRig rig({{"memory_room/chart.json", R"(1300, "m_dayType": "Day2")", R"(1300, "m_dayType": "Day4")"},
                 {"chapters/credits/storyline.json", "Day2", "Day4"}});
    // This comes before the room loads, because the room picks its first day from the song's
    // sequence, and 1300 now belongs to day 4.
    rig.The<MemoryRoomSaveDataLoader>()->SetThemeSongSequence(1300);
    rig.Enter(SongRoom, {4});
    std::string selected;
    // The subscription begins once the room is built, so the day shown at the start is not among
    // the recorded ones. It is held in a variable until the test ends.
    const auto listening = rig.The<DezuzadDailyCarousel>()->OnSelectedAsObservable().Subscribe([&](DaySelection each) {
        selected += fmt::format("{} {};", Host::EnumText(each.day), Host::EnumText(each.direction));
    });
    rig.Play("walk to: BeforeTheChart");
    EXPECT_EQ(rig.Shown<DezuzadChapterNode>(), "Chapter1300");

    rig.Play("point at: Wheel/Handle\npress: right\ncircle: Rudder 60");  // slips, since no day follows
    rig.Play("circle: Rudder -40\nwait: 0.5\nfinds: Chapter1300");
    // Each day takes 40 degrees of the rudder. The first -40 only reaches the closed day 2, so the
    // board stays; the second, -80 in all, reaches day 1.
    rig.Play("circle: Rudder -40\nreads: The first day\nfinds: Chapter1101\nnot finds: Chapter1300");
    rig.Play("circle: Rudder 80\nfinds: Chapter1300\nnot reads: The first day");
    // The closed day was passed twice, but it is never reported as selected.
    EXPECT_EQ(selected, "Day1 LeftToRight;Day4 RightToLeft;");

    const auto letGoAfter = [&](int degrees) {
        // The second of waiting lets the wheel come to rest before its angle is read. Pressing
        // again leaves the handle gripped for the next call.
        rig.Play(fmt::format("circle: Rudder {}\nrelease: right\nwait: 1\npress: right", degrees));
        return FindNamed("Pivot")->LocalEulerAngles().y;
    };
    // The last day stands at 40 and the first at 0, 80 degrees of the rudder apart. -30 stops
    // short of the middle and returns to 40, while -50 goes beyond it and runs on to 0.
    EXPECT_NEAR(letGoAfter(-30), 40, 0.1);  // back to the last day
    EXPECT_NEAR(letGoAfter(-50), 0, 0.1);   // on to the first, past the closed one
}

// With the negative increment, turning the rudder by +40 leads to the earlier day. In the other
// carousel tests the earlier day lies at -40.
TEST(Carousel, AlsoTurnsTheOtherWayRound) {
    RoomRig rig({{"memory_room/carousel/carousel.json", R"("m_dailyNodeBound")",
                  R"("m_incrementAngle": -20, "m_dailyNodeBound")"}});
    rig.Enter(SongRoom, {2, 1300});
    rig.Play("walk to: BeforeTheChart\nreads: The second day\npoint at: Wheel/Handle\npress: right");
    rig.Play("circle: Rudder 40\nreads: The first day");
}

TEST(Carousel, StopsAtTheLastDayThatTheStoryHasReached) {
    RoomRig rig;
    rig.Enter(SongRoom, {1102});
    rig.Play("walk to: BeforeTheChart\npoint at: Wheel/Handle\npress: right\ncircle: Rudder 40\nwait: 0.5");
    // Day 2 has not been reached, so the turn of 40 leads nowhere and the pivot stays at the first
    // day's angle.
    EXPECT_NEAR(FindNamed("Pivot")->LocalEulerAngles().y, 0, 0.1);
}

}  // namespace
}  // namespace Fennic::Solvane::MemoryRoom
