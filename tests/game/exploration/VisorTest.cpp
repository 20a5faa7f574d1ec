// The notices, the area's name, the signposts and the data tables.
#include "game/exploration/VisorRig.h"

#include "content/Content.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "game/exploration/dream/ExtendedDreamTable.h"
#include "game/exploration/tables/GameDataTables.h"
#include "game/exploration/visor/AreaNameDisplayer.h"
#include "game/exploration/visor/NotificationDisplayer.h"
#include "game/exploration/visor/PinDeviceDisplayer.h"
#include "game/menus/pause/PauseSystem.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane::Visor {
namespace {

using Velin::NotificationType;

/// A second each: before it opens, fading in, locked, skippable, fading out, after it has closed.
struct NoticeRig : VisorRig {
    // Both edits work on the shipped JSON. The first puts fade times of 1 s in front of the
    // notice's position offset, and the second turns the entry for Archive into one for Coin, so
    // Archive is the type that has no entry of its own.
    NoticeRig()
        : VisorRig("ShowroomMemory", {{"visor/notices.json", R"("_positionOffset")",
                                       R"("_fadeInDuration": 1, "_fadeOutDuration": 1, "_positionOffset")"},
                                      {"visor/notice_defaults.json", R"("Archive")", R"("Coin")"}}) {
    }  // leaves one type without colours

    // The times add up to 6 s: the wait before opening lasts from 0 to 1, the fade-in to 2, the
    // locked time to 3, the skippable time to 4, the fade-out to 5 and the wait after closing to
    // 6. The displayTime of 2 includes the nonSkippableTime of 1. The tests count with these
    // borders, so a change here shifts their expected numbers.
    static Host::Task<> Show(Host::CancellationToken token = {}) {
        return The<NotificationDisplayer>()->DisplayAsync(NotificationType::Coin, {"Visor", "BORDER"}, {},
                                                          {.isCustom = true,
                                                           .displayTime = 2,
                                                           .nonSkippableTime = 1,
                                                           .isAwaitableBeforeOpen = true,
                                                           .awaitTimeBeforeOpen = 1,
                                                           .isAwaitableAfterClose = true,
                                                           .awaitTimeAfterClose = 1},
                                                          std::move(token));
    }

    static Host::Color LineColor() { return Find("FirstLine")->Get<Host::TextVisual>()->GetColor(); }
    // A notice that is not shown counts as 0, whatever alpha its text was left with.
    static float Opacity() { return IsShown("Notice") ? LineColor().a : 0; }

    // Lasts 0.05 s longer than the press, so that frames run after the release and the notice can
    // react to it. Press(0.05) begun at 1.4 s therefore returns at 1.5 s.
    void Press(double seconds) {
        SetButton(HandType::Primary, ButtonType::Trigger, true);
        Wait(seconds);
        SetButton(HandType::Primary, ButtonType::Trigger, false);
        Wait(0.05);
    }

