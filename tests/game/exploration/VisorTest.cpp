// The notices and the signposts.
#include "game/exploration/VisorRig.h"

#include "engine/core/sequences/SequenceController.h"
#include "game/exploration/visor/NotificationDisplayer.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane::Visor {
namespace {

using Velin::NotificationType;

/// A second each: before it opens, fading in, locked, skippable, fading out, after it has closed.
struct NoticeRig : VisorRig {
    NoticeRig()
        : VisorRig("ShowroomMemory", {{"visor/notices.json", R"("_positionOffset")",
                                       R"("_fadeInDuration": 1, "_fadeOutDuration": 1, "_positionOffset")"},
                                      {"visor/notice_defaults.json", R"("Archive")", R"("Coin")"}}) {
    }  // leaves one type without colours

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
    static float Opacity() { return IsShown("Notice") ? LineColor().a : 0; }

    void Press(double seconds) {
        SetButton(HandType::Primary, ButtonType::Trigger, true);
        Wait(seconds);
        SetButton(HandType::Primary, ButtonType::Trigger, false);
        Wait(0.05);
    }

    double SecondsUntilDone(const Host::Task<>& notice) {
        int frames = 0;
        for (; !notice.IsDone(); ++frames) {
            RunFrame();
        }
        return frames * ExactFrame;
    }
};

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

TEST(Notice, NeitherALongPressNorOneInAutoForwardSkips) {
    NoticeRig rig;
    auto notice = rig.Show();
    rig.Wait(1.2);
    rig.Press(2.2);
    EXPECT_EQ(rig.Opacity(), 1);
    rig.Finish(notice);

    notice = rig.Show();
    VelinManager::Sequence()->SetPlayerForwardMode(Velin::PlayerForwardType::Auto);
    rig.Wait(3.3);
    rig.Press(0.05);
    EXPECT_EQ(rig.Opacity(), 1);
}

TEST(Notice, ACancellationInAnyPhaseLeavesNothingInView) {
    NoticeRig rig;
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

TEST(Notice, OneThatIsCancelledLeavesItsSuccessorInView) {
    NoticeRig rig;
    const Host::CancellationSource cancelling;
    rig.Show(cancelling.Token()).Forget();
    rig.Wait(2.1);
    The<NotificationDisplayer>()->DisplayAsync(NotificationType::ItemGet, {"Visor", "BORDER"}, {}, {}, {}).Forget();
    rig.Wait(0.6);
    cancelling.Cancel();
    rig.Wait(1);
    EXPECT_EQ(rig.Opacity(), 1);
}

TEST(Notice, ATypeWithoutColoursKeepsThoseThatAreThere) {
    NoticeRig rig;
    for (const auto type : {NotificationType::ItemGet, NotificationType::Archive}) {
        rig.Finish(The<NotificationDisplayer>()->DisplayAsync(type, {"Visor", "BORDER"}, {}, {}, {}));
        EXPECT_EQ(rig.LineColor().WithAlpha(1), Host::Color::FromText("#FFC860"));
    }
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
                    EXPECT_EQ(pictogram->OwnMaterial()->GetColor("_BaseColor").a, last == InSight ? 1 : 0);
                    EXPECT_EQ(plate->IsActiveAndEnabled(), last == Near);
                    EXPECT_EQ(plate->Size().x, last == Near ? 1.2f : 0.3f);
                    EXPECT_EQ(name->IsActiveAndEnabled() ? name->GetColor().a : -1, last == Near ? 1 : -1);
                }
            }
        }
    }
}

}  // namespace
}  // namespace Fennic::Solvane::Visor
