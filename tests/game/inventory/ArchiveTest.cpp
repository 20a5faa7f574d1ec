// The states of papers through releases, readings and games, and the window that shows them.
#include "engine/core/hub/ParamStartGame.h"
#include "engine/state/BaseStorylineSaveStateComponent.h"
#include "engine/state/StorylineController.h"
#include "game/inventory/InfoMenuRig.h"
#include "game/inventory/archive/ArchiveEntryPoint.h"
#include "game/inventory/archive/ArchiveTutorialPlayer.h"
#include "game/inventory/archive/window/ArchiveDetail.h"
#include "game/investigation/probe_log/ProbeLogReleaseNotifier.h"
#include "game/menus/MenuStopper.h"
#include "host/frame/FrameBudget.h"
#include "host/input/InputDevices.h"
#include "host/panel/ScrollArea.h"
#include "host/panel/TextVisual.h"

namespace Fennic::Solvane::UI::InfoMenu {
namespace {

using enum Archive::ArchiveState;
using Archive::ArchiveState;

// The index of a paper is also the index of the file variable that stores its state. The two pages
// are file switches.
constexpr int Notice = 110290;  // needs nothing
constexpr int Log = 110390;     // needs both pages
constexpr int Note = 120190;    // an event paper
constexpr int FirstPage = 110395;
constexpr int SecondPage = 110396;

Velin::VelinStateController& States() {
    return *VelinManager::States();
}

// Puts the rows in front of those that the sheet has. `rows` holds one or more JSON objects with
// commas between them and none at the end, since the last comma is added here.
Edit MoreRows(const std::string& rows) {
    return {"case/papers/papers.json", R"("m_paramArchives": [)", R"("m_paramArchives": [)" + rows + ","};
}

// Derives the states again from the current slot. The task is polled while frames run, and its
// result is asked for only once it is done.
void Reload(InfoMenuRig& rig) {
    const Host::Task<> reloading = rig.Service<SubMenu::IArchiveReload>()->InitializeAsync({});
    rig.RunUntil([&] { return reloading.IsDone(); });
    reloading.Result();
}

/// Pushes a button with the hand, and returns as soon as `hasAnswered` holds.
void PushUntil(InfoMenuRig& rig, std::string_view name, const std::function<bool()>& hasAnswered) {
    // The hand starts at -0.12 along the forward axis of the button and advances by 0.005, about
    // 26 steps in all. The condition is tested before each step, so the hand stops where the
    // answer came and pushes no deeper.
    const Host::Pose face = rig.Named(name).GetPose();
    for (float depth = -0.12f; depth < 0.01f && !hasAnswered(); depth += 0.005f) {
        rig.PutHand(face.position + face.rotation * Host::Axis::Forward * depth, Host::Hand::Right, 1);
    }
    // Covers an answer that comes only after the last step.
    rig.RunUntil(hasAnswered);
}

// The stored number alone does not decide the state. Log with 2 stored stays Locked while one page
// is missing, and opens with both; with 1 stored it is Opened even without pages. Note is Unknown
// with 0 or 2 and needs a stored 3 to become CanOpen. The number 9 comes through unchanged. A flag
// without a condition of its own counts as met, as the third one of Log does.
TEST(Archive, DerivesEachStateFromTheSlotAndWritesNothing) {
    const struct {
        int paper, stored, pages;
        ArchiveState shown;
        std::array<bool, 3> flags;
    } cases[] = {
        {Notice, 0, 0, CanOpen, {true, true, true}},
        {Log, 0, 0, Locked, {false, false, true}},
        {Log, 2, 1, Locked, {true, false, true}},
        {Log, 2, 2, CanOpen, {true, true, true}},
        {Log, 1, 0, Opened, {true, true, true}},
        {Log, 9, 2, ArchiveState{9}, {}},
        {Note, 0, 0, Unknown, {}},
        {Note, 2, 0, Unknown, {}},
        {Note, 3, 0, CanOpen, {true, true, true}},
    };
    InfoMenuRig rig;
    for (const auto& each : cases) {
        SCOPED_TRACE(fmt::format("paper {}, stored {}, {} pages", each.paper, each.stored, each.pages));
        // All cases share one rig, so each row sets its variable and both switches, or the pages
        // of the row before would still count.
        States().SetFileVariable(each.paper, each.stored);
        States().SetFileSwitch(FirstPage, each.pages >= 1);
        States().SetFileSwitch(SecondPage, each.pages >= 2);
        Reload(rig);
        EXPECT_EQ(rig.Paper(each.paper).ArchiveState, each.shown);
        EXPECT_EQ(rig.Paper(each.paper).ReleaseConditionFlags, each.flags);
        // The slot must keep what the row put there: Log with 2 stored is shown as Locked, yet the
        // 2 remains.
        EXPECT_EQ(States().GetFileVariable(each.paper), each.stored);
    }
}

TEST(Archive, ACancelledNoticeTakesNothingBack) {
    // With this row two papers wait for the condition 110295, the new 5 and 110291, so a single
    // call has to release both.
    InfoMenuRig rig({MoreRows(R"({"m_index": 5, "m_releaseConditionIndices": [110295]})")});
    std::vector<int> emitted;
    const Host::Subscription listening = rig.Papers().OnArchiveDtoUpdatedAsObservable().Subscribe(
        [&](const auto& paper) { emitted.push_back(paper->Entity.Index()); });
    const Host::CancellationSource cancelling;
    const Host::Task<> byCondition = rig.Papers().UpdateReleaseConditionStateAsync(110295, true, cancelling.Token());
    const Host::Task<> byCommand = rig.Papers().UpdateArchiveStateAsync(Note, CanOpen, cancelling.Token());
    // By now a notice holds the player, which the next check confirms. The cancelling therefore
    // strikes in the middle of it.
    rig.Wait(1);
    EXPECT_FALSE(rig.CanMove());

    cancelling.Cancel();
    rig.RunUntil([&] { return byCondition.IsDone() && byCommand.IsDone(); });
    // The two tasks may emit in either order, so only the set is compared. Three entries also mean
    // that no paper was emitted twice.
    std::ranges::sort(emitted);
    EXPECT_EQ(emitted, std::vector({5, 110291, Note}));
    // The releases and the switch outlast the cancelled tasks, and the player can move again.
    EXPECT_EQ(rig.Paper(5).ArchiveState, CanOpen);
    EXPECT_EQ(rig.Paper(110291).ArchiveState, CanOpen);
    EXPECT_TRUE(States().GetFileSwitch(110295));
    EXPECT_TRUE(rig.CanMove());
}

TEST(Archive, EachGameShowsItsOwnStatesAndGetsItsEarliestRelease) {
    using enum Velin::ParamStartGame::GameLoadType;
    InfoMenuRig rig;
    States().SetCurrentSequenceIndex(1102);
    // The reading starts before the saving, and the second game expects to find Notice as Opened
    // in file 3. The new game must not see it and shows CanOpen.
    const Host::Task<> reading = rig.Papers().UpdateArchiveStateAsync(Notice, Opened, {});
    const Host::Task<> saving = States().SaveFileAsync(3, true);
    rig.RunUntil([&] { return reading.IsDone() && saving.IsDone(); });

    const std::pair<Velin::ParamStartGame, ArchiveState> games[] = {{{.Type = NewGame}, CanOpen},
                                                                    {{.Type = LoadFile, .Index = 3}, Opened},
                                                                    {{.Type = LoadSequence, .Index = 1102}, Opened}};
    for (const auto& [game, state] : games) {
        if (game.Type == LoadSequence) {
            // Only the start from a sequence goes through the choice of a chapter first, with the
            // same index that was current at the reading.
            Host::SceneObject::FindFirst<Velin::BaseStorylineSaveStateComponent>()->Controller().OnChapterSelected(
                1102);
        }
        // Empty until the storyline announces its main process, so the wait below tests for the
        // task before asking whether it is done. It is declared before the subscription and thus
        // outlives the callback that refers to it.
        std::optional<Host::Task<>> release;
        const Host::Subscription releasing =
            VelinManager::Storyline()->OnBeforeStartMainProcessAsObservable().Subscribe(
                [&] { release = rig.Papers().UpdateArchiveStateAsync(Note, Opened, {}); });
        VelinManager::Instance()->StartVelinGame(game);
        rig.RunUntil([&] { return release && release->IsDone(); });
        // Leaves time for a late part of the loading to overwrite the release. Note must still be
        // Opened afterwards, which is stored as 1.
        rig.Wait(0.3);
        EXPECT_EQ(rig.Paper(Notice).ArchiveState, state);
        EXPECT_EQ(rig.Paper(Note).ArchiveState, Opened);
        EXPECT_EQ(States().GetFileVariable(Note), 1);
    }
}

TEST(Archive, AndTheInventoryFollowAGameThatIsReverted) {
    InfoMenuRig rig;
    // Saved before the switches are set, so this is the state without pages and without Wick to
    // which the revert returns.
    const Host::Task<> saving = States().SaveFileAsync(0, true);
    rig.RunUntil([&] { return saving.IsDone(); });
    for (const int index : {FirstPage, SecondPage, Inventory::Wick}) {
        States().SetFileSwitch(index, true);
    }
    Reload(rig);
    rig.Manager().InitInventoryAsync().Forget();
    rig.Wait(0.3);
    EXPECT_EQ(rig.Paper(Log).ArchiveState, CanOpen);
    EXPECT_EQ(rig.Listed(), "110280");

    // No reload follows here, unlike above: the papers and the inventory have to notice the revert
    // by themselves.
    States().RevertFile();
    rig.Wait(0.3);
    EXPECT_EQ(rig.Paper(Log).ArchiveState, Locked);
    EXPECT_EQ(rig.Listed(), "");
}

TEST(Archive, LeavesTheSavedGameAloneWhileAutoSaveIsLocked) {
    InfoMenuRig rig;
    States().SetCurrentSequenceIndex(1102);
    // The locked pass must come first, because an auto save made by the unlocked pass would still
    // be available in it. Locking and unlocking name the same owner.
    for (const bool isLocked : {true, false}) {
        isLocked ? States().LockAutoSave(&rig.InfoMenu()) : States().UnlockAutoSave(&rig.InfoMenu());
        const Host::Task<> reading = rig.Papers().UpdateArchiveStateAsync(Notice, Opened, {});
        const Host::Task<> learning =
            ProbeLog::ReleaseNotifier::ProbeLogReleaseNotifier::Instance()->ReleaseProbeAndNotifyAsync({}, {}, {}, {});
        rig.RunUntil([&] { return reading.IsDone(); });
        rig.Wait(0.3);
        EXPECT_EQ(States().IsAutoSaveAvailable(), !isLocked);
    }
}

TEST(Archive, AfterAFailedConversionLogsEachReleaseAndHoldsNobodyUp) {
    InfoMenuRig rig({{"case/papers/catalogue.json", "images/120290.png", "papers.json"}});
    // Taking the errors out also empties the log, so that the exact comparison below sees only the
    // lines of the two releases.
    EXPECT_TRUE(std::exchange(rig.errors, "").contains("papers.json"));

    // No frame runs between the call and the check, so both tasks have to be done when they are
    // returned. A caller that awaits them is not delayed.
    EXPECT_TRUE(rig.Papers().UpdateArchiveStateAsync(Note, CanOpen, {}).IsDone());
    EXPECT_TRUE(rig.Papers().UpdateReleaseConditionStateAsync(FirstPage, true, {}).IsDone());
    EXPECT_EQ(std::exchange(rig.errors, ""),
              "The archive has no paper 120190.\nNo normal paper of the archive has the condition 110395.\n");

    VelinManager::Instance()->StartVelinGame({.Type = Velin::ParamStartGame::GameLoadType::NewGame});
    rig.RunUntil([] { return IsSceneLoaded("LightPath"); });
    // The new game reports the bad content again, but its scene loads all the same.
    EXPECT_TRUE(std::exchange(rig.errors, "").contains("papers.json"));
}

TEST(Archive, ASecondManagerOrTutorialPlayerRemovesItself) {
    using namespace Archive::Domain::Service;
    InfoMenuRig rig;
    const auto first = std::pair(BaseArchiveDtoManager::Instance(), BaseArchiveTutorialPlayer::Instance());
    const auto object = Host::SceneObject::Create("Second");
    const auto manager = object->Add<Infra::ArchiveDtoManager>();
    const auto player = object->Add<Infra::ArchiveTutorialPlayer>();
    // The extra components are gone after one frame. Their handles then test as false, while the
    // object that carried them stays.
    rig.Frames(1);
    EXPECT_TRUE(object && !manager && !player);
    EXPECT_EQ(std::pair(BaseArchiveDtoManager::Instance(), BaseArchiveTutorialPlayer::Instance()), first);
}

TEST(Archive, AFirstReadingReleasesSubjectsWithTheirAncestorsForGood) {
    // Paper 5 names the subject indices 99 and 13. No subject has 99, which gives an error, but 13
    // is still handled: leaf brings child (12), root (11) and the diagram (10). The info 21
    // belongs to other and so brings 14. Nothing leads to apart, so 15 stays off.
    InfoMenuRig rig(
        {MoreRows(R"({"m_index": 5, "m_archiveRank": "Three", "m_priority": -1, "m_secondLineTextId": "LEARNT_LAMP",
                                  "m_subjectSaveIndices": [99, 13], "m_subjectInfoSaveIndices": [21]})"),
         {"case/catalogue.json", "diagrams.json", "test_diagrams.json"},
         {"case/catalogue.json", "subjects.json", "test_subjects.json"},
         {"case/catalogue.json", "subject_infos.json", "test_infos.json"},
         {"case/test_diagrams.json", "", R"({"Data": [{"Id": "d", "SaveIndex": 10}]})"},
         {"case/test_infos.json", "", R"({"Data": [{"SubjectId": "other", "ObtainSaveIndex": 21}]})"},
         {"case/test_subjects.json", "", R"({"Data": [
                         {"Id": "root", "DiagramId": "d", "ObtainSaveIndex": 11},
                         {"Id": "child", "Parent": "root", "DiagramId": "d", "ObtainSaveIndex": 12},
                         {"Id": "leaf", "Parent": "child", "DiagramId": "d", "ObtainSaveIndex": 13},
                         {"Id": "other", "Parent": "root", "DiagramId": "d", "ObtainSaveIndex": 14},
                         {"Id": "apart", "Parent": "root", "DiagramId": "d", "ObtainSaveIndex": 15}]})"}});
    rig.OpenOn("ArchivePanel");
    rig.Play("push: Paper1\nfinds: Detail");
    // Opening the detail does not store the reading at once.
    EXPECT_EQ(States().GetFileVariable(5), 0);
    rig.Play("error: 99\npush: BackToThePages\nnot finds: Detail\nwait: 0.3");  // before the reading animation is over
    EXPECT_EQ(rig.Padlocks(), "P");
    EXPECT_TRUE(std::exchange(rig.errors, "").contains("99"));

