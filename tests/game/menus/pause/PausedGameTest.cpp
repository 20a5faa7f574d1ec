// What a player notices of a pause, in the whole game.
#include "TestGame.h"
#include "app/playthrough/Words.h"
#include "engine/characters/AvatarController.h"
#include "engine/characters/CharaAnimController.h"
#include "engine/commands/screen/CommandSuppressPauseOnFade.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "foundation/data/ColorDefine.h"
#include "game/menus/pause/PauseSystem.h"
#include "game/menus/pause/ThemeSongPauseSystem.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/physics/Collider.h"
#include "host/picture/visuals/Movie.h"
#include "host/picture/visuals/SkinVisual.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/HandTracker.h"
#include "sound/library/FNSound3D.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/MusicManager.h"
#include "sound/library/channels/SEManager.h"

namespace Fennic::Solvane::Pause {
namespace {

using FNSound::SoundManager;
using Platform::VRPlatformManager;
using Velin::VelinManager;

// Goes straight to the pause system, so a test can hold a reason without opening the menu that
// would bring it. The instance is looked up at each call because every test starts a game of its
// own.
void Set(PauseType reason, bool isPaused) {
    PauseSystem::Instance()->ChangePauseState(reason, isPaused);
}

PauseType Reasons() {
    return PauseSystem::Instance()->CurrentPauseType();
}

TEST(PausedGame, LeavesThingsInTheirSocketsAndInHandsUntilTheseOpen) {
    // Declared before the game, here and in the other tests, so that the folder outlasts the game
    // that saves into it.
    const TestContent saves{};
    TestGame game(saves.Folder());
    game.Play("wait: 2\nlook at: Cradle\nwalk: 4.4\npoint at: Moon\npress: right\nholds: RightHand Moon\nwait: 1");
    // The first round keeps the hand closed through the pause, and the Moon must still be held
    // afterwards. The second starts from that grip and opens the hand during the pause, so the
    // Moon must be gone from it once the game resumes.
    for (const bool opens : {false, true}) {
        Set(PauseType::SystemMenu, true);
        game.Play(opens ? "wait: 0.3\nrelease: right\nwait: 1" : "wait: 1");
        Set(PauseType::SystemMenu, false);
        game.Play(opens ? "not holds: RightHand Moon" : "wait: 0.1\nholds: RightHand Moon");
    }

    game.Play("wait: 1\npoint at: Moon\npress: right\nholds: RightHand Moon\nwait: 1\nrelease: right");
    // The Moon has just been let go, and putting it exactly at the socket's position makes the
    // socket take it. The pause that follows must not make the socket drop it.
    FindNamed("Moon")->SetPosition(FindNamed("Hold")->Position());
    game.Play("holds: Hold Moon");
    Set(PauseType::SystemMenu, true);
    game.Play("wait: 0.2\nholds: Hold Moon");
}

TEST(PausedGame, AReturnToTheTitleLiftsTheThemeSongsPause) {
    const TestContent saves{};
    TestGame game(saves.Folder());
    game.Play("wait: 2");
    // There is no matching DisablePause() in this test: the return to the title alone has to lift
    // the reason.
    ThemeSong::BaseThemeSongPauseSystem::Instance()->EnablePause();
    VelinManager::Instance()->ForceTitle("ShowroomFloor");
    game.Play("scene: ShowroomFloor\nwait: 1");
    EXPECT_EQ(Reasons(), PauseType::None);
}

TEST(PausedGame, TakesHandsAndWalkingAwayAndGivesThemBack) {
    const TestContent saves{};
    TestGame game(saves.Folder());
    game.Play("wait: 2");
    const auto& rig = VRPlatformManager::Instance();
    // Tells whether walking moves the head at all. The 0.05 leaves room for small movements that
    // are not a walk.
    const auto walks = [&] {
        const glm::vec3 before = rig->HeadObject()->Place()->Position();
        game.Play("walk: 0.6");
        return glm::distance(before, rig->HeadObject()->Place()->Position()) > 0.05f;
    };
    ThemeSong::BaseThemeSongPauseSystem::Instance()->EnablePause();
    EXPECT_FALSE(walks());
    EXPECT_FALSE(rig->RightHandObject()->Self()->IsActiveSelf());
    ThemeSong::BaseThemeSongPauseSystem::Instance()->DisablePause();
    EXPECT_TRUE(walks());
    EXPECT_TRUE(rig->RightHandObject()->Self()->IsActiveSelf());

    // Two categories switch the colliders off, and these reasons have one each.
    for (const auto& [first, last] : {std::pair{PauseType::MainMenu, PauseType::SystemMenu},
                                      std::pair{PauseType::SystemMenu, PauseType::MainMenu}}) {
        // The colliders may come back only when the second reason goes too. MainMenu (32769) and
        // SystemMenu (49128) share just the bit 32768, so clearing one really does lift categories
        // while the other still holds its own. Both orders are tried, since a switch that simply
        // follows the latest change would turn the colliders on too early.
        Set(first, true);
        Set(last, true);
        Set(first, false);
        EXPECT_FALSE(rig->RightHandObject()->Collider()->IsEnabled());
        Set(last, false);
        EXPECT_TRUE(rig->RightHandObject()->Collider()->IsEnabled());
    }

    const auto avatar = VelinManager::Objects()->Avatars()->CurrentAvatar()->Self();
    // The focus is lost first and given back second, so the loop also checks the avatar's return
    // and leaves the game unpaused.
    for (const bool hasFocus : {false, true}) {
        Host::Application::SetHasFocus(hasFocus);
        game.Wait(0.1);
        EXPECT_EQ(avatar->IsActiveSelf(), hasFocus);
    }
}

TEST(PausedGame, LetsTweensDelaysTimelinesAndFilmsGoOnWhereTheyStood) {
    const TestContent saves{};
    TestGame game(saves.Folder(), {.scene = "ShowroomFloor"});
    const auto film = Host::SceneObject::Create("Film")->Add<Host::MoviePlayer>();
    // A speed other than the usual 1 shows that resuming restores the film's own speed and does
    // not just set a default.
    film->SetSpeed(1.5f);
    const auto place = film->Place();
    // Linear from 0 to 1 in one second, so x equals the running time in seconds and can be
    // compared with the timeline's clock.
    Host::Tween::To([=] { return place->Position().x; }, [=](float x) { place->SetPosition({x, 0, 0}); }, 1, 1)
        .Ease(Host::Ease::Linear)
        .LinkTo(place);
    const auto timeline = std::make_shared<Host::Timeline>();
    timeline->length = 2;
    const auto player = film->Self()->Add<Host::TimelinePlayer>();
    player->SetTimeline(timeline);
    player->Play();
    // The delay has 0.2 s left when the pause begins at 0.5 s. Had it counted the paused second,
    // it would be done by the check in the pause. With the 0.25 s after resuming it reaches 0.75 s
    // and has to be done.
    const Host::Task<> delay = Host::Delay(0.7);
    game.Wait(0.5);

    Set(PauseType::SystemMenu, true);
    game.Wait(1);
    EXPECT_NEAR(place->Position().x, 0.5, 0.03);
    EXPECT_NEAR(player->Time(), 0.5, 0.03);
    EXPECT_EQ(film->Speed(), 0);
    EXPECT_FALSE(delay.IsDone());

    Set(PauseType::SystemMenu, false);
    game.Wait(0.25);
    EXPECT_NEAR(place->Position().x, 0.75, 0.03);
    EXPECT_NEAR(player->Time(), 0.75, 0.03);
    EXPECT_EQ(film->Speed(), 1.5f);
    EXPECT_TRUE(delay.IsDone());
}

TEST(PausedGame, HaltsASpeakerWithOpenEyesAndLetsHisLookGoOnWhereItStood) {
    const TestContent saves{};
    TestGame game(saves.Folder());
    game.Play(TestGame::Shipped("chapters/evening/playthrough.txt", "wears: Guide Frown"));
    const auto guide = VelinManager::Objects()->GetCharacter(1)->CharaAnimController();
    const auto shape = [&](const char* name) {
        return guide->FaceMesh->ShapeWeight(guide->FaceMesh->ShapeIndex(name));
    };
    const auto moth = Host::SceneObject::Create("Moth")->Place();
    const auto wayLeft = [&] { return glm::distance(guide->TargetTransform->Position(), moth->Position()); };
    // The moth starts 1 above the point the guide looks at, so wayLeft() begins at 1 and falls to
    // 0 as the look arrives.
    moth->SetPosition(guide->TargetTransform->Position() + glm::vec3(0, 1, 0));
    guide->SetNextLookAtTarget(moth, 0, 1);
    game.Wait(0.4);
    guide->PlayBlink(1);
    game.Wait(0.1);
    // An assertion that ends the test: with the eyes not closed by now, finding them open in the
    // pause would prove nothing.
    ASSERT_GT(shape("Blink"), 90);

    Set(PauseType::SystemMenu, true);
    // One frame lets the pause take hold before the values are noted. After that the mouth and the
    // head are compared for exact equality over two seconds, so even a slight drift fails.
    game.RunFrame();
    const float way = wayLeft();
    const float mouth = shape("MouthOpen");
    const glm::quat head = guide->HeadTransform->Rotation();
    game.Wait(2);
    EXPECT_EQ(shape("Blink"), 0);
    EXPECT_EQ(shape("MouthOpen"), mouth);
    EXPECT_EQ(guide->HeadTransform->Rotation(), head);

    Set(PauseType::SystemMenu, false);
    game.Wait(0.05);
    // Shortly after resuming, the look must be near where it stood and still short of the moth. A
    // look that had gone on unseen during the pause would already be there and fail the second
    // check.
    EXPECT_NEAR(wayLeft(), way, 0.15);
    EXPECT_GT(wayLeft(), 0.2);
    game.Wait(0.6);
    EXPECT_NEAR(wayLeft(), 0, 0.01);
}

TEST(PausedGame, LeavesAPickupInTheHandUntilThatOpens) {
    const TestContent saves{};
    TestGame game(saves.Folder(), {.scene = "ShowroomReactions"});
    game.Play("wait: 1\npoint at: Ball\nwait: 0.2\npress: right\nholds: RightHand Ball");
    // As with the Moon above, the first round must leave the Ball in the hand, because the second
    // needs it there to let go of it.
    for (const bool opens : {false, true}) {
        Set(PauseType::SystemMenu, true);
        game.Play(opens ? "release: right\nwait: 0.3" : "wait: 0.3");
        Set(PauseType::SystemMenu, false);
        game.Play(opens ? "not holds: RightHand Ball" : "wait: 0.3\nholds: RightHand Ball");
    }
}

TEST(PausedGame, PlaysTheSoundsThatBothReasonsAllowInEveryOrder) {
    const TestContent saves{};
    TestGame game(saves.Folder(), {.scene = "Title"});
    // The fade has to be over before the first check, because a fade is a reason itself and
    // Reasons() would then not be None when both others are cleared.
    game.Play("hears: BGM_title\nnot view is: faded");
    const auto music = SoundManager::Music()->CurrentFNSound3D();
    const auto menuSound = SoundManager::SE()->FNSound3DList().front();

    // next_permutation reaches each order only from a sorted start. Two pairs of equal values give
    // 4! / (2! * 2!) = 6 orders. Each reason appears twice, set the first time and cleared the
    // second, so each order ends with both cleared and the next one starts afresh.
    std::array order{PauseType::System, PauseType::System, PauseType::SystemMenu, PauseType::SystemMenu};
    do {
        // Started anew for each order, so that the sound does not run out before the last one is
        // tried.
        ASSERT_TRUE(SoundManager::SE()->PlayCore({}, "SE_cmn_UIoperation_20", {}, {}, 0));
        std::map<PauseType, bool> isSet;
        for (const PauseType reason : order) {
            Set(reason, isSet[reason] = !isSet[reason]);
            game.RunFrame();
            const std::pair before{music->GetTime(), menuSound->GetTime()};
            game.Wait(0.05);
            SCOPED_TRACE(fmt::format("system {}, menu {}", isSet[PauseType::System], isSet[PauseType::SystemMenu]));
            // A sound plays if its time moves on within 0.05 s. Either reason stops the music, but
            // the menu sound stops only when System is the reason reported, so the menu can still
            // be heard while it is open.
            EXPECT_EQ(music->GetTime() != before.first, Reasons() == PauseType::None);
            EXPECT_EQ(menuSound->GetTime() != before.second, Reasons() != PauseType::System);
        }
    } while (std::ranges::next_permutation(order).found);
}

TEST(PauseOnFade, PausesUntilTheAlphaIsZeroUnlessSuppressed) {
    const TestContent saves{};
    TestGame game(saves.Folder(), {.scene = "ShowroomFloor"});
    const auto reasonsAt = [&](float alpha) {
        VelinManager::Screen()->SetFadeColorSequenceBlink(ColorDefine::Black.WithAlpha(alpha));
        game.Wait(0.05);
        return Reasons();
    };
    EXPECT_EQ(reasonsAt(1), PauseType::Fade);
    // Even a nearly invisible fade still holds the reason, which goes only at an alpha of 0.
    EXPECT_EQ(reasonsAt(0.01f), PauseType::Fade);

    const auto suppress = std::make_shared<Velin::CommandSuppressPauseOnFade>();
    suppress->IsSuppressed = true;
    // The processor is a temporary that lasts until the end of this statement, so the result has
    // to be awaited within it.
    suppress->PlayAsync(*std::make_shared<Velin::SequenceProcessor>(), {}).Result();
    EXPECT_EQ(reasonsAt(0), PauseType::None) << "a fade that has paused still resumes";
    EXPECT_EQ(reasonsAt(1), PauseType::None);

    // The restart must also drop the suppression, so a fade pauses the game again.
    game.Play("restart: scene ShowroomFloor");
    EXPECT_EQ(reasonsAt(1), PauseType::Fade);
}

}  // namespace
}  // namespace Fennic::Solvane::Pause
