// The way from the boot to a new game or to the title. chapters/light_path/first_run.txt plays its main road.
#include "engine/core/hub/VelinScreenController.h"
#include "game/boot/first_run/PreTitleMenuController.h"
#include "game/menus/MenuGame.h"
#include "game/menus/MenuStopper.h"
#include "host/frame/Waits.h"

namespace Fennic::Solvane::PreTitle {
namespace {

using Velin::Language;
using Velin::VelinManager;

const std::string AtTheLanguages = "start: empty saves\nscene: PreTitle\nfinds: Next";

/// Tells whether the configuration has been written since the last call, by taking the file away.
bool TakeConfigFile() {
    // remove returns true only if there was a file. Each call therefore also resets the evidence
    // for the next one.
    return std::filesystem::remove(SaveFile("Config.vln"));
}

TEST(FirstRun, SavesTheLanguagesAfterTheChoiceAndTheOptionsAfterTheirs) {
    MenuGame game({}, AtTheLanguages);
    // Clears away what was written on the way to the menu, so that only later writes count.
    TakeConfigFile();
    game.Play("click: Text/Japanese\nfinds: Text/Japanese/Select\nfinds: Voice/English/Select\nkey: M\nwait: 1");
    EXPECT_FALSE(TakeConfigFile());
    EXPECT_FALSE(FindNamed("Continue"));

    game.Play("click: Next\nreads: 進行状況は自動でセーブされます。");
    // Choosing a language wrote nothing; Next does. The options follow the same rule with Begin.
    EXPECT_TRUE(TakeConfigFile());
    EXPECT_EQ(std::pair(Config().LanguageText, Config().LanguageVoice),
              std::pair(Language::Japanese, Language::English));

    game.Play("click: Vignette/None\nkey: M\nwait: 1");
    EXPECT_FALSE(TakeConfigFile() || FindNamed("Continue"));
    EXPECT_TRUE(IsHeldStill());
    game.Play("click: Begin\nsees line: 灯りをたどって、扉まで進もう。");
    // Looks without taking the file away, so that the restarted game still finds it.
    EXPECT_TRUE(std::filesystem::exists(SaveFile("Config.vln")));
    EXPECT_FALSE(IsHeldStill());

    game.Play("restart:\nscene: LightPath\nreads: 進行状況は自動でセーブされます。");  // he has quit before the door
}

TEST(FirstRun, IsPassedOverWithAnAutoSave) {
    MenuGame game({}, "start: node 100\nplay: chapters/light_path/playthrough.txt\nwait: 1");
    const auto config = SaveFile("Config.vln");
    game.Close();
    // Read after closing, so that a write during the shutdown belongs to the old state and not to
    // the second run.
    const auto written = std::filesystem::last_write_time(config);

    game.Open({});
    game.RunUntil(VelinManager::IsExistAndInitialized);
    const auto gate = Host::SceneObject::FindFirst<MenuStopper>();
    game.RunFrame();
    EXPECT_TRUE(gate->CheckIsSystemMenuNotAvailable() && gate->CheckIsOutGameMenuSilentScenes());
    game.RunUntil([] {
        // Checked before each frame, so a menu that showed up only briefly would be noticed too.
        EXPECT_FALSE(FindNamed("Next"));
        return IsSceneLoaded("Title");
    });
    EXPECT_EQ(std::filesystem::last_write_time(config), written);
}

TEST(FirstRun, EndsQuietlyWhenItsSceneIsReplaced) {
    // The scene is replaced as it arrives, while the language menu stands, and after the languages
    // have been confirmed.
    for (const char* const moment : {"scene: PreTitle", "finds: Next", "click: Next"}) {
        SCOPED_TRACE(moment);
        MenuGame game({}, fmt::format("start: empty saves\nscene: PreTitle\n{}", moment));
        TakeConfigFile();
        VelinManager::Instance()->ForceTitle();
        game.Play("title:\nwait: 2\ntitle:");
        // The abandoned first run must not write the configuration afterwards, although two
        // seconds have passed.
        EXPECT_FALSE(TakeConfigFile());
        EXPECT_TRUE(AreLasersOn() && Host::Application::IsRunning());
    }
}

TEST(FirstRun, GoesOnWhenTheConfigurationCannotBeWritten) {
    MenuGame game({}, AtTheLanguages);
    TakeConfigFile();
    // A folder with something in it takes the name of the file, so the file can be neither created
    // nor moved into place. The real file had to go first, or the folder could not be made.
    std::filesystem::create_directories(SaveFile("Config.vln/in the way"));
    game.Play("error: Config.vln\nclick: Next\nnode: 100");
}

TEST(FirstRun, TellsOnceThatNothingCanBeSaved) {
    const std::string notice = "reads: The game cannot be saved. You can play on, but your progress will be lost.\n";
    MenuGame game({}, AtTheLanguages);
    std::filesystem::remove_all(SaveFile(""));
    // An ordinary file now stands where the save folder was, so nothing can be created beneath it.
    // The temporary stream closes at the end of this statement.
    std::ofstream(SaveFile("").parent_path()) << "There is no room for a folder.";
    // The notice ends with a line break and is a complete step; "not " before it turns it into its
    // opposite. It has to wait until the menu is gone.
    game.Play(
        "error: Config.vln\nerror: Config.vln\nerror: Global.vln\nerror: Savedata\nclick: Next\nfinds: Begin\n"
        "wait: 2\nclick: Begin\nnot " +
        notice + "sees line: Follow the lanterns to the door.\n" + notice + "wait: 6");
    // A second save fails as well and is logged, but the player is not told again.
    VelinManager::States()->AutoSaveAsync().Forget();
    game.Play("error: Global.vln\nerror: File000.vln\nwait: 1\nnot " + notice);
}

TEST(FirstRun, TellsOnceThatTheSavedGameIsDamaged) {
    const std::string notice = "reads: Your saved game could not be read, so a new one begins. The old file is kept.\n";
    MenuGame game({}, "start: node 100\nplay: chapters/light_path/playthrough.txt\nwait: 1");
    // Cut to 50 bytes, the save file still exists but can no longer be read as a whole.
    std::filesystem::resize_file(SaveFile("File000.vln"), 50);
    game.Play("restart:\nfinds: Begin\nwait: 2\nclick: Begin\nnot " + notice +
              "sees line: Follow the lanterns to the door.\n" + notice + "wait: 6\nnot " + notice);
}

TEST(FirstRun, EndsTheProgramWhenItFails) {
    ChangedStory game({{"scenes/PreTitle.json", R"("#menu")", "null"}});
    game.Open({});
    // Waiting in two parts shows that the program starts properly and fails only afterwards. Each
    // part has its own limit of frames.
    game.RunUntil([] { return VelinManager::IsExistAndInitialized(); });
    game.RunUntil([] { return !Host::Application::IsRunning(); });
    EXPECT_NE(Host::Application::Failure(), "");
}

TEST(PreTitleMenu, CanBeShownAgainAfterItWasHidden) {
    MenuGame game({}, AtTheLanguages + "\nwait: 0.5");
    const auto menu = Host::SceneObject::FindFirst<PreTitleMenuController>();
    menu->HideLanguageMenuAsync({}).Forget();
    game.Play("not finds: FirstRunMenu");
    menu->ShowOptionMenuAsync({}).Forget();
    game.Play("click: Vignette/Light\nfinds: Vignette/Light/Select\nnot finds: GeneralTab");
}

TEST(LightPath, WarnsOnceWhenNobodyFadesIn) {
    MenuGame game({{"chapters/light_path/sequences/140000.json", R"("Transparent")", R"("Black")"}},
                  "start: node 100\nfinds: EntryPoint");
    int warnings = 0;
    const auto counting = Host::Log::MessagesAsObservable().Subscribe(
        [&](const Host::LogMessage& message) { warnings += message.text.contains("clear screen"); });
    // No warning may come within 9 s. After 15 and then 22 s there must be exactly one, so it is
    // not repeated while the screen stays black.
    game.Finish(Host::Delay(9));  // no playthrough puts up with a black screen for so long
    EXPECT_EQ(warnings, 0);
    game.Finish(Host::Delay(6));
    game.Finish(Host::Delay(7));
    EXPECT_EQ(warnings, 1);
    // Clears the screen at last, and the game has to go on from there.
    VelinManager::Screen()->SetFadeColorSequenceBlink({});
    game.Play("finds: Begin");
}

TEST(LightPath, LetsThePlayerGoWhenItsSetUpFails) {
    MenuGame game({{"chapters/light_path/scenes/LightPath.json", R"("#menu")", "null"}},
                  "start: node 100\nfinds: EntryPoint\nwait: 1");
    // The player is held during the set-up. When that fails with an error, the hold has to be
    // released all the same, or he could never move.
    EXPECT_TRUE(IsHeldStill());
    game.Play("error: PreTitleMenuController\nwait: 6");
    EXPECT_FALSE(IsHeldStill());
}

}  // namespace
}  // namespace Fennic::Solvane::PreTitle