    // Counts simulated frames instead of reading a clock, so the speed of the machine does not
    // matter. It never asks for the task's result, so a notice that was cancelled or failed simply
    // ends the count.
    double SecondsUntilDone(const Host::Task<>& notice) {
        int frames = 0;
        for (; !notice.IsDone(); ++frames) {
            RunFrame();
        }
        return frames * ExactFrame;
    }
};

// Each row is measured 0.1 s after pressedAt. At 1.5 s the rest of the fade-in is dropped, which
// leaves 2 + 1 + 1 = 4 s at full opacity. At 3.5 s the rest of the skippable time and the whole
// fade-out go, so only the last wait of 1 s is left. At 0.5, 2.5 and 5.5 s nothing is skipped, and
// 6 s minus that time remains.
TEST(Notice, AShortPressSkipsTheFadesAndTheSkippableTime) {
    const struct {
        double pressedAt;
        float opacityAfter;
        double secondsLeft;
    } cases[] = {{0.4, 0, 5.5}, {1.4, 1, 4}, {2.4, 1, 3.5}, {3.4, 0, 1}, {4.4, 0, 1}, {5.4, 0, 0.5}};
    NoticeRig rig;
    for (const auto& [pressedAt, opacityAfter, secondsLeft] : cases) {
        SCOPED_TRACE(pressedAt);
        const auto notice = rig.Show();
        rig.Wait(pressedAt);
        rig.Press(0.05);
        EXPECT_EQ(rig.Opacity(), opacityAfter);
        EXPECT_NEAR(rig.SecondsUntilDone(notice), secondsLeft, 0.12);
    }
}

TEST(Notice, NeitherALongPressNorOneInAutoForwardSkipsAnyPhase) {
    NoticeRig rig;
    // Each half has a single reason not to skip: the long press happens in Normal mode, and the
    // press in Auto mode is short.
    for (const bool isLong : {true, false}) {
        for (const double releasedAt : {1.4, 2.4, 3.4, 4.4}) {
            SCOPED_TRACE(fmt::format("{} press until {} s", isLong ? "long" : "short", releasedAt));
            // With releasedAt at 1.4 a long press begins at -0.8: the button goes down, 0.8 s
            // pass, and the notice starts with it held. With 2.4 it begins at 0.2, and Wait(-0.2)
            // runs no frame, because its loop ends at once on a negative count.
            const double pressedAt = releasedAt - (isLong ? 2.2 : 0.05);
            VelinManager::Sequence()->SetPlayerForwardMode(isLong ? Velin::PlayerForwardType::Normal
                                                                  : Velin::PlayerForwardType::Auto);
            rig.SetButton(NoticeRig::HandType::Primary, NoticeRig::ButtonType::Trigger, pressedAt < 0);
            rig.Wait(-pressedAt);  // a long press may have to begin before the notice
            const auto notice = rig.Show();
            rig.Wait(pressedAt);
            // Only the part of the press that falls within the notice is still to be held: for one
            // from -0.8 to 1.4 that is 1.4 s. The 0.05 s that Press adds after the release lies
            // within the tolerance below.
            rig.Press(releasedAt - std::max(pressedAt, 0.0));
            EXPECT_NEAR(rig.SecondsUntilDone(notice), 6 - releasedAt, 0.12);
        }
    }
}

// After a tenth of a second the notice has made the full 2 m to the side but only about 0.5 m of
// the 2 m upwards, so its height lags behind while its sideways place does not.
TEST(Notice, FollowsTheHeadAtOnceExceptForItsHeight) {
    NoticeRig rig;
    rig.Show().Forget();
    const auto place = [] { return Find("Notice")->Place()->Position(); };
    const glm::vec3 before = place();
    rig.MoveTo({2, 2, 0});  // takes a tenth of a second
    EXPECT_NEAR(place().x - before.x, 2, 0.01f);
    EXPECT_NEAR(place().y - before.y, 0.5f, 0.1f);
}

TEST(Notice, ACancellationInAnyPhaseLeavesNothingInView) {
    NoticeRig rig;
    // One moment from the middle of each phase. All of them use the same rig, so each later notice
    // must also start properly after a cancelled one.
    for (const double seconds : {0.5, 1.5, 2.5, 3.5, 4.5, 5.5}) {
        SCOPED_TRACE(seconds);
        const Host::CancellationSource cancelling;
        const auto notice = rig.Show(cancelling.Token());
        rig.Wait(seconds);
        cancelling.Cancel();
        EXPECT_THROW(rig.Finish(notice), Host::CancelledException);
        EXPECT_FALSE(IsShown("Notice") || The<NotificationDisplayer>()->IsVisible());
    }
}

TEST(Notice, NoneIsLeftInViewWhenItsGameEnds) {
    NoticeRig rig;
    // No token is passed, so the cancellation that Finish throws comes from the end of the game's
    // lifetime and not from the caller.
    const auto notice = rig.Show();
    rig.Wait(2.5);
    ASSERT_TRUE(IsShown("Notice"));
    VelinManager::Events()->EndGameLifetime();
    EXPECT_THROW(rig.Finish(notice), Host::CancelledException);
    EXPECT_FALSE(IsShown("Notice"));
}

TEST(Notice, OneThatIsCancelledLeavesItsSuccessorInView) {
    NoticeRig rig;
    const Host::CancellationSource cancelling;
    rig.Show(cancelling.Token()).Forget();
    rig.Wait(2.1);
    The<NotificationDisplayer>()->DisplayAsync(NotificationType::ItemGet, {"Visor", "BORDER"}, {}, {}, {}).Forget();
    rig.Wait(0.6);
    // The older notice is past its fade-in when the newer one takes over the panel they share. If
    // its cancellation hid that panel without regard to who is using it now, the opacity below
    // would not be 1.
    cancelling.Cancel();
    rig.Wait(1);
    EXPECT_EQ(rig.Opacity(), 1);
}

TEST(Notice, OneThatReplacesAnotherStaysAndIsSkippedAsIfItWereAlone) {
    NoticeRig rig;
    // The leads put the newer notice into each phase of the older one up to its fade-out. With a
    // lead of 1.5 s, the older one would fade out while the newer is between 2.5 and 3.5 s old, so
    // the opacity is checked step by step and not just at the end.
    for (const double lead : {0.5, 1.5, 2.5, 3.5, 4.5}) {
        SCOPED_TRACE(lead);
        const auto older = rig.Show();
        rig.Wait(lead);
        const auto newer = rig.Show();
        rig.Wait(2.1);
        rig.Press(0.05);  // too early
        for (int frame = 0; frame < 60; ++frame) {
            rig.Wait(0.02);
            ASSERT_EQ(rig.Opacity(), 1) << frame;
        }
        rig.Press(0.05);
        EXPECT_EQ(rig.Opacity(), 0);
        EXPECT_NEAR(rig.SecondsUntilDone(newer), 1, 0.12);
        // Finish would throw if the older notice had been cancelled, so this also shows that being
        // replaced lets its task end normally.
        rig.Finish(older);
    }
}

// The older task keeps its own 6 s although its panel is taken over: with a lead of 1.5 s it still
// needs 4.5 s. A caller that awaits it can rely on that length.
TEST(Notice, ANewerOneDoesNotShortenTheTimeOfTheOneBefore) {
    NoticeRig rig;
    for (const double lead : {0.5, 1.5, 2.5, 3.5, 4.5}) {
        const auto older = rig.Show();
        rig.Wait(lead);
        const auto newer = rig.Show();
        EXPECT_NEAR(rig.SecondsUntilDone(older), 6 - lead, 0.12) << lead;
        rig.Finish(newer);
    }
}

// The 10 s in the menu must not count in any phase. A notice interrupted at 2.5 s still has 3.5 s
// to go once the menu closes.
TEST(Notice, GoesOnAfterTheSystemMenuWhereItStood) {
    NoticeRig rig;
    const auto pause = The<Pause::PauseSystem>();
    for (const double openedAt : {0.5, 1.5, 2.5, 3.2}) {
        SCOPED_TRACE(openedAt);
        const auto notice = rig.Show();
        rig.Wait(openedAt);
        pause->ChangePauseState(Pause::PauseType::SystemMenu, true);
        rig.Wait(10);
        pause->ChangePauseState(Pause::PauseType::SystemMenu, false);
        EXPECT_NEAR(rig.SecondsUntilDone(notice), 6 - openedAt, 0.12);
    }
}

// Even the wait before opening stands still behind the menu, so after 10 s the notice is unseen
// and has its full 6 s left.
TEST(Notice, OneThatComesBehindTheSystemMenuIsSeenAfterIt) {
    NoticeRig rig;
    const auto pause = The<Pause::PauseSystem>();
    pause->ChangePauseState(Pause::PauseType::SystemMenu, true);
    const auto notice = rig.Show();
    rig.Wait(10);
    EXPECT_EQ(rig.Opacity(), 0);
    pause->ChangePauseState(Pause::PauseType::SystemMenu, false);
    EXPECT_NEAR(rig.SecondsUntilDone(notice), 6, 0.12);
}

TEST(Notice, ATypeWithoutColoursKeepsThoseThatAreThere) {
    NoticeRig rig;
    // The order matters: ItemGet sets the colour first, and Archive, which lost its entry in the
    // rig's edit, must leave it as it is. Alpha is set to 1 for the comparison, because a finished
    // notice has faded out.
    for (const auto type : {NotificationType::ItemGet, NotificationType::Archive}) {
        rig.Finish(The<NotificationDisplayer>()->DisplayAsync(type, {"Visor", "BORDER"}, {}, {}, {}));
        EXPECT_EQ(rig.LineColor().WithAlpha(1), Host::Color::FromText("#FFC860"));
    }
}

TEST(AreaStatus, ChoosesThePanelAndThePinsLookInAndOutOfADive) {
    using enum AreaStatus;
    // A dive does not lead back into a dream or an office: ExtendedDream returns as
    // PossibleToExtendedDream, and AROffice as PossibleToAROffice. The other statuses come back as
    // they were.
    const struct {
        AreaStatus status, inDive, afterDive;
        std::string panel;
        bool isPinActive;
    } cases[] = {
        {PossibleToExtendedDream, MemoryDiveWithinPossibleToExtendedDream, PossibleToExtendedDream, "RealPanel", true},
        {PossibleToExtendedDreamOutsideZone, MemoryDiveWithinPossibleToExtendedDreamOutsideZone,
         PossibleToExtendedDreamOutsideZone, "RealPanel", false},
        {ExtendedDream, MemoryDiveWithinPossibleToExtendedDream, PossibleToExtendedDream, "DreamPanel", true},
        {PossibleToAROffice, MemoryDiveWithinPossibleToAROffice, PossibleToAROffice, "RealPanel", true},
        {PossibleToAROfficeOutsideZone, MemoryDiveWithinPossibleToAROfficeOutsideZone, PossibleToAROfficeOutsideZone,
         "RealPanel", false},
        {AROffice, MemoryDiveWithinPossibleToAROffice, PossibleToAROffice, "OfficePanel", true},
        {Private, MemoryDiveWithinPrivate, Private, "RealPanel", false}};
    VisorRig rig("ShowroomMemory");
    const auto area = The<ExtendedDreamTable>()->GetCurrent();
    for (const auto& each : cases) {
        SCOPED_TRACE(Host::EnumText(each.status));
        // The sepia pin is the look of an inactive pin, so it must be shown exactly when
        // isPinActive is false. This is expected during the dive too, where only the panel
        // changes.
        const auto expectShownOn = [&](const std::string& panel) {
            The<AreaNameDisplayer>()->Display();
            The<PinDeviceDisplayer>()->Display(area->GetAreaStatus(), true);
            EXPECT_TRUE(IsShown(panel));
            EXPECT_NE(IsShown("SepiaPin"), each.isPinActive);
        };
        // Writes the private field directly, so that every row can start from its own status
        // without playing the way there.
        const_cast<AreaStatus&>(ContentCheck::FieldOf<AreaStatus>(*area, "_areaStatus")) = each.status;
        expectShownOn(each.panel);
        area->ChangeAreaStatusByMemoryDive(true);
        EXPECT_EQ(area->GetAreaStatus(), each.inDive);
        expectShownOn("MemoryPanel");
        area->ChangeAreaStatusByMemoryDive(false);
        EXPECT_EQ(area->GetAreaStatus(), each.afterDive);
    }
}

TEST(AreaName, GoesWhenTheSystemMenuOpens) {
    VisorRig rig("ShowroomMemory");
    The<AreaNameDisplayer>()->Display();
    const auto name = Find("MemoryPanel")->Get<AreaNameChanger>()->AreaNameText();
    // The full alpha proves that the name had come up, without which the 0 after the menu opens
    // would mean nothing.
    rig.Wait(1.5);
    EXPECT_EQ(name->GetColor().a, 1);
    VelinManager::SystemMenuController()->Open();
    rig.Wait(1);
    EXPECT_EQ(name->GetColor().a, 0);
}

// The load is asynchronous, so frames have to run until the handle is done before its value can be
// used.
template <class Table>
Host::Ref<Table> Load(VisorRig& rig, const std::string& address) {
    const auto handle = Host::Assets::LoadAsync<Table>(address);
    rig.RunUntil([&] { return handle.IsDone(); });
    return handle.Value();
}

TEST(GameDataTables, LoadTheirRows) {
    // The catalogue links each address to a file and a row type, so every load below goes through
    // it: "Judge" leads to judge.json, read as DataJudgeSequence. The first subject is an empty
    // row, which must still take up index 0 so that "moon" is found at index 1. GetData(5) looks
    // for the row whose m_index is 5, as the table has just one row.
    VisorRig rig("ShowroomMemory", {{"tables/catalogue.json", "", R"([
                      {"address": "Judge", "file": "judge.json", "type": "DataJudgeSequence"},
                      {"address": "Subjects", "file": "subjects.json", "type": "Subject"},
                      {"address": "Switches", "file": "switches.json", "type": "FileSwitches"},
                      {"address": "Things", "file": "things.json", "type": "PsychometryItems"},
                      {"address": "Names", "file": "names.json", "type": "TextNameData"}])"},
                                    {"tables/judge.json", "", R"({"Data": [{"Sympathy": [3, 4]}]})"},
                                    {"tables/subjects.json", "", R"({"Data": [{}, {"Parent": "moon"}]})"},
                                    {"tables/switches.json", "", R"({"Data": [{"InitialValue": true}]})"},
                                    {"tables/things.json", "", R"({"Data": [{"Flag": 7}]})"},
                                    {"tables/names.json", "", R"({"Params": [{"m_index": 5}]})"}});
    EXPECT_EQ(Load<Judge::DataJudgeSequence>(rig, "Judge")->Data.at(0).Sympathy, (std::vector{3, 4}));
    EXPECT_EQ(Load<Judge::Subject>(rig, "Subjects")->Data.at(1).Parent, "moon");
    EXPECT_TRUE(Load<FileSwitches>(rig, "Switches")->Data.at(0).InitialValue);
    EXPECT_EQ(Load<PsychometryItems>(rig, "Things")->Data.at(0).Flag, 7);
    EXPECT_TRUE(Load<TextNameData>(rig, "Names")->GetData(5));
}

