// The moves between the story and the room.
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/SequenceController.h"
#include "foundation/data/ColorDefine.h"
#include "game/memory_room/RoomRig.h"
#include "game/memory_room/travel/MemoryRoomTransitioner.h"
#include "game/memory_room/travel/PocketWatch.h"
#include "game/menus/MenuStopper.h"
#include "game/menus/pause/PauseSystem.h"

namespace Fennic::Solvane::MemoryRoom {
namespace {

constexpr glm::vec3 Ahead{0, 1, 1};
// Playing the arrival to its end matters, because a move is refused while the opening still runs.
// The first test leaves it out at the start to show just that.
const std::string InTheStreet = "start: node 1102\nplay: chapters/street/arrival.txt";

bool IsPaused() {
    return Pause::PauseSystem::Instance()->CurrentPauseType() != Pause::PauseType::None;
}

// Each obstacle is set up, tried and taken away again before the next, so that every refusal has
// only one possible reason.
TEST(Travel, IsRefusedWithoutAnyChange) {
    RoomRig rig({}, "start: node 1102\nhears: BGM_investigation\nwait: 2");
    const auto moves = rig.The<MemoryRoomTransitioner>();
    const auto expectRefusal = [&](const char* reason, const Host::Task<bool>& move) {
        // A refusal has to be there as soon as the call returns, without a single frame. The check
        // also comes first because the result may be read only from a finished task.
        ASSERT_TRUE(move.IsDone()) << reason;
        EXPECT_FALSE(move.Result() || moves->IsLoading()) << reason;
        rig.Play("hears: BGM_investigation");
    };
    const auto& states = VelinManager::States();
    expectRefusal("the opening plays", moves->LoadMemoryRoomSceneAsync(Ahead));
    rig.Play("play: chapters/street/arrival.txt\nwait: 1");
    // The story was never left through the transitioner, so there is no place to return to.
    expectRefusal("no chapter was left", moves->LoadCurrentSequenceAsync(Ahead));

    const auto busy = VelinManager::Busy()->CreateToken(Velin::BusyPriorityType::NoBlackout, {});
    expectRefusal("busy", moves->LoadDezuzadChapterSequenceAsync(1101, Ahead));
    // If the token were kept, the following moves would be refused for being busy and would prove
    // nothing about their own reasons.
    busy->Dispose();

    VelinManager::Screen()->SetFadeColorSequenceNormal(ColorDefine::Black);
    expectRefusal("faded", moves->LoadMemoryRoomSceneAsync(Ahead));
    VelinManager::Screen()->SetFadeColorSequenceNormal(ColorDefine::TransparentBlack);

    states->EvtState().SetSwitch(12000, true);
    expectRefusal("forbidden", moves->LoadMemoryRoomSceneAsync(Ahead));
    states->EvtState().SetSwitch(12000, false);

    states->SetGlobalSwitch(1000, false);
    expectRefusal("no watch yet", moves->LoadMemoryRoomSceneAsync(Ahead));
    states->SetGlobalSwitch(1000, true);

    // This is the call that was refused above, now with nothing in its way. It is not awaited yet,
    // so the next two lines see the game in the middle of the move.
    const auto first = moves->LoadMemoryRoomSceneAsync(Ahead);
    EXPECT_FALSE(moves->LoadDezuzadChapterSequenceAsync(1101, Ahead).Result());
    EXPECT_TRUE(rig.The<MenuStopper>()->CheckIsSystemMenuNotAvailable());
    EXPECT_TRUE(rig.Finish(first));
}

// Switch 1001 notes the first return to the story and 1002 the first chapter chosen. A move out of
// the song room sets neither.
TEST(Travel, NotesTheFirstMovesOnlyFromThePocketWatchRoom) {
    RoomRig rig({}, InTheStreet);
    const auto moves = rig.The<MemoryRoomTransitioner>();
    // The arrival is played again after each return, since its opening would refuse the next move.
    const auto backInTheStreet = [&](const Host::Task<bool>& move) {
        EXPECT_TRUE(rig.Finish(move));
        rig.Play("play: chapters/street/arrival.txt\nwait: 1");
    };
    // The fade has to be over before the test goes on, because a faded screen also refuses a move.
    const auto leave = [&] {
        EXPECT_TRUE(rig.Finish(moves->LoadMemoryRoomSceneAsync(Ahead)));
        rig.Play("not view is: faded\nwait: 3");
    };

    rig.Enter(SongRoom, {});
    backInTheStreet(moves->LoadDezuzadChapterSequenceAsync(1102, Ahead));
    EXPECT_FALSE(rig.IsOn(1001) || rig.IsOn(1002));

    leave();
    backInTheStreet(moves->LoadCurrentSequenceAsync(Ahead));
    // Returning to the same place sets only 1001. The second round differs just in choosing a
    // chapter, and that adds 1002.
    EXPECT_TRUE(rig.IsOn(1001) && !rig.IsOn(1002));

    leave();
    backInTheStreet(moves->LoadDezuzadChapterSequenceAsync(1102, Ahead));
    EXPECT_TRUE(rig.IsOn(1002));
}

TEST(Travel, TakesNothingAlongThatTheAlarmBeginsMeanwhile) {
    RoomRig rig({}, "start: node 1202");
    // Switch 1000 stands for having the watch. Without it every move in the loop would be refused.
    rig.TurnOn({1000});
    const auto moves = rig.The<MemoryRoomTransitioner>();
    // The times spread over about two seconds, so the moves fall at different stages of the alarm.
    // Whatever music or sequence it starts must not reach the room.
    for (const double seconds : {0.05, 0.2, 0.5, 0.8, 1.1, 1.5, 1.9, 2.2}) {  // since the watchman attacks
        SCOPED_TRACE(seconds);
        rig.Play(
            fmt::format("play: chapters/yard/way_in.txt\ncrouch:\nwalk to: InTheOpen\nwalk to: InTheMiddle\n"
                        "look at: Patroller/Eyes\nguard: Patroller Attack\nwait: {}",
                        seconds));
        EXPECT_TRUE(rig.Finish(moves->LoadMemoryRoomSceneAsync(Ahead)));
        rig.Play("not view is: faded\nnot hears: BGM_evening\nwait: 1");
        EXPECT_FALSE(VelinManager::Sequence()->IsAnyPlaying());
        // The way back restores the yard, where the next round begins its script anew.
        EXPECT_TRUE(rig.Finish(moves->LoadCurrentSequenceAsync(Ahead)));
    }
}

TEST(Travel, ToARoomThatCannotBeLoadedLeavesThePlayerFree) {
    // Replacing the opening brace makes the scene's JSON unreadable, so the move fails only after
    // it was accepted.
    RoomRig rig({{"memory_room/scenes/EvtMemoryRoom_PocketWatch.json", "{", "broken"}}, InTheStreet);
    const auto moves = rig.The<MemoryRoomTransitioner>();
    // Finish asks for the task's result, and that is where the loading error is thrown again.
    EXPECT_THROW(rig.Finish(moves->LoadMemoryRoomSceneAsync(Ahead)), Host::Exception);
    rig.RunUntil([] { return !VelinManager::Screen()->HasAnyFade(); });
    EXPECT_FALSE(moves->IsLoading() || IsPaused());

    // The chapter was left before the loading failed, so it is remembered and the way back works.
    // Walking away from the spawn point then shows that the controls are free.
    EXPECT_TRUE(rig.Finish(moves->LoadCurrentSequenceAsync(Ahead)));
    rig.Play("play: chapters/street/arrival.txt\nwalk: 2\nnot stands at: Spawn");
}

// The room is entered directly and not from a chapter, so using the watch leads nowhere: scene and
// watch have to stay.
TEST(Watch, StaysWhenThereIsNoWayBackAndCanBeLocked) {
    RoomRig rig;
    rig.Enter("EvtMemoryRoom_PocketWatch", {});
    rig.Play("point at: PocketWatch\npress: right\nholds: RightHand PocketWatch\npress: left\nrelease: left\nwait: 2");
    rig.Play("scene: EvtMemoryRoom_PocketWatch\nholds: RightHand PocketWatch");

    // The lock is set while the watch is in the hand. What is checked is that it cannot be taken
    // again after the release.
    rig.The<PocketWatch>()->UpdateWatchGrabbility(false);
    rig.Play(
        "release: right\nwait: 1\npoint at: PocketWatch\npress: right\nwait: 0.3\nnot holds: RightHand PocketWatch");
    rig.The<PocketWatch>()->UpdateWatchGrabbility(true);
    // The button is still down from the failed attempt, so it has to be released before it can be
    // pressed anew.
    rig.Play("release: right\npoint at: PocketWatch\npress: right\nholds: RightHand PocketWatch");
}

}  // namespace
}  // namespace Fennic::Solvane::MemoryRoom
