// The option panel of the system menu, worked by laser.
#include "BeforeEachTest.h"
#include "app/playthrough/SimulatedPlayer.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/rendering/VignetteContainer.h"
#include "game/menus/MenuGame.h"
#include "game/menus/settings/IArchiveReload.h"
#include "game/menus/settings/MenuPresenters.h"
#include "game/menus/settings/OptionSubMenu.h"
#include "game/menus/settings/SettingServices.h"
#include "game/menus/settings/SubMenus.h"
#include "host/injection/Installer.h"
#include "host/panel/TextVisual.h"
#include "host/streams/TimeStreams.h"

namespace Fennic::Solvane::SubMenu {
namespace {

using Velin::VelinManager;

// Reads the stored configuration and not the panel, so it can be compared with Marks(), which
// reads what the panel shows. The default "Hybrid 0.75 Snap true 30 180" is the stick mode,
// vignette strength, turn type, turn fade, turn angle and turn speed.
std::string Movement() {
    const Velin::StateConfigLocomotion& stored = *Config().Locomotion;
    return fmt::format("{} {} {} {} {} {}", Host::EnumText(stored.StickManipulationMode),
                       stored.MovementVignetteStrength, Host::EnumText(stored.TurnType), stored.IsTurnFade,
                       stored.TurnAngle, stored.TurnSpeed);
}

/// The toggles of the open tab that show their mark.
std::string Marks() {
    // The names come in the order in which FindAll gives the toggles, and the expected texts
    // depend on it. Each toggle needs a child called Select, which is used unchecked.
    std::vector<std::string> names;
    for (const auto& toggle : Host::SceneObject::FindAll<AnyToggleButton>()) {
        if (toggle->Place()->Child("Select")->Self()->IsActiveSelf()) {
            names.push_back(toggle->ObjectName());
        }
    }
    return fmt::format("{}", fmt::join(names, " "));
}

TEST(Options, ChangeTheirFieldAndTheirMarksAndSurviveARestart) {
    MenuGame game({}, InHeadset);
    game.OpenOptions();
    // Each row is a deed, the stored values and the marks, and builds on the row before. While the
    // turn is Smooth, the angle and the turn fade are greyed: clicking Angle/45 and TurnFade/On
    // must change neither values nor marks. The speed has a slider and no toggle, so 300 appears
    // only among the stored values. The last two rows are on the subtitles tab, where just its own
    // two marks are found.
    const std::array<const char*, 3> steps[] = {
        {"wait: 0", "Hybrid 0.75 Snap true 30 180", "Hybrid Medium Snap On 30"},
        {"click: Vignette/None", "Hybrid 0 Snap true 30 180", "Hybrid None Snap On 30"},
        {"click: TurnFade/Off", "Hybrid 0 Snap false 30 180", "Hybrid None Snap Off 30"},
        {"click: Angle/15", "Hybrid 0 Snap false 15 180", "Hybrid None Snap Off 15"},
        {"click: Turn/Smooth", "Hybrid 0 Smooth false 15 180", "Hybrid None Smooth Off 15"},
        {"click: Angle/45\nclick: TurnFade/On", "Hybrid 0 Smooth false 15 180", "Hybrid None Smooth Off 15"},
        {"point at: Slider/Handle\npress: left\npoint at: Slider/Value\nrelease: left\nreads: 300",
         "Hybrid 0 Smooth false 15 300", "Hybrid None Smooth Off 15"},
        {"click: SubtitlesTab\nclick: Display/Off", "Hybrid 0 Smooth false 15 300", "Off On"},
        {"click: Follow/Off", "Hybrid 0 Smooth false 15 300", "Off Off"},
    };
    for (const auto& [deed, stored, marks] : steps) {
        game.Play(deed);
        EXPECT_EQ(Movement(), stored) << deed;
        EXPECT_EQ(Marks(), marks) << deed;
    }

    game.Play("click: Back\nfinds: ToHelp\nrestart: scene ShowroomFloor\nscene: ShowroomFloor\nwait: 1");
    EXPECT_EQ(Movement(), "Hybrid 0 Smooth false 15 300");
    EXPECT_TRUE(Config().IsHideSubtitle && !Config().IsWindowFollow);

    // The greyed groups have never shown a mark in this run, and catch up.
    game.OpenOptions();
    // Going back to Snap frees the angle and the turn fade and greys the speed in turn, so the
    // click on the slider's track must leave 300 as it is.
    game.Play("reads: 300\nclick: Turn/Snap\nclick: Slider/Track");
    EXPECT_EQ(Marks(), "Hybrid None Snap Off 15");
    EXPECT_EQ(Movement(), "Hybrid 0 Snap false 15 300");

    // The reset reaches beyond the tab it is on: the movement returns to its first values, and
    // both subtitle toggles are On again.
    game.Play("click: GeneralTab\nclick: Reset\nclick: Yes\nclick: SubtitlesTab");
    EXPECT_EQ(Movement(), "Hybrid 0.75 Snap true 30 180");
    EXPECT_EQ(Marks(), "On On");
}

TEST(Options, AreSavedWhenTheMenuIsClosedOverThem) {
    MenuGame game({}, InHeadset);
    game.OpenOptions();
    // The question about the preset is still open when the menu closes. The result keeps 0.75,
    // Snap and true, which the preset would have changed, and has the clicked angle 15 together
    // with the new style.
    game.Play(R"(
        click: Angle/15
        click: Style/MovementOnly
        finds: Yes                  # closing answers this, and the style changes without its preset
        menu button:
        wait: 1.5
        restart: scene ShowroomFloor
        scene: ShowroomFloor
        wait: 1
    )");
    EXPECT_EQ(Movement(), "MovementOnly 0.75 Snap true 15 180");
}

TEST(Options, ChangeTheStyleWithItsPresetOnlyForAYes) {
    // The edit renames the preset of TeleportOnly to Hybrid, so that TeleportOnly is left without
    // one.
    MenuGame game({{"menus/services/movement_presets.json", R"("TeleportOnly")", R"("Hybrid")"}}, InHeadset);
    game.OpenOptions();
    // Yes to a style without a preset changes nothing, so the first row stays at Hybrid. No
    // changes just the style. Yes takes over the preset's values as well, here 0.5, Smooth, false
    // and 120, and the No in the last row keeps these under the new style.
    const std::array<const char*, 3> steps[] = {
        {"TeleportOnly", "Yes", "Hybrid 0.75 Snap true 30 180"},  // it has no preset
        {"MovementOnly", "No", "MovementOnly 0.75 Snap true 30 180"},
        {"MovementOnly", "Yes", "MovementOnly 0.5 Smooth false 30 120"},
        {"TeleportOnly", "No", "TeleportOnly 0.5 Smooth false 30 120"},
    };
    for (const auto& [style, answer, stored] : steps) {
        game.Play(fmt::format("click: Style/{}\nclick: {}\nwait: 0.3", style, answer));
        EXPECT_EQ(Movement(), stored);
        // The style's mark comes first in Marks(). After the refused change in the first row it
        // has to be back on Hybrid, though TeleportOnly was clicked.
        EXPECT_TRUE(Marks().starts_with(Host::EnumText(Config().Locomotion->StickManipulationMode)));
    }
    game.Play("click: Back\nclick: ToHelp\nfinds: LeftStick");
    EXPECT_EQ(FindNamed("LeftStick/Meaning")->Self()->Get<Host::TextVisual>()->Text(), "Leap to a spot");
}

TEST(Help, TellsWhatTheSticksDoAlsoWhenTheyWereOffAtFirst) {
    MenuGame game({}, InHeadset);
    Config().Locomotion->StickManipulationMode = Velin::StickManipulationModeType::TeleportOnly;
    auto& headset = *Host::SimulatedHeadset::Current();
    // Both controllers are untracked until the game is back at the title. The help must still
    // describe TeleportOnly once they are there, and not depend on having found them at the start.
    headset.left.isTracked = headset.right.isTracked = false;
    game.Play("wait: 6");
    VelinManager::Instance()->ForceTitle();
    game.Play("title:");
    headset.left.isTracked = headset.right.isTracked = true;
    game.Play("play: title/wake.txt\nclick: ToHelp\nfinds: LeftStick");
    EXPECT_EQ(FindNamed("LeftStick/Meaning")->Self()->Get<Host::TextVisual>()->Text(), "Leap to a spot");
}

/// 0 while the vignette is off.
float StrengthOf(const std::string& vignette) {
    const auto volume = FindNamed(vignette);
    // A missing object counts as 0, but an object that is found must have a volume with a
    // vignette, since neither is checked.
    return volume ? volume->Self()->Get<Host::ScreenVolume>()->Find<Host::Vignette>()->intensity.value : 0;
}

float PreviewStrength() {
    return StrengthOf("PreviewVignette");
}

TEST(Options, ExplainAndPreviewWhatTheLaserIsOn) {
    MenuGame game({}, InHeadset);
    game.OpenOptions();
    game.Play("point at: Vignette/Light");
    EXPECT_GT(PreviewStrength(), 0);
    // Moving to the info mark has to end the preview and show the explanation 0.125 below the row
    // it belongs to, so the text is placed anew for the row in question.
    game.Play("point at: TurnFade/Info\nreads: Darkens the view for a moment at each step of a turn.\nwait: 0.5");
    EXPECT_EQ(PreviewStrength(), 0);
    EXPECT_NEAR(FindNamed("Description")->Position().y, FindNamed("TurnFade")->Position().y - 0.125, 1e-4);
    // The angle has no explanation, so the description must go. The menu is then closed with a
    // preview showing, which must not stay in the player's view. Nothing was clicked, so the
    // stored values are still the first ones.
    game.Play("point at: Angle/15\nnot finds: Description\npoint at: Vignette/Strong\nmenu button:\nwait: 1.5");
    EXPECT_EQ(PreviewStrength(), 0);
    EXPECT_EQ(Movement(), "Hybrid 0.75 Snap true 30 180");
}

TEST(Options, WithAMouseOfferOnlyWhatKeysDo) {
    MenuGame game;
    // The keys walk whatever style is stored for the sticks, so the help below must say "Walk" and
    // not explain the leap.
    Config().Locomotion->StickManipulationMode = Velin::StickManipulationModeType::TeleportOnly;  // for his headset
    game.OpenOptions();
    game.Play("not finds: Style\nnot finds: Speed\nclick: Vignette/Strong\npoint at: Vignette/Strong");
    const float preview = PreviewStrength();
    game.Play("click: Back\nclick: ToHelp\nfinds: LeftStick");
    EXPECT_EQ(FindNamed("LeftStick/Meaning")->Self()->Get<Host::TextVisual>()->Text(), "Walk");

    game.Play("key: M\nwait: 1.5");
    const auto player = VelinManager::Objects()->Player();
    const glm::vec3 before = player->Place()->Position();
    float whileWalking = 0;
    // The vignette may have faded again by the time the walk returns, so the strongest value of
    // all frames is kept.
    const auto watching =
        Host::EveryUpdate().Subscribe([&] { whileWalking = std::max(whileWalking, StrengthOf("LocomotionVignette")); });
    game.Play("keep key: W 1");
    // The distance shows that the player really walked, and the check after it that the preview
    // was on. Without them the last comparison could pass with 0 on both sides.
    EXPECT_GT(glm::distance(player->Place()->Position(), before), 0.5f);
    EXPECT_GT(preview, 0);
    EXPECT_NEAR(preview, whileWalking, 1e-4);
}

TEST(Options, FadeOutAPreviewThatIsNoFlash) {
    // The edit puts m_isFlashDuration in front of an existing field and switches it off, so the
    // preview fades instead of flashing.
    MenuGame game({{"menus/controls/vignette_toggle.json", R"("m_vignetteToggleButton")",
                    R"("m_isFlashDuration": false, "m_vignetteToggleButton")"}});
    game.OpenOptions();
    game.Play("point at: Vignette/Strong\nwait: 1\npoint at: Back");
    // Read as soon as the laser has left the toggle. One second later the strength must be lower,
    // which a preview cut off at once would not show.
    const float onTheWay = PreviewStrength();
    game.Play("wait: 1");
    EXPECT_GT(onTheWay, PreviewStrength());
}

TEST(Options, ForgetWhatTheLaserWasOnWhenTheyClose) {
    MenuGame game({}, InHeadset);
    game.OpenOptions();
    // The menu closes while the laser is on the toggle, so there is no ordinary leaving of it.
    // Opened again, it must show neither the old description nor the old highlight.
    game.Play("point at: Style/TeleportOnly\nfinds: Description\nmenu button:\nwait: 1.5");
    game.OpenOptions();
    game.Play("point at: Back\nnot finds: Description\nnot finds: TeleportOnly/Hover");
    game.Play("point at: Style/TeleportOnly\nfinds: Description");  // the program ends under the laser
}

TEST(Options, StayLitWhenTheOtherHandTakesOver) {
    MenuGame game({}, InHeadset);
    game.OpenOptions();
    game.Play("point at: Angle/45");
    // Both controllers get the same pose, so both lasers meet the same toggle. Each trigger hands
    // the laser to the other side, and the highlight must outlast the old hand's leaving.
    SimulatedPlayer::ControllerOf(Host::Hand::Left).grip = SimulatedPlayer::ControllerOf(Host::Hand::Right).grip;
    game.Play("trigger: left\nwait: 0.2\nfinds: Angle/45/Hover\ntrigger: right\nwait: 0.2");
    EXPECT_TRUE(FindNamed("Angle/45/Hover"));
}

TEST(Options, CannotBeWorkedBehindAQuestion) {
    MenuGame game({}, InHeadset);
    game.OpenOptions();
    // The question covers the panel, so Back must not work until it is answered. After No, the
    // same click leads back to the menu.
    game.Play("click: Style/MovementOnly\nfinds: Yes\nclick: Back\nwait: 1");
    EXPECT_TRUE(FindNamed("Style"));
    game.Play("click: No\nwait: 0.3\nclick: Back\nfinds: ToHelp");
}

TEST(MenuPresenter, ConnectsNothingOnceItIsDisposedOf) {
    MenuGame game;
    // The options are not open yet, so the search has to include inactive objects.
    const auto menu = Host::SceneObject::FindFirst<OptionSubMenu>(Host::Inactive::Include);
    const auto service = std::make_shared<SubtitleSettingService>();
    auto presenter = std::make_shared<SubtitleMenuPresenter>(service, menu);
    presenter->Initialize();
    // Disposed of before the panel is first opened. If the presenter still linked its toggles
    // then, the click on Display/On would set this service to true.
    presenter->Dispose();
    game.OpenOptions();
    game.Play("click: SubtitlesTab\nclick: Display/On");
    EXPECT_FALSE(service->ReactiveIsSubtitleDisplay().Value());
}

TEST(ExtraContentSubMenu, ShowsItsTextOrNothing) {
    // The edit adds an object whose ExtraContentSubMenu refers to that same object by its id, so
    // the text it sets can be read from there.
    MenuGame game({{"menus/dialogs.json", R"("$children": [)", R"("$children": [{"$id": "extra", "$components": [
        {"$type": "TextVisual"}, {"$type": "TextBinder"},
        {"$type": "ExtraContentSubMenu", "m_contentLocalizeStringEvent": "#extra"}]},)"}});
    const auto panel = Host::SceneObject::FindFirst<ExtraContentSubMenu>();
    panel->UpdateContentString(Host::TextRef{"Menus", "PAUSED"});
    game.Play("reads: Paused");
    panel->UpdateContentString(std::nullopt);
    game.Play("not reads: Paused");
}

// ---- Deleting the saves ----

struct Archive final : IArchiveReload {
    Host::Task<> InitializeAsync(Host::CancellationToken) override {
        // Counted before the failure, so a broken reload counts as well. The counter is static
        // because the instance is created by the binding, out of the tests' reach.
        ++reloads;
        if (isBroken) {
            throw Host::Exception("The archive is broken.");
        }
        co_return;
    }

