// Every way into and out of the system menu leaves the game as it was.
#include "app/playthrough/Words.h"
#include "effects/shading/MonochromeController.h"
#include "engine/characters/AvatarController.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "game/exploration/dive/MemoryDiveManager.h"
#include "game/menus/DialogFacade.h"
#include "game/menus/MenuGame.h"
#include "game/menus/pause/PauseSystem.h"
#include "host/frame/Waits.h"
#include "sound/library/FNSound3D.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"

namespace Fennic::Solvane::SystemMenu {
namespace {

using Velin::VelinManager;

// Held() joins its words in the order of its table, so this string must list the same words in
// that same order to compare equal.
const std::string AllThatItHolds = "open paused layer tint hands";

Velin::BaseGameMenuController& Menu() {
    return *VelinManager::SystemMenuController();
}

// Gives the name of each condition that holds, in table order and parted by spaces. One comparison
// thus shows both what is missing and what is left over. The laser entry is negated, so an empty
// result means that the lasers are on and everything else is off.
std::string Held() {
    const auto& screen = *VelinManager::Screen();
    const std::pair<const char*, bool> all[] = {
        {"open", Menu().IsOpen()},
        {"paused", Pause::PauseSystem::Instance()->CurrentPauseType() != Pause::PauseType::None},
        {"layer", screen.TargetSystemSceneLayer() != Velin::SystemSceneLayerType::InGame},
        {"tint", MonochromeController::Instance()->Find(MonochromeMode::SystemMenu) != nullptr},
        {"hands", VelinManager::Objects()->Avatars()->SystemMenuAvatar()->IsSpawned()},
        {"black", screen.HasAnyFade()},
        {"no lasers", !AreLasersOn()},
        {"dialog", UI::Dialog::DialogFacade::Instance()->IsOpened()},
    };
    std::vector<std::string> held;
    for (const auto& [name, isHeld] : all) {
        if (isHeld) {
            held.emplace_back(name);
        }
    }
    return fmt::format("{}", fmt::join(held, " "));
}

// One game goes through all the ways out, so whatever one of them leaves behind also shows in the
// check before the next.
TEST(SystemMenu, GivesEverythingBackOnEveryWayOut) {
    MenuGame game;
    const char* const waysOut[] = {
        "key: M",
        "click: Continue",
        "click: Continue\nwait: 1.2\nkey: M\nwait: 2\nclick: Continue",  // again before the button is ready
        "click: ToHelp\nkey: M",                                         // during the change of panel
        "click: ToOptions\nclick: GeneralTab\nclick: Reset\nfinds: Yes\nkey: M",
        "click: ToTitle\nfinds: Yes\nkey: M",
        "click: ToTitle\nclick: No\nwait: 0.5\nclick: Continue",
        "wait: 1\nclick: ToTitle\nclick: Yes\nkey: M\ntitle:\nnot view is: faded",
    };
    for (const char* const wayOut : waysOut) {
        game.OpenMenu();
        EXPECT_EQ(Held(), AllThatItHolds) << "before " << wayOut;
        // The added wait lets the closing run to its end before the state is read.
        game.Play(fmt::format("{}\nwait: 1.5", wayOut));
        // An assertion rather than an expectation, since the next way out would start from a state
        // that is already wrong.
        ASSERT_EQ(Held(), "") << wayOut;
    }
}

TEST(SystemMenu, EndsADiveOnTheWayToTheTitle) {
    MenuGame game;
    const auto dive = MemoryDive::MemoryDiveManager::Instance();
    dive->RequestState(MemoryDive::MemoryDiveState::MemoryDivePlaying);
    game.OpenMenu();
    EXPECT_TRUE(dive->IsMemoryDiveMode());
    game.Play("click: ToTitle\nclick: Yes\ntitle:\nnot view is: monochrome");
    EXPECT_FALSE(dive->IsMemoryDiveMode());
}

TEST(SystemMenu, WorksWhileTheStoryFadesBehindIt) {
    MenuGame game;
    game.OpenMenu();
    // The fade starts while the menu is open, so two owners now ask for a pause. Closing the menu
    // must give back its own share and leave the fade's.
    VelinManager::Screen()->SetFadeColorSequenceBlink({0, 0, 0, 1});
    game.Play("wait: 0.1\nclick: Continue\nwait: 1.5");
    EXPECT_EQ(Held(), "paused black no lasers") << "the fade's own pause follows the menu";
}

TEST(SystemMenu, LeadsToTheTitleWhenTheStoryCannotGoOn) {
    // Swaps the command's type in the story file and leaves its other fields, so that the node
    // fails when it runs.
    const Edit fault{"chapters/other_morning/sequences/1204.json", R"("$type": "CommandText", "ParamIndex": 120400)",
                     R"("$type": "CommandAreaFade")"};  // its target is missing
    const std::string message = "Something has gone wrong, and the story cannot go on. You return to the title.";
    for (const std::string_view device : {"", "start: headset\n"}) {
        MenuGame game({fault},
                      fmt::format("{}start: node 1204\nerror: Target[World\nreads: {}\nwait: 0.6", device, message));
        // The dialog holds the pause, the layer and the hands without the menu: "open" and "tint"
        // are absent. So is "no lasers", which means that the lasers are on while the dialog waits
        // for its click.
        EXPECT_EQ(Held(), "paused layer hands dialog");
        game.Play("click: OK\ntitle:\nnot view is: faded\nwait: 1");
        EXPECT_EQ(Held(), "");
    }
}

// The card returns to the title by itself, and would take an open menu along.
TEST(SystemMenu, IsRefusedOnTheClosingCard) {
    // The whole script runs in the constructor. It ends by waiting for the title, so the menu is
    // looked at after the card has led there.
    MenuGame game({}, "start: node 130000\nreads: The end\nnot view is: faded\nwait: 0.1\nkey: M\ntitle:");
    EXPECT_FALSE(Menu().IsOpen());
}

// Calls that arrive during a flow are treated differently. A key press during the opening is
// dropped, and so is an Open during the closing, but a Close during the opening still takes
// effect.
TEST(SystemMenu, RunsOneFlowAtATime) {
    MenuGame game;
    game.Play("key: M\nkey: M\nwait: 2");
    EXPECT_EQ(Held(), AllThatItHolds) << "a second press during the opening";

    // The first Close starts the flow and the other two calls fall into it. Had the Open been kept
    // for later, the menu could be open again after the wait.
    Menu().Close();
    Menu().Open();
    Menu().Close();
    game.Play("wait: 1.5");
    EXPECT_EQ(Held(), "") << "calls during the closing";

    Menu().Open();
    Menu().Close();
    // The button is found first, which shows that the opening went ahead. The longer wait then
    // covers the rest of the opening and the closing.
    game.Play("finds: Continue\nwait: 2.5");
    EXPECT_EQ(Held(), "") << "a Close during the opening";
}

TEST(SystemMenu, SoundsARefusalExceptInSilentScenes) {
    MenuGame game({}, "start: scene Title\ntitle:\nwait: 2\nkey: M");
    // Looks straight after the key press, while a refusal sound would still be in the list of
    // players.
    for (const auto& player : FNSound::SoundManager::SE()->FNSound3DList()) {
        EXPECT_NE(player->GetCueName(), "SE_cmn_inventory_ng");
    }
    game.Play("wait: 1");
    EXPECT_FALSE(Menu().IsOpen());

    game.Play("restart: scene ShowroomFloor\nscene: ShowroomFloor\nwait: 1");
    // Forbids opening in a scene that is not silent, so the Open that follows is refused with the
    // sound.
    Menu().UpdateOpenability(false);
    Menu().Open();
    game.Play("hears: SE_cmn_inventory_ng\nwait: 1");
    EXPECT_EQ(Held(), "");
}

TEST(SystemMenu, ClosesAlsoWhenItsChartLacksTheState) {
    // Puts a state name that the chart lacks in front of the "m_animator" key, and repeats that
    // key so that the JSON stays whole.
    MenuGame game({{"menus/system_menu.json", R"("m_animator")", R"("m_normalStateName": "Missing", "m_animator")"}});
    game.OpenMenu();
    game.Play("key: M\nwait: 1.5");
    EXPECT_EQ(Held(), "");
}

TEST(SystemMenu, LetsTheGameGoOnWhenAFlowFails) {
    // Each case has the edit that breaks a flow, the steps that run into it, and the script that
    // expects the error. The first breaks the menu's animator, the second the way to the title.
    const std::tuple<Edit, const char*, const char*> cases[] = {
        {{"menus/system_menu.json", R"("m_animator": "#frame")", R"("m_animator": null)"},
         "wait: 0.1",
         "error: StateAnimator\nkey: M\nwait: 2"},
        {{"story/scenes.json", R"("SceneNameTitle": "Title")", R"("SceneNameTitle": "Nowhere")"},
         "click: ToTitle\nclick: Yes",
         "error: Nowhere"},
    };
    for (const auto& [edit, deed, failure] : cases) {
        MenuGame game({edit});
        game.OpenMenu();
        game.Play(deed);
        game.Finish(Host::Delay(2));  // a title that does not exist leaves no floor, which no playthrough puts up with
        game.Play(failure);
        EXPECT_EQ(Held(), "") << deed;
        // A flow that failed must not count as still running, or this Open would be ignored.
        Menu().Open();
        game.Finish(Host::Delay(1.5));
        EXPECT_TRUE(Menu().IsOpen()) << deed;
    }
}

}  // namespace
}  // namespace Fennic::Solvane::SystemMenu
