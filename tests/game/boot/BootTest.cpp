/*
 * Starts the whole program with the shipped content, partly edited, and follows it from the splash
 * to the first scene. Stage sums up what is present as one line of text, and StagesUpTo collects
 * the changes of that line frame by frame, so a test can compare the complete course of a boot.
 * Other tests move a simulated headset, close the program midway, or break the content and read
 * the collected errors. A game has to be opened before its services can be asked for, and much of
 * what is checked appears only after enough frames have run.
 */
#include "TestGame.h"
#include "app/playthrough/Words.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinScreenController.h"
#include "foundation/core/IPermanentLoader.h"
#include "game/boot/ChangedStory.h"
#include "game/boot/IBootInitializer.h"
#include "game/boot/TitleSceneLoader.h"
#include "host/base/Math.h"
#include "host/content/Scenes.h"
#include "host/injection/Installer.h"
#include "host/picture/Camera.h"
#include "host/picture/visuals/SkinVisual.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"

namespace Fennic::Solvane {
namespace {

using Velin::VelinManager;

bool IsLoaded(std::string_view scene) {
    return Host::Scenes::Find(scene).IsValid();
}

/// The scenes, what the boot scene shows, the cameras that draw, and whether a sound effect would play.
std::string Stage() {
    std::vector<std::string> parts;
    // The names are filtered in this fixed order, whichever scene was loaded first, so equal
    // states give equal texts.
    std::ranges::copy_if(std::array{"Splash", "Boot", "Permanent", "PreTitle", "Title"}, std::back_inserter(parts),
                         IsLoaded);
    for (const char* const name : {"Logo", "LoadingIcon"}) {
        if (FindNamed(name)) {
            parts.emplace_back(name);
        }
    }
    for (const auto& camera : Host::SceneObject::FindAll<Host::Camera>()) {
        if (camera->IsEnabled()) {
            parts.emplace_back(camera->Self()->InScene().Name() + "-camera");
        }
    }
    // Asking really tries to play the effect. Before the sound data exists nothing is added, so a
    // missing "silent" at the beginning does not mean that sound works.
    if (FNSound::SoundManager::Data() && !FNSound::SoundManager::SE()->Play2D("SE_cmn_syst_ok")) {
        parts.emplace_back("silent");
    }
    return fmt::format("{}", fmt::join(parts, " "));
}

/// Each stage that lasts to the end of a frame, until the scene has come and a few more frames have passed.
std::vector<std::string> StagesUpTo(ChangedStory& game, std::string_view scene) {
    std::vector<std::string> stages;
    int framesLeft = 10;
    game.RunUntil([&] {
        // Repeated and empty stages are left out, so the list does not depend on how many frames a
        // stage lasts.
        if (const std::string stage = Stage(); !stage.empty() && (stages.empty() || stages.back() != stage)) {
            stages.push_back(stage);
        }
        // The countdown runs only while the scene is loaded, because && skips it otherwise. The
        // tenth look at the loaded scene ends the run.
        return IsLoaded(scene) && --framesLeft == 0;
    });
    return stages;
}

TEST(Boot, GoesFromTheSplashToTheFirstScene) {
    ChangedStory game;
    game.Open({});
    // The whole list is compared, so an extra stage of even one frame fails the test. Each stage
    // has a camera: the permanent one is on before the one of the boot scene goes.
    const std::vector<std::string> expected{
        "Splash Splash-camera",
        "Boot Boot-camera",
        "Boot Logo Boot-camera",
        "Boot LoadingIcon Boot-camera",
        "Boot LoadingIcon Boot-camera silent",
        "Boot Permanent LoadingIcon Boot-camera silent",
        "Boot Permanent LoadingIcon Boot-camera Permanent-camera silent",
        "Boot Permanent Permanent-camera silent",
        "Permanent Permanent-camera silent",
        "Permanent PreTitle Permanent-camera",
    };
    EXPECT_EQ(StagesUpTo(game, "PreTitle"), expected);
    EXPECT_EQ(game.errors, "");
    // The permanent scene is already there, and a second request for it is refused.
    EXPECT_THROW(Host::Scene().Services()->Get<IPermanentLoader>()->LoadAsync().Result(), PermanentLoaderException);
}

TEST(Boot, StaysDarkFromTheLoadingIconToTheFirstFadeIn) {
    ChangedStory game;
    game.Open({});
    game.RunUntil([] {
        for (const auto& body : Host::SceneObject::FindAll<Host::SkinVisual>()) {
            EXPECT_FALSE(body->IsVisible()) << body->ObjectName();
        }
        return VelinManager::IsExistAndInitialized();
    });
    // Goes on from the very frame where the first watch ended, so there is no gap between hidden
    // bodies and the covered screen.
    game.RunUntil([] {
        EXPECT_TRUE(VelinManager::Screen()->IsCovered());
        return IsLoaded("PreTitle");
    });
}

TEST(Boot, ShowsTheLogoBeforeThePlayersEyesAndLetsHimLookAway) {
    ChangedStory game;
    game.Open({.hasHeadset = true});
    Host::Pose& head = Host::SimulatedHeadset::Current()->head;
    head = {{1, 1.2f, 0}, Host::EulerRotation({0, 90, 0})};
    const auto logoInView = [&] {
        // The count starts anew with each call of logoInView. The two frames after the first sight
        // of the logo also give the camera time to take over a changed head pose.
        game.RunUntil([frames = 0]() mutable { return FindNamed("Logo") && ++frames > 2; });
        return FindNamed("BootCamera")->PointToLocal(FindNamed("Logo")->Position());
    };
    EXPECT_LT(glm::distance(logoInView(), {0, 0, 3}), 0.01);
    head.rotation = Host::EulerRotation({0, 180, 0});
    // The logo stays where it was, 3 along the world's x axis from the head. Facing backwards, the
    // player has that axis on his left, hence x = -3.
    EXPECT_LT(glm::distance(logoInView(), {-3, 0, 0}), 0.01);
}

TEST(Boot, WaitsForTheHeadsetAndComesToAPlayerWhoPutsItOnElsewhere) {
    ChangedStory game;
    game.Open({.hasHeadset = true});
    Host::SimulatedHeadset& headset = *Host::SimulatedHeadset::Current();
    const auto isBeforeHim = [](const char* name) {
        // The name is looked up first because the logo may not exist yet. A z above 0.99 after
        // normalizing allows about 8 degrees off the line of sight.
        return FindNamed(name) &&
               glm::normalize(FindNamed("BootCamera")->PointToLocal(FindNamed(name)->Position())).z > 0.99f;
    };
    // Runs exactly `count` frames, since the condition is asked once before each of them.
    const auto frames = [&](int count) { game.RunUntil([&] { return count-- == 0; }); };
    headset.isRunning = false;
    frames(300);
    EXPECT_EQ(Stage(), "Boot Boot-camera");

    headset.isRunning = true;
    headset.head.rotation = Host::EulerRotation({0, 150, 0});
    frames(3);
    EXPECT_TRUE(isBeforeHim("Logo"));
    headset.head = {{-2, 1, 0}, Host::EulerRotation({0, -90, 0})};
    frames(30);
    EXPECT_FALSE(isBeforeHim("Logo")) << "he may look away";
    // After 30 frames the logo was still at its old place; after 65 in all it must have come to
    // the player.
    frames(35);
    EXPECT_TRUE(isBeforeHim("Logo"));
}

TEST(Boot, TakesTheShortWayWithoutSplashAndLogo) {
    ChangedStory game;
    game.Open({.scene = "ShowroomFloor"});
    const auto titleLoader = Host::Scene().Services()->Get<TitleSceneLoad::ITitleSceneLoader>();
    // Directly after opening, the title cannot be loaded yet. The same loader does it below, once
    // the first scene is up.
    EXPECT_THROW(titleLoader->LoadAsync().Result(), TitleSceneLoad::Impl::TitleSceneLoaderException);

    const auto stages = StagesUpTo(game, "ShowroomFloor");
    for (const std::string& stage : stages) {
        EXPECT_FALSE(stage.contains("Splash") || stage.contains("Logo") || stage.contains("Title")) << stage;
    }
    // Stage does not look for ShowroomFloor, so the finished boot shows only the permanent scene.
    EXPECT_EQ(stages.back(), "Permanent Permanent-camera");

    titleLoader->LoadAsync().Forget();
    game.RunUntil([] { return IsLoaded("Title") && !IsLoaded("ShowroomFloor"); });
    EXPECT_EQ(game.errors, "");
}

TEST(Boot, CanBeClosedAtAnyMoment) {
    ChangedStory game;
    for (int frames = 0; frames < 45; frames += 2) {
        game.Open({.scene = "ShowroomFloor"});
        game.RunUntil([left = frames]() mutable { return left-- == 0; });
        game.Close();
        EXPECT_EQ(Host::Application::Failure(), "");
        // Errors add up over the rounds, so the first round with an error ends the test; later
        // ones would only repeat it.
        ASSERT_EQ(game.errors, "") << "after " << frames << " frames";
    }
}

/// The real step for save records cannot fail. Listed first, this installer's step takes its place.
class FailingStepInstaller final : public Host::InstallerAsset {
    HOST_TYPE(FailingStepInstaller, Host::InstallerAsset)