    // The reading runs to its end although the detail was left early. A second visit then shows no
    // padlock.
    rig.RunUntil([&] { return rig.Padlocks().empty(); });
    rig.Play("push: Paper1\nwait: 2.5");
    EXPECT_EQ(rig.Padlocks(), "");

    // After the restart the states come from what was kept, so this shows that the releases last.
    rig.Play("restart: scene ShowroomFloor\nwait: 0.5");
    EXPECT_EQ(rig.Paper(5).ArchiveState, Opened);
    for (const int index : {10, 11, 12, 13, 14, 15, 21}) {
        EXPECT_EQ(States().GetFileSwitch(index), index != 15) << index;
    }
}

TEST(ArchiveWindow, PagesThroughNinePapersInTheirOrder) {
    // Four papers fit on a page, so the five of the content and these four make pages of 4, 4 and
    // 1. Paper 4 with the rank One precedes 2 and 3 in spite of their very low priority, and those
    // two, being equal, stay in the order of their rows. The difference between the highest and
    // the lowest priority, 4294967294, does not fit in an int, so a comparison by subtraction
    // would misplace paper 1.
    InfoMenuRig rig({MoreRows(R"({"m_index": 1, "m_materialClassificationType": "General", "m_priority": 2147483647},
                                 {"m_index": 2, "m_materialClassificationType": "General", "m_priority": -2147483647},
                                 {"m_index": 3, "m_materialClassificationType": "General", "m_priority": -2147483647},
                                 {"m_index": 4, "m_materialClassificationType": "General", "m_archiveRank": "One"})")});
    rig.OpenOn("ArchivePanel");
    EXPECT_EQ(rig.ShownPapers(), "120190 4 2 3");
    EXPECT_EQ(rig.Window().CalculateInitialPageMarkPosition(1), 0);
    // The first paper is 120190, which is Unknown while nothing is stored for it, so pushing it
    // opens no detail.
    rig.Play("not finds: PreviousPage\npush: Paper1\nnot finds: Detail\npush: NextPage\nwait: 0.2");
    EXPECT_EQ(rig.ShownPapers(), "1 110390 110290 120290");
    rig.Play("push: NextPage\nwait: 0.2\nnot finds: NextPage");
    EXPECT_EQ(rig.ShownPapers(), "110291");
    rig.Play("push: PreviousPage\nwait: 0.2\npush: PreviousPage\nwait: 0.2");
    EXPECT_EQ(rig.ShownPapers(), "120190 4 2 3");
}

TEST(ArchiveWindow, IsSoundAfterClosingDuringAPageTurnOrWhileTheDetailOpens) {
    InfoMenuRig rig;
    // The hand is taken away before the window opens again, so that it does not rest in a button.
    const auto closeAndOpenAgain = [&] {
        rig.InfoMenu().Close();
        rig.PutHand(rig.Away);
        rig.OpenOn("ArchivePanel");
    };
    rig.OpenOn("ArchivePanel");
    // Pages count from 0. The push ends as soon as the number changes, so the window closes during
    // the turn, and it must come back on the second page.
    PushUntil(rig, "NextPage", [&] { return rig.Window().CurrentPageNumber() == 1; });
    closeAndOpenAgain();
    EXPECT_EQ(rig.ShownPapers(), "110291");

    rig.Play("push: PreviousPage\nwait: 0.2");
    PushUntil(rig, "Paper3", [] { return FindNamed("Detail") != nullptr; });
    closeAndOpenAgain();
    EXPECT_FALSE(FindNamed("Detail") || FindNamed("BackToThePages"));
    EXPECT_EQ(rig.ShownPapers(), "120190 110390 110290 120290");
    // A detail that was closed while opening does not count as read. At the end of the test, after
    // a full opening, the variable is 1.
    EXPECT_EQ(rig.Paper(Notice).ArchiveState, CanOpen);

    rig.Play("push: Paper3\nwait: 0.2");
    EXPECT_FALSE(FindNamed("ScrollDial"));  // the paper is short
    const auto reader = rig.The<Host::ScrollArea>("Reader");
    // Thirty line breaks make the text longer than its area, and the dial appears.
    rig.The<Host::TextVisual>("Reader/Body")->SetText(std::string(30, '\n') + "The end");
    rig.Play("wait: 0.1\nreach: right ScrollDial/Knob/Mark\ngrip: right\ncircle: ScrollDial 90\nlet go: right");
    const float turnedByHand = reader->Position();
    EXPECT_LT(turnedByHand, 0.9f);
    Host::InputDevices::Running().Receive(Host::MouseWheelEvent{.notches = {0, -1}});
    rig.Play("wait: 0.1");
    // The wheel goes on from where the hand left the text: one notch down takes 0.25 off, for
    // example from 0.8 to 0.55.
    EXPECT_NEAR(reader->Position(), turnedByHand - 0.25f, 0.01f);
    closeAndOpenAgain();
    EXPECT_EQ(States().GetFileVariable(Notice), 1);
}

TEST(ArchiveWindow, ShowsEachPaperOnceWhenASlowBuildIsOvertakenByAnother) {
    InfoMenuRig rig;
    Host::FrameBudget::SetFactor(0);
    rig.OpenOn("ArchivePanel");
    // Each round starts the second build a frame later after the first, from 0 to 8 frames, to
    // meet it at different points. A leftover of the first would show as a repeated paper or a
    // third page.
    for (int frames = 0; frames < 9; ++frames) {
        SCOPED_TRACE(frames);
        rig.Service<SubMenu::IArchiveReload>()->InitializeAsync({}).Forget();
        rig.Frames(frames);
        Reload(rig);
        rig.Wait(0.4);
        EXPECT_EQ(rig.ShownPapers(), "120190 110390 110290 120290");
        EXPECT_EQ(rig.Window().PageCount(), 2);
    }
}

TEST(ArchiveWindow, WithBadContentNamesTheFaultAndStillCloses) {
    const std::string label = R"(["DataArchive"])";
    const struct {
        std::vector<Edit> edits;
        std::string error, shown;
    } cases[] = {
        {{{"case/papers/catalogue.json", label, "[]"}, {"chapters/lighthouse/catalogue.json", label, "[]"}}, "", ""},
        {{{"case/papers/catalogue.json", "ARC_IMG_SMALL_110290", "Elsewhere"}}, "", "120190 110390 110290 120290"},
        {{MoreRows(R"({"m_index": 5, "m_archiveRank": 7})")}, "paper 5 has the rank 7", ""},
        {{{"info_menu/archive/page.json", R"(, "#fourth"])", "]"}},
         R"(4 papers, but its template "Page" can hold from 1 to 3)",
         ""},
    };
    for (const auto& each : cases) {
        // The replacement text of the first edit names the case in a failure.
        SCOPED_TRACE(each.edits[0].to);
        InfoMenuRig rig(each.edits);
        rig.OpenOn("ArchivePanel");
        EXPECT_EQ(rig.ShownPapers(), each.shown);
        EXPECT_TRUE(rig.InfoMenu().IsOpen());
        rig.InfoMenu().Close();
        EXPECT_TRUE(rig.CanMove());
        // Needed beside the next line, because any text contains the empty string: only this check
        // notices an unexpected error in the first two cases.
        EXPECT_EQ(rig.errors.empty(), each.error.empty());
        EXPECT_TRUE(rig.errors.contains(each.error)) << rig.errors;
        rig.errors.clear();
    }
}

TEST(DataArchive, TakesEachRowOfASheetOnce) {
    Archive::DataArchive table;
    // In the conditions a 0 keeps its place, so 40 remains the second one. In the infos a 0 at the
    // front leaves the list empty, and the 9 is dropped.
    table.AddParam({.index = 7, .priority = 2, .releaseConditionIndices = {0, 40}, .subjectInfoSaveIndices = {0, 9}});
    // The index 7 is taken already, so this row adds no paper, and the conditions of the first row
    // stay.
    table.AddParam({.index = 7, .priority = 5});
    // Priority 1 sorts this paper before 7. The 0 between 3 and 4 is only skipped, and with the
    // text id "0" it releases no probe log although it lists infos.
    table.AddParam({.index = 8, .priority = 1, .secondLineTextId = "0", .subjectInfoSaveIndices = {3, 0, 4}});
    table.SortData();

    ASSERT_EQ(table.Params().size(), 2u);
    EXPECT_EQ(table.Params()[0].SubjectInfoSaveIndices(), std::vector({3, 4}));
    EXPECT_FALSE(table.Params()[0].ReleasesProbeLog());
    EXPECT_TRUE(table.GetArchiveSet(7)->SubjectInfoSaveIndices().empty());
    EXPECT_EQ(table.GetArchiveSet(7)->SecondReleaseConditionElement().ReleaseConditionText().key,
              "ARC_RELEASE_CONDITION_40");
}

}  // namespace
}  // namespace Fennic::Solvane::UI::InfoMenu
