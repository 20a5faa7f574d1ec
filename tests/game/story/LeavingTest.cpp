// The player leaves a chapter at any moment. Nothing of it stays behind, and he can play it again.
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/state/VelinStateController.h"
#include "game/inventory/info_menu/MainMenuController.h"
#include "game/menus/pause/PauseSystem.h"
#include "game/menus/system/SystemMenuController.h"
#include "game/stealth_npc/stealth/run/StealthGameManager.h"
#include "game/story/StoryRig.h"
#include "host/frame/Clock.h"
#include "sound/library/SoundManager.h"

namespace Fennic::Solvane {
namespace {

using FNSound::SoundManager;
using Velin::VelinManager;

/// All that a flow can take, and has to give back.
std::string Holds() {
    return fmt::format("pause {}, busy {}, locomotion {}, auto-save locks [{}], time scale {}",
                       std::to_underlying(Pause::PauseSystem::Instance()->CurrentPauseType()),
                       std::to_underlying(VelinManager::Busy()->CurrentBusyPriority()),
                       VelinManager::Locomotion()->ReservesLocomotion().Value(),
                       VelinManager::States()->DumpAutoSaveLockList(), Host::Clock::TimeScale());
}

/// Whether there are watchmen who may still catch him.
bool IsWatched() {
    const auto run = Host::SceneObject::FindFirst<Stealth::StealthGameManager>();
    return run && run->IsInProgress();
}

/// Whether a tutorial keeps the info menu open until he has done what it asks for.
bool IsKeptInTheInfoMenu() {
    const auto menu = Host::SceneObject::FindFirst<UI::InfoMenu::MainMenuController>();
    return menu->IsOpen() && menu->IsCloseLockedFromProbeLogCommand();
}

/// By the system menu. Where that is refused, he leaves as the debug keys do.
void LeaveForTheTitle(StoryRig& rig) {
    rig.Play("release: left\nrelease: right\nkey: T\nkey: M\nwait: 1.5");  // he may be holding T to aim a teleport
    if (VelinManager::SystemMenuController()->IsOpen()) {
        rig.Play("click: ToTitle\nclick: Yes");
    } else {
        VelinManager::Instance()->ForceTitle();
    }
    rig.Play("title:\nnot view is: faded\nnot view is: monochrome\nwait: 5");
}

class Leaving : public testing::TestWithParam<Chapter> {};

TEST_P(Leaving, ForTheTitleLeavesNothingBehindAndTheChapterCanBePlayedAgain) {
    std::string holds;
    std::multiset<std::string> sounds;
    {
        StoryRig rig(GetParam());
        rig.Play("restart: scene Title\ntitle:\nwait: 8");
        holds = Holds();
        sounds = SoundManager::Instance()->PlayingCues();
    }
    for (const int seed : Seeds()) {
        StoryRig rig(GetParam());
        const std::string atTheStart = rig.saves + "-at-the-start";
        rig.Copy(rig.saves, atTheStart);
        SCOPED_TRACE(fmt::format("seed {}, line {}", seed, rig.SeededLine(seed)));
        ASSERT_NO_THROW(rig.PlayUpTo(rig.SeededLine(seed)));
        const bool wasInTheInfoMenu = VelinManager::MainMenuController()->IsOpen();

        ASSERT_NO_THROW(LeaveForTheTitle(rig));
        EXPECT_EQ(Holds(), holds);
        EXPECT_EQ(SoundManager::Instance()->PlayingCues(), sounds);

        // The game was saved on the way, and the playthrough expects the chapter as it begins.
        rig.Copy(atTheStart, rig.saves);
        ASSERT_NO_THROW(rig.Play(ContinueTheGame));
        ASSERT_NO_THROW(rig.Play("not title:"));  // until then, the switches are those of the game that he has left

        // The archive keeps the page that he has turned to, and the playthrough expects the first.
        EXPECT_NO_THROW(wasInTheInfoMenu ? rig.PlayUpTo(3) : rig.PlayFrom(0));
    }
}

TEST_P(Leaving, ForAMenuGivesBackAllThatTheMenuTook) {
    for (const int seed : Seeds()) {
        StoryRig rig(GetParam());
        SCOPED_TRACE(fmt::format("seed {}, line {}", seed, rig.SeededLine(seed)));
        ASSERT_NO_THROW(rig.PlayUpTo(rig.SeededLine(seed)));
        for (const auto& [menu, key] :
             {std::pair(VelinManager::MainMenuController(), "I"), {VelinManager::InventoryMenuController(), "X"}}) {
            if (menu->IsOpen()) {
                rig.Play(fmt::format("wait: 1\nkey: {}", key));
            }
        }
        rig.Play("release: left\nrelease: right\nwait: 8");
        while (Pause::PauseSystem::Instance()->ValidatePauseCategoryEnabled(Pause::PauseCategory::Locomotion)) {
            rig.Play("not view is: faded\nwait: 1");  // a watchman may have caught him
        }
        const std::string holds = Holds();
        for (const std::string_view key : {"M", "I", "X"}) {
            if (key == "X" && VelinManager::Sequence()->IsNormalPlaying()) {
                continue;  // there it lets the lines go on by themselves
            }
            const bool wasWatched = IsWatched();
            rig.Play(fmt::format("key: {}\nwait: 2", key));
            if (key == "M") {
                EXPECT_EQ(IsWatched(), wasWatched) << "only this menu stops the watchmen";
            }
            rig.Play(fmt::format("key: {}\nwait: 3", key));
            if (const bool isCaught = IsWatched() != wasWatched; isCaught || IsKeptInTheInfoMenu()) {
                break;
            }
            EXPECT_EQ(Holds(), holds) << "after the key " << key;
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Story, Leaving, testing::ValuesIn(Chapters), testing::PrintToStringParamName());

}  // namespace

}  // namespace Fennic::Solvane