    struct Step final : BootInitialization::IMessagePackInitializer {
        // This is no coroutine, so the exception leaves the call itself and not a task that is
        // awaited later.
        Host::Task<> InitializeAsync() override { throw Host::Exception("Out of order"); }
    };
    void InstallBindings() override { Bind<BootInitialization::IMessagePackInitializer>().To<Step>(); }
};

TEST(Boot, EndsTheProgramAsFailedAndSaysWhy) {
    Host::Types().Add<FailingStepInstaller>();
    const Edit unknownLocale{"boot/services/localization.json", R"("ko")", R"("xx")"};
    struct Case {
        std::vector<Edit> edits;
        std::vector<std::string> said;  // in this order
        bool reachesPermanentScene = false;
        std::string scene = "ShowroomFloor";
    };
    // The second case breaks several steps at once and expects word of each, so one failure must
    // not hide the others.
    const Case cases[] = {
        {{unknownLocale}, {"4401", "不正なLocaleがconversionTablesに指定されています"}},
        {{unknownLocale,
          {"failing/catalogue.json", "",
           R"([{"address": "Failing", "file": "a.json", "type": "FailingStepInstaller"}])"},
          {"failing/a.json", "", "{}"},
          {"project.json", R"("installers": [)", R"("installers": ["Failing",)"},
          {"boot/services/boot.json", R"("SoundRuntime")", "null"}},
         {"4401", "4011", "Out of order", "4021"}},
        {{{"settings/common_setting.json", R"("Permanent")", R"("")"}}, {"Pernament couldn't be loaded"}},
        {{{"platform/platforms.json", R"("Platform/Desktop")", "null"}}, {"MissingVRPlatformPrefabException"}, true},
        {{{"story/characters.json", "{", "{{"}}, {"characters.json"}, true},
        {{}, {"No catalogue lists", "Nowhere"}, true, "Nowhere"},
        {{{"scenes/Boot.json", R"("PreTitle")", R"("Nowhere")"}}, {"Nowhere"}, true, ""},
        {{{"project.json", R"("Boot", )", ""}}, {"Boot"}, false, ""},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.said.front());
        ChangedStory game(each.edits);
        game.Open({.scene = each.scene});
        game.RunUntil([] { return !Host::Application::IsRunning(); });
        EXPECT_NE(Host::Application::Failure(), "");
        // Compared in both directions: an early failure must not get as far as the permanent
        // scene, and a late one must.
        EXPECT_EQ(IsLoaded("Permanent"), each.reachesPermanentScene);

        std::size_t place = game.errors.find("The game cannot start.");
        for (const std::string& text : each.said) {
            // Each search starts where the last text was found, which enforces the order. Once a
            // text is missing, `place` is npos and the later searches fail as well.
            place = game.errors.find(text, place);
        }
        EXPECT_NE(place, std::string::npos) << game.errors;
    }
}

}  // namespace
}  // namespace Fennic::Solvane