TEST(Signpost, EndsUpShowingItsNewestStateAloneHoweverTheChangesCutEachOtherShort) {
    VisorRig rig("ShowroomMemory", {{"showroom/visor/ShowroomMemory.json", R"({ "$template": "Showroom/Button")",
                                     R"({"$template": "Visor/Signpost"}, {"$template": "Showroom/Button")"}});
    const auto sign = Find("Signpost")->Place();
    const auto plate = sign->Child("Plate")->Self()->Get<Host::SpriteVisual>();
    const auto name = sign->Child("AreaName")->Self()->Get<Host::TextVisual>();
    const auto pictogram = sign->Child("Pictogram")->Self()->Get<Host::SpriteVisual>();
    const auto stay = [&](float distance, double seconds) {
        sign->SetPosition({0, 30, distance});  // its height does not count
        rig.Wait(seconds);
    };

    // The distances lie just beside the borders between the three states: nothing is shown at Far,
    // the pictogram at InSight, and the plate with the name at Near. The loops try all 27 orders,
    // repeats included, and cut the second change short at three different moments.
    constexpr float Far = 20.1f, InSight = 19.9f, Near = 2.9f;
    for (const float first : {Far, InSight, Near}) {
        for (const float second : {Far, InSight, Near}) {
            for (const float last : {Far, InSight, Near}) {
                for (const double cutAfter : {0.05, 0.25, 0.4}) {
                    SCOPED_TRACE(fmt::format("{} m, {} m for {} s, {} m", first, second, cutAfter, last));
                    stay(first, 0.7);
                    stay(second, cutAfter);
                    stay(last, 0.7);
                    EXPECT_EQ(pictogram->IsActiveAndEnabled(), last == InSight);
                    // The alpha and the plate's width are checked on hidden parts as well. A cut
                    // change must not leave them halfway, even where that cannot be seen yet.
                    EXPECT_EQ(pictogram->OwnMaterial()->GetColor("_BaseColor").a, last == InSight ? 1 : 0);
                    EXPECT_EQ(plate->IsActiveAndEnabled(), last == Near);
                    EXPECT_EQ(plate->Size().x, last == Near ? 1.2f : 0.3f);
                    // A name that is switched off counts as -1, so one comparison covers both its
                    // being active and its alpha.
                    EXPECT_EQ(name->IsActiveAndEnabled() ? name->GetColor().a : -1, last == Near ? 1 : -1);
                }
            }
        }
    }
}

}  // namespace
}  // namespace Fennic::Solvane::Visor
