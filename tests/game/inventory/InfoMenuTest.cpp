// Opening and closing the info menu, and going from window to window. "P", "A" and "S" stand for the probe log, the
// archive and the status.
#include "TestGame.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/text/tables/ParamText.h"
#include "engine/text/windows/TextMessageController.h"
#include "engine/text/windows/UITextWindow.h"
#include "game/exploration/dream/ExtendedDreamSystem.h"
#include "game/inventory/InfoMenuRig.h"
#include "game/inventory/archive/IArchiveDtoManager.h"
#include "game/investigation/probe_log/ProbeLogReleaseNotifier.h"
#include "game/menus/MenuStopper.h"
#include "host/picture/PictureSettings.h"

namespace Fennic::Solvane::UI::InfoMenu {
namespace {

// Holds a busy token for two frames, long enough for the menu to notice, and gives it back so that
// it does not weigh on the next case.
void BeBusy(InfoMenuRig& rig) {
    const auto busy = VelinManager::Busy()->CreateToken(Velin::BusyPriorityType::NoBlackout, &rig.InfoMenu());
    rig.Frames(2);
    busy->Dispose();
}

// In every case "before" runs, the button opens the menu, "after" runs, and then the windows and
// padlocks are compared. No letters under windows means that the menu has to be closed.
TEST(InfoMenu, OpensAndClosesAsLocksAndGateAllow) {
    using Act = std::function<void(InfoMenuRig&)>;
    using Velin::VelinInput;
    const Act nothing = [](auto&) {};
    const Act button = [](auto& rig) { rig.Play("info menu:"); };
    // A lock set before the opening also decides which window comes up: with this one it is the
    // archive, and the other two panels get the padlock.
    const Act lockedByArchive = [](auto& rig) { rig.InfoMenu().SetIsCloseLockedFromArchiveCommand(true); };
    const Act lockedByLog = [](auto& rig) { rig.InfoMenu().SetIsCloseLockedFromProbeLogCommand(true); };
    const struct {
        std::string name;
        Act before, after;  // the button that opens the menu
        std::string windows, padlocks;
        bool canMove = false;
    } cases[] = {
        {"button", nothing, nothing, "P", ""},
        {"button again", nothing, button, "", "", true},
        {"gate", nothing, BeBusy, "", "", true},
        {"archive's lock against the button", lockedByArchive, button, "A", "PS"},
        {"log's lock against the gate", lockedByLog, BeBusy, "P", "AS"},
        {"the box's button", nothing, [](auto& rig) { rig.Menu().Open(); }, "", ""},
        {"over the box", [](auto& rig) { rig.OpenBox(); }, [](auto& rig) { EXPECT_FALSE(rig.Menu().IsOpen()); }, "P",
         ""},
        {"button during a switch", nothing,
         [](auto& rig) {
             // The switch to the status has only begun when the button goes down and up, with no
             // frame in between. The press has to be ignored, while the gate in the next case
             // closes the menu even then. The word "template" is needed because the type of rig
             // depends on the lambda's parameter.
             rig.template The<MenuPanel>("StatusPanel")->TryOpenWindow();
             for (const bool isDown : {true, false}) {
                 VelinManager::Inputs()->SetButtonActive(VelinInput::TargetHandType::Left,
                                                         VelinInput::ButtonType::OpenInGameMenu, isDown);
             }
         },
         "S", ""},
        {"gate during a switch", nothing,
         [](auto& rig) { rig.template The<MenuPanel>("StatusPanel")->TryOpenWindow(), BeBusy(rig); }, "", "", true},
        {"no archive yet", [](auto&) { VelinManager::States()->SetFileSwitch(1099, false); },
         [](auto& rig) { rig.OpenOn("ArchivePanel"); }, "P", "A"},
    };
    // One rig serves all cases. The last one turns switch 1099 off and leaves it so, which would
    // padlock the archive in any case added after it.
    InfoMenuRig rig;
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        each.before(rig);
        rig.Play("info menu:\nwait: 0.3");
        each.after(rig);
        rig.Wait(0.4);
        EXPECT_EQ(rig.InfoMenu().IsOpen(), !each.windows.empty());
        EXPECT_EQ(rig.ShownWindows(), each.windows);
        EXPECT_EQ(rig.Padlocks(), each.padlocks);
        EXPECT_EQ(rig.CanMove(), each.canMove);

        // The locks have to go first, since they would hold the menu open. The box is closed as
        // well, because one case ends with it in place of the info menu.
        rig.InfoMenu().SetIsCloseLockedFromArchiveCommand(false);
        rig.InfoMenu().SetIsCloseLockedFromProbeLogCommand(false);
        rig.InfoMenu().Close();
        rig.Menu().Close();
        rig.Wait(0.3);
    }
}

TEST(InfoMenu, NoLineFadesOverIt) {
    InfoMenuRig rig;
    const auto isLineSeen = [] {
        return std::ranges::any_of(Host::SceneObject::FindAll<Velin::UITextWindow>(),
                                   [](const auto& window) { return window->Alpha() > 0; });
    };
    // Without the menu the line is still fading two frames after the request and can be seen. With
    // the menu open it has to be gone by then.
    for (const bool isOpen : {false, true}) {
        VelinManager::TextMessage()->RequestTextByData({nullptr, std::make_shared<Velin::ParamTextScenario>()});
        rig.Wait(1);
        EXPECT_TRUE(isLineSeen());
        if (isOpen) {
            rig.InfoMenu().Open();
        }
        VelinManager::TextMessage()->RequestClearAllTextWindow();
        rig.Frames(2);
        EXPECT_EQ(isLineSeen(), !isOpen);
        // Lets the fade run out, so that the next round sees only its own line.
        rig.Wait(1);
    }
}

TEST(InfoMenu, OpensTheProbeLogAsSoonAsItIsNoLongerLocked) {
    InfoMenuRig rig;
    const Host::CancellationSource release;
    // The log stays locked while this task runs. The token is the test's means of ending it.
    ProbeLog::ReleaseNotifier::ProbeLogReleaseNotifier::Instance()
        ->ReleaseProbeAndNotifyAsync({}, {}, {}, release.Token())
        .Forget();
    rig.InfoMenu().Open();
    rig.Wait(0.4);
    EXPECT_EQ(rig.ShownWindows(), "");
    EXPECT_EQ(rig.Padlocks(), "P");
    // Nothing is pushed after this. The menu, already open without a window, has to open the log
    // by itself.
    release.Cancel();
    rig.Wait(0.4);
    EXPECT_EQ(rig.ShownWindows(), "P");
    EXPECT_EQ(rig.Padlocks(), "");
}

TEST(InfoMenu, GoesFromEveryWindowAndFromNoneToEveryOther) {
    InfoMenuRig rig;
    const std::map<char, std::string> panels{{'P', "ProbeLogPanel"}, {'A', "ArchivePanel"}, {'S', "StatusPanel"}};
    // The menu starts on the log, so these six letters make each change between two windows once:
    // P to A, A to P, P to S, S to A, A to S and S to P.
    for (const char next : std::string_view("APSASP")) {
        rig.OpenOn(panels.at(next));
        EXPECT_EQ(rig.ShownWindows(), std::string(1, next));
    }
    for (const auto mood : {PlainWindow::Mood::Refuses, PlainWindow::Mood::Fails}) {
        // The log that refuses or fails leaves the menu open without a window, and from there each
        // of the three has to open. The archive comes first each time, so that the log is really
        // asked to open.
        for (const char next : std::string_view("SAP")) {
            rig.OpenOn("ArchivePanel");
            rig.log->mood = mood;
            const std::string announcement = mood == PlainWindow::Mood::Fails ? "error: Out of order\n" : "";
            rig.Play(announcement + "push: ProbeLogPanel\nwait: 0.2");
            EXPECT_EQ(rig.ShownWindows(), "");
            EXPECT_EQ(rig.InfoMenu().CurrentOpenedWindow(), WindowType::NotApplicable);

            // The mood has to be reset before the push, as the last letter asks for the log
            // itself.
            rig.log->mood = PlainWindow::Mood::Opens;
            rig.Play("push: " + panels.at(next) + "\nwait: 0.2");
            EXPECT_EQ(rig.ShownWindows(), std::string(1, next));
        }
    }
    EXPECT_TRUE(std::exchange(rig.errors, "").contains("Out of order"));
}

TEST(InfoMenu, ReadsTheVitalStateWhenTheStatusOpens) {
    InfoMenuRig rig;
    VelinManager::States()->SetFileVariable(9000, 1);
    rig.OpenOn("StatusPanel");
    // The value changes while the window is open, and the yellow light has to stay: the value is
    // read at the opening only.
    VelinManager::States()->SetFileVariable(9000, 7);
    rig.Frames(2);
    EXPECT_TRUE(FindNamed("Lights/Yellow") && !FindNamed("Lights/Green"));

    rig.InfoMenu().Close();
    rig.OpenOn("StatusPanel");
    // The value 7 lights none of the three lamps, so darkness shows that it was read this time.
    EXPECT_FALSE(FindNamed("Lights/Yellow") || FindNamed("Lights/Green") || FindNamed("Lights/Red"));
}

TEST(InfoMenu, LowersTheRenderScaleOnlyWhileItIsOpenInADream) {
    const TestContent saves{};
    TestGame game(saves.Folder(), {.node = 1201});
    game.Play(TestGame::Shipped("chapters/dream/playthrough.txt", "# He walks out") + "wait: 3");
    // Taken before the menu opens, as the scale has to come back to exactly this value and not to
    // a fixed one.
    const float usual = Host::PictureSettings::Current().RenderScale();

    game.Play("info menu:\nfinds: InfoFrame\nwait: 1.5");
    EXPECT_EQ(Host::PictureSettings::Current().RenderScale(), 0.8f);
    game.Play("info menu:\nnot finds: InfoFrame");
    EXPECT_EQ(Host::PictureSettings::Current().RenderScale(), usual);

    // The dream ends while a lock keeps the menu open.
    game.Play("info menu:\nfinds: InfoFrame");
    InfoMenuRig::InfoMenu().SetIsCloseLockedFromProbeLogCommand(true);
    Visor::ExtendedDreamSystem::Find()->TryExtendedDreamAsync({}).Forget();
    game.Play("not switch: 999910");
    // The lower scale belongs to the open menu and must outlast the dream. The closing then has to
    // restore the usual one, although there is no dream any more.
    EXPECT_EQ(Host::PictureSettings::Current().RenderScale(), 0.8f);
    InfoMenuRig::InfoMenu().SetIsCloseLockedFromProbeLogCommand(false);
    InfoMenuRig::InfoMenu().Close();
    EXPECT_EQ(Host::PictureSettings::Current().RenderScale(), usual);
}

TEST(ArchiveTutorial, LeavesBothFlagsDownHoweverItEnds) {
    InfoMenuRig rig;
    const auto player = Archive::Domain::Service::BaseArchiveTutorialPlayer::Instance();
    // Four ways for the tutorial to end, with one rig. "locked" comes last and ends by itself,
    // because the archive's switch is off.
    for (const std::string_view end : {"finished", "cancelled early", "cancelled late", "locked"}) {
        SCOPED_TRACE(end);
        VelinManager::States()->SetFileSwitch(1099, end != "locked");
        const Host::CancellationSource cancelling;
        const Host::Task<> tutorial = player->PlayTutorialAsync(cancelling.Token());
        // After 0.1 s the archive is not shown yet, after 0.7 s it is. The two cancellations
        // therefore hit the tutorial before and after its window has opened.
        rig.Wait(end == "cancelled early" ? 0.1 : 0.7);
        EXPECT_EQ(tutorial.IsDone(), end == "locked");
        EXPECT_EQ(rig.ShownWindows(), end == "finished" || end == "cancelled late" ? "A" : "");

        // Closing the menu with the button is what finishes the tutorial. For "locked" the
        // cancelling changes nothing, as the task is already done.
        end == "finished" ? rig.Play("info menu:") : cancelling.Cancel();
        rig.Frames(2);
        EXPECT_TRUE(tutorial.IsDone());
        // A flag left up would outlive the tutorial: this one would go on holding the menu open.
        EXPECT_FALSE(rig.InfoMenu().IsCloseLockedFromArchiveCommand());
        EXPECT_FALSE(rig.The<MenuStopper>()->IsOpenMainMenuInSequence());
        rig.InfoMenu().Close();
    }
    EXPECT_TRUE(std::exchange(rig.errors, "").contains("switch is off"));
}

}  // namespace
}  // namespace Fennic::Solvane::UI::InfoMenu
