// The title: what it tells and offers, how it starts games, and its language panel.
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/scenes/VelinSceneController.h"
#include "game/boot/title/AfterEndCredit.h"
#include "game/boot/title/TitleEntryPoint.h"
#include "game/inventory/archive/window/ArchiveElement.h"
#include "game/menus/MenuGame.h"
#include "game/menus/pause/PauseSystem.h"
#include "game/menus/settings/IConfigSaveController.h"
#include "host/injection/Installer.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "host/picture/visuals/MeshVisual.h"

#include <fstream>
#include <functional>
#include <thread>

namespace Fennic::Solvane::TitleMenu {
namespace {

using Velin::VelinManager;

// Ends with a line break, so that further steps can be appended directly. It must stand above
// ToTheMenu, which is built from it when the program starts.
const std::string Wake = "play: title/wake.txt\n";
const std::string ToTheMenu = "start: scene Title\n" + Wake;

/// The story itself has no community yet.
const Edit WithCommunity{"title/menu.json", R"("m_japaneseDiscordUrl": "", "m_otherLanguagesDiscordUrl": "")",
                         R"("m_japaneseDiscordUrl": "https://example.org/ja",
                                          "m_otherLanguagesDiscordUrl": "https://example.org/")"};

/// Where the menu's first two buttons stand, from the top: "Continue ToMemoryRoom", or "- Continue".
std::string FirstButtons() {
    // A button higher than 0.2 takes the first slot and any other the second; one that is not
    // found leaves its "-". Continue alone in the lower place therefore gives "- Continue".
    std::string slots[] = {"-", "-"};
    for (const std::string name : {"Continue", "ToMemoryRoom"}) {
        if (const auto button = FindNamed("Top/" + name)) {
            slots[button->LocalPosition().y > 0.2f ? 0 : 1] = name;
        }
    }
    return slots[0] + " " + slots[1];
}

TEST(Title, TellsEachPieceOfNewsOnce) {
    const std::string welcome =
        "reads: Good to see you again. If the moon puzzles you, others are searching the harbour too.\n"
        "click: Back\n";
    const std::string thanks =
        "reads: Thank you for looking for the moon. Tell the others whom you suspected.\nclick: Back\n";
    // The button to the memory room must be missing until this news is told. No click on Back
    // belongs to it, so the thanks can follow at once.
    const std::string reveal =
        "not finds: ToMemoryRoom\n"
        "reads: The memory room is open. There you can relive both days.\n";
    // With 10010 alone both the reveal and the thanks come. Setting 11 as well drops the thanks,
    // and setting 13000 drops the reveal. The room's button depends only on 10010 in these cases,
    // and it moves Continue to the first slot.
    const struct {
        std::vector<int> switches;
        std::string news;
        std::string buttons;
    } cases[] = {{{}, welcome, "- Continue"},
                 {{10, 11, 13000}, "", "- Continue"},
                 {{10010}, reveal + thanks, "Continue ToMemoryRoom"},
                 {{10010, 11}, reveal, "Continue ToMemoryRoom"},
                 {{10010, 13000}, thanks, "Continue ToMemoryRoom"}};
    MenuGame game({WithCommunity});
    for (const auto& [switches, news, buttons] : cases) {
        // All cases share one game, so the switches of the last one are cleared first.
        VelinManager::States()->ClearGlobalSwitch();
        for (const int index : switches) {
            VelinManager::States()->SetGlobalSwitch(index, true);
        }
        VelinManager::States()->SaveGlobalAsync().Forget();
        // News that is not expected would keep the help from opening.
        for (const std::string& told : {news, std::string()}) {
            // The first round expects the news and the second, after another restart, expects
            // none: what has been told must stay told. The buttons have to be the same in both
            // rounds.
            game.Play("restart: scene Title\n" + Wake + told + "click: ToHelp\nclick: Back\nfinds: ToHelp\nwait: 0.3");
            EXPECT_EQ(FirstButtons(), buttons) << news;
        }
    }
}

// Continue is tried without an auto-save, with one, and with a damaged one. The first and the last
// begin at node 100, the second goes on at 1102, and in each the fade must be gone after three
// seconds.
TEST(Title, ContinuesFromTheAutoSaveOrElseBeginsAnew) {
    MenuGame game({}, ToTheMenu + "click: Continue\nnode: 100\nwait: 3");
    EXPECT_FALSE(VelinManager::Screen()->HasAnyFade());

    game.Play("restart: node 1102\nscene: EvtStreet");
    VelinManager::States()->AutoSaveAsync().Forget();
    game.Play("restart: scene Title\n" + Wake + "click: Continue\nnode: 1102\nwait: 3");
    EXPECT_FALSE(VelinManager::Screen()->HasAnyFade());

    // The temporary stream closes at the end of the statement, so the damaged file is complete
    // before the title restarts.
    std::ofstream(SaveFile("File000.vln")) << "damaged";
    game.Play("restart: scene Title\n" + Wake + "click: Continue\nnode: 100\nwait: 3");
    EXPECT_FALSE(VelinManager::Screen()->HasAnyFade());
}

TEST(Title, OffersANewGameInPlaceOfASaveThatItCannotContinue) {
    MenuGame game({}, ToTheMenu);
    // A function and not a stored pointer, so that the manager is asked for its states anew after
    // each restart.
    const auto states = [] { return VelinManager::States(); };
    // The error is announced before the click that causes it. The title then comes up again, has
    // to be woken, and asks its question.
    const std::string refusal =
        "error: There is no game to start\nclick: Continue\n" + Wake +
        "reads: Your save does not fit this version of the story. Begin a new game? The old save is kept.\n";
    // An index that is far too high, a negative one, and a scene that does not exist.
    const std::function<void()> misfits[] = {
        [&] { states()->SetCurrentSequenceIndex(999999); },
        [&] { states()->SetCurrentSequenceIndex(-1); },
        [&] { states()->SetCurrentSceneName("NowhereAtAll"); },
    };
    for (const auto& spoil : misfits) {
        // The run first reaches a proper place, so that only the spoiled value makes the save
        // unfit.
        game.Play("restart: node 1102\nscene: EvtStreet");
        spoil();
        states()->AutoSaveAsync().Forget();
        game.Play("wait: 0.1\nrestart: scene Title\n" + Wake);
        const std::string save = Host::ReadText(SaveFile("File000.vln"));
        // After No the menu works again and the same refusal can be met a second time. That second
        // question stays open for the Yes below.
        game.Play(refusal + "click: No\n" + refusal);
        EXPECT_EQ(Host::ReadText(SaveFile("File000.vln")), save);

        game.Play("click: Yes\nnode: 100\nwait: 3");
        EXPECT_FALSE(VelinManager::Screen()->HasAnyFade());
        // The new game's own auto-save takes the place of File000.vln. Only after it can the test
        // show that the old content was moved aside, byte for byte, and not overwritten.
        game.Finish(states()->AutoSaveAsync());
        EXPECT_EQ(Host::ReadText(SaveFile("File000.vln.unread")), save);
    }
}

TEST(Title, LetsThePlayerWalkAlsoWithoutASignThatLeadsBack) {
    MenuGame game({{"scenes/Title.json", R"("m_wayToMenu": "#wayToMenu",)", ""}});
    // 10010 brings the button to the memory room, while 11 and 13000 keep the thanks and the
    // reveal from standing in the way of the click.
    for (const int index : {10010, 11, 13000}) {
        VelinManager::States()->SetGlobalSwitch(index, true);
    }
    VelinManager::States()->SaveGlobalAsync().Forget();
    // The missing sign is reported as an error, but the player must still be let go to walk.
    game.Play("restart: scene Title\n" + Wake + "error: m_wayToMenuが指定されていません\nclick: ToMemoryRoom\nwait: 1");
    EXPECT_FALSE(IsHeldStill());
}

TEST(Title, WaitsForAPressAfterItsOpening) {
    // A press that begins before the prompt does not count, even if it is held for two seconds
    // after it. The menu opens only when the key is released and pressed anew.
    MenuGame game({}, R"(
        start: scene Title
        hears: BGM_title
        press: right
        release: right
        press: left
        finds: Prompt
        wait: 2
        not finds: ToOptions
        release: left
        press: left
        finds: ToOptions
    )");
    EXPECT_TRUE(IsHeldStill());
}

TEST(Title, LeavesNothingBehindWhenItIsLeftWhileItLoads) {
    MenuGame game;
    VelinManager::Instance()->ForceTitle();
    // Stops at the moment when the title exists and already holds the player, but has not finished
    // loading.
    game.RunUntil([] { return Host::SceneObject::FindFirst<TitleEntryPoint>() && IsHeldStill(); });
    // If the title did not hold the pause now, finding it released at the end would prove nothing.
    ASSERT_EQ(Pause::PauseSystem::Instance()->CurrentPauseType(), Pause::PauseType::TitleMenu);

    VelinManager::Scenes()->LoadAndUnloadSingleSceneAsync("ShowroomFloor", {}).Forget();
    game.Play("scene: ShowroomFloor\nwait: 1");
    // Pause, busy lock and hold are checked one by one, since any of them left behind would block
    // the next scene.
    EXPECT_EQ(Pause::PauseSystem::Instance()->CurrentPauseType(), Pause::PauseType::None);
    EXPECT_FALSE(VelinManager::Busy()->IsAnyBusy());
    EXPECT_FALSE(IsHeldStill());
}

TEST(Title, AsksToReloadOnlyWhileALanguageDiffers) {
    // Back closes the panel at once while the languages are those in use, also after a change to
    // Japanese voices and back. Otherwise it asks. No leaves the panel open with the choice still
    // marked, and Yes reloads the title, whose prompt is then Japanese.
    MenuGame game({}, ToTheMenu + R"(
        click: ToLanguage
        click: Back
        finds: ToLanguage           # no change
        wait: 1.5
        click: ToLanguage
        click: Voice/Japanese
        click: Back
        click: No
        wait: 1.5
        finds: Voice/Japanese/Select
        click: Voice/English
        click: Back
        finds: ToLanguage           # changed and back
        click: ToLanguage
        click: Text/Japanese
        wait: 1
        click: Back
        click: Yes
        reads: <headset>ボタンを押してください</headset><mouse>クリックしてください</mouse>
        restart:
        click: Begin                # without an auto-save the first run comes, in his language
        scene: LightPath
    )");
    // The choice has also outlived the restart in the script.
    EXPECT_EQ(Config().LanguageText, Velin::Language::Japanese);
}

TEST(Title, EndsTheProgramOnlyAfterItHasAsked) {
    // After No the menu must work again, or Quit could not be clicked a second time. The script
    // stops with the second question open, when the program must still be running.
    MenuGame game({}, ToTheMenu + "click: Quit\nclick: No\nwait: 1.5\nclick: Quit\nwait: 0.5");
    EXPECT_TRUE(Host::Application::IsRunning());
    EXPECT_THROW(game.Play("click: Yes"), PlaythroughException);  // since the program ends
    EXPECT_FALSE(Host::Application::IsRunning());
    EXPECT_EQ(Host::Application::Failure(), "");
}

TEST(Title, KeepsAWorkingMenuWhenTheNewTextsCannotBeRead) {
    // Yes fades the view out, the Japanese texts fail, and the view has to come back with the
    // panel open and English marked. Back then closes it without a question, since nothing differs
    // any more.
    MenuGame game({{"title/strings/ja.json", "{", "broken"}}, ToTheMenu + R"(
        click: ToLanguage
        click: Text/Japanese
        click: Back
        error: ja.json
        click: Yes
        view is: faded
        not view is: faded
        wait: 1.5
        finds: Text/English/Select
        click: Back
        finds: ToLanguage
    )");
    EXPECT_EQ(Config().LanguageText, Velin::Language::English);
}

TEST(Title, BuildsTheArchiveAnewWhenTheSavesAreDeleted) {
    using Paper = Archive::Presentation::UIView::Infra::ArchiveElement;
    MenuGame game({}, ToTheMenu + "click: ToOptions\nclick: GeneralTab\nclick: Delete\nclick: Yes\nwait: 1.6");
    // Inactive objects are included because the archive is not open here. The handle turns false
    // when its object is destroyed, which shows below that the archive was built anew and not
    // reused.
    const auto before = Host::SceneObject::FindFirst<Paper>(Host::Inactive::Include);
    ASSERT_TRUE(before);
    // Deleting takes a second Yes, after which the game starts over from PreTitle.
    game.Play("click: Yes\nclick: OK\nscene: PreTitle\nfinds: Next");
    EXPECT_FALSE(before);
    EXPECT_TRUE(Host::SceneObject::FindFirst<Paper>(Host::Inactive::Include));
}

/// Fails the first time.
struct ShakySave final : ConfigSave::IConfigSaveController {
    Host::Task<> SaveAsync() override {
        // std::exchange sets the flag and returns its old value: false at the first call, which
        // throws, and true from then on.
        if (!std::exchange(hasFailed, true)) {
            throw Host::Exception("The options are lost.");
        }
        co_return;
    }

    bool hasFailed = false;
};

class ShakySaveInstaller final : public Host::InstallerComponent {
    HOST_TYPE(ShakySaveInstaller, Host::InstallerComponent)
    void InstallBindings() override { Bind<ConfigSave::IConfigSaveController>().To<ShakySave>(); }
};

TEST(Title, KeepsItsOptionsOpenWhenTheyCannotBeSaved) {
    // The edited menu.json names this installer as text, so its type is registered before the game
    // is made.
    Host::Types().Add<ShakySaveInstaller>();
    // The first Back fails to save, and the options must stay open, with Vignette still there. The
    // second Back saves and returns to the menu.
    MenuGame game({{"title/menu.json", R"("$components": [)", R"("$components": [{"$type": "ShakySaveInstaller"},)"}},
                  ToTheMenu + R"(
        click: ToOptions
        error: The options are lost.
        click: Back
        wait: 1.6
        finds: Vignette
        click: Back
        finds: ToOptions
    )");
}

TEST(Title, OpensTheCommunitysLinkForTheLanguageOfTheTexts) {
    MenuGame game({WithCommunity}, ToTheMenu);
    // This script takes the place of the browser: its folder goes to the front of PATH, so it is
    // found before a real xdg-open. It writes to a .part file and then renames it, so the log
    // appears only when it is complete.
    const std::string browser = Host::Application::UserFolder() + "/xdg-open";
    std::ofstream(browser) << "#!/bin/sh\nprintf '%s' \"$1\" > \"$0.part\"\nmv \"$0.part\" \"$0.log\"\n";
    std::filesystem::permissions(browser, std::filesystem::perms::owner_all);
    ::setenv("PATH", (Host::Application::UserFolder() + ":" + std::getenv("PATH")).c_str(), 1);

    for (const auto& [language, link] : {std::pair{Velin::Language::English, "https://example.org/"},
                                         {Velin::Language::Japanese, "https://example.org/ja"}}) {
        // The link follows the option alone; the texts are not reloaded here.
        Config().LanguageText = language;
        game.Play("click: Visit\nwait: 1.5");
        // The browser is a process of its own, so its log is awaited, for at most 2000 times 10
        // ms, or 20 seconds.
        for (int tries = 0; tries < 2000 && !std::filesystem::exists(browser + ".log"); ++tries) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        EXPECT_EQ(Host::ReadText(browser + ".log"), link);
        // Otherwise the next language would find this log and not wait for its own.
        std::filesystem::remove(browser + ".log");
    }
    // An opener that ends with an error code must lead to a message for the player.
    std::ofstream(browser) << "#!/bin/sh\nexit 3\n";
    game.Play("click: Visit\nreads: No browser could open the page.");
}

TEST(ClosingCard, CanShowEachOfItsPictures) {
    MenuGame game({}, "start: node 130000\nreads: The end\nfinds: EmptyWindow\nnot finds: Picture");
    VelinManager::States()->SetFileSwitch(120320, true);  // the right one was blamed
    game.Play("not finds: EmptyWindow\nfinds: Picture");
    const auto picture = Host::SceneObject::FindFirst<AfterEndCredit::LocalizeRandomRenderer>();
    std::vector<Host::Ref<Host::SceneObject>> copies;
    // Each copy chooses its own picture. If both are equally likely, 40 copies all show the same
    // one about twice in 10^12 runs.
    for (int count = 0; count < 40; ++count) {
        copies.push_back(Host::Clone(Host::Ref(picture->Self())));
    }
    game.Play("wait: 0.3");
    // The set drops repeats, so it must equal exactly the two names: neither may be missing, and
    // no third may appear.
    std::set<std::string> shown;
    for (const auto& copy : copies) {
        shown.insert(copy->Get<Host::MeshVisual>()->SharedMaterial()->ObjectName());
    }
    EXPECT_EQ(shown, (std::set<std::string>{"Bay", "Window"}));
}

TEST(ClosingCard, ReturnsToTheTitleOnceEvenIfItGoesMeanwhile) {
    for (const bool isDestroyed : {true, false}) {
        MenuGame game({}, "start: scene EvtClosingCard\nreads: The end\nnot view is: faded");
        const auto card = Host::SceneObject::FindFirst<AfterEndCredit::TitleReturnProcessor>();
        card->ReturnTitle();
        game.Play("wait: 0.5");
        // Half a second into the return the card is either destroyed or asked once more. The title
        // must come up in both cases, and once only.
        if (isDestroyed) {
            Host::DestroyNow(card->Self());
        } else {
            card->ReturnTitle();
        }
        game.Play("title:\nnot view is: faded\nfinds: Logo");
        // Looking for the logo again would also succeed with a second title. This handle belongs
        // to the first one and would turn false if that were replaced.
        const auto logo = Host::Ref(Host::SceneObject::FindFirst<TitleEntryPoint>());
        game.Play("wait: 3\nfinds: Logo");
        EXPECT_TRUE(logo);  // the title was not loaded a second time
    }
}

}  // namespace
}  // namespace Fennic::Solvane::TitleMenu