    static inline int reloads = 0;
    static inline bool isBroken = false;
};
// The variable exists to run the registration before main. The reset is needed because static
// members keep their values from one test to the next.
const bool hasNewArchive = BeforeEachTest([] { Archive::reloads = 0, Archive::isBroken = false; });

class StandInInstaller final : public Host::InstallerComponent {
    // The binding holds for OptionSubMenu alone, so other classes asking for an IArchiveReload do
    // not get this one.
    HOST_TYPE(StandInInstaller, Host::InstallerComponent)
    void InstallBindings() override { Bind<IArchiveReload>().To<Archive>().OnlyInto<OptionSubMenu>(); }
};

/// A game with an auto-save, at the General tab of a system menu that offers the deletion as the title does.
struct BeforeDeleting : MenuGame {
    // Static, because it runs as an argument for the base class, before there is a MenuGame. The
    // installer's type must be registered by then, since the edited menu names it.
    static std::vector<Edit> Edits() {
        Host::Types().Add<StandInInstaller>();
        return {
            {"menus/options.json", R"({ "$type": "OptionSubMenu",)",
             R"({"$type": "StandInInstaller"}, {"$type": "OptionSubMenu", "m_openNormalMenuSceneName": "ShowroomFloor",)"}};
    }

    BeforeDeleting() : MenuGame(Edits()) {
        VelinManager::States()->SetCurrentSequenceIndex(1101);
        // The save needs frames to finish, so the game runs until it is done. The tests count on
        // File000.vln being there before they delete anything.
        const auto saving = VelinManager::States()->AutoSaveAsync();
        RunUntil([&] { return saving.IsDone(); });
        OpenOptions();
        Play("click: GeneralTab");
    }
};

const std::string YesToAll = "click: Delete\nclick: Yes\nwait: 1.5\nclick: Yes\nclick: OK";

TEST(Deleting, NeedsTwoYesesAndLeadsToTheFirstRun) {
    BeforeDeleting game;
    // The first refusal answers the first question, the second only the one after a Yes. Neither
    // may reach OK or remove the file.
    for (const char* const refusal :
         {"click: No", "click: Yes\nreads: They cannot be brought back. Are you sure?\nclick: No"}) {
        game.Play(fmt::format("click: Delete\n{}\nwait: 1.5\nnot finds: OK", refusal));
        EXPECT_TRUE(std::filesystem::exists(SaveFile("File000.vln")));
    }
    game.Play(YesToAll);
    // The lasers stay off between the OK and the new scene, so nothing more can be clicked while
    // the saves are deleted. They must be on again once PreTitle offers Next.
    EXPECT_FALSE(AreLasersOn());
    game.Play("scene: PreTitle\nfinds: Next\nwait: 0.5");
    EXPECT_FALSE(std::filesystem::exists(SaveFile("File000.vln")));
    // The two refusals above must not have reloaded the archive, so the count is exactly 1.
    EXPECT_EQ(Archive::reloads, 1);
    EXPECT_TRUE(AreLasersOn());
}

TEST(Deleting, LiftsItsBlackWhenItFails) {
    // Set in the test's body, after the reset that runs before each test, and before the game is
    // built.
    Archive::isBroken = true;
    BeforeDeleting game;
    // The error is announced ahead of the clicks that cause it. Afterwards the black must be
    // lifted and the lasers back, so that a failed deletion leaves the player with a game he can
    // still use.
    game.Play("error: The archive is broken.\n" + YesToAll + "\nwait: 1");
    EXPECT_FALSE(VelinManager::Screen()->HasAnyDefaultElementFade());
    EXPECT_TRUE(AreLasersOn());
}

}  // namespace
}  // namespace Fennic::Solvane::SubMenu
