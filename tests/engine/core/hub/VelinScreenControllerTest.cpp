/*
 * Checks how the screen controller moves between scene layers through darkness and how it combines
 * fades into the colours, masks and clear colour that are shown. The fixture starts an engine,
 * advances it in quarter seconds and records the four layer streams as one compact string, which
 * Told() hands over and empties. Layers are reserved under an owner object and released with that
 * same object. The last test starts its own engine because it must register a background first.
 */
#include "engine/core/hub/VelinScreenController.h"

#include "engine/EngineRig.h"
#include "engine/core/contracts/IObjBackground.h"
#include "engine/core/contracts/IVelinObjectController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/hub/VelinEventHelper.h"
#include "engine/core/hub/VelinEvents.h"
#include "foundation/data/ColorDefine.h"
#include "host/picture/Camera.h"
#include "platform/CameraStateController.h"
#include "platform/VRPlatformManager.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

using ColorDefine::Black;
using ColorDefine::Red;
using ColorDefine::TransparentBlack;
using ColorDefine::White;
using enum SystemSceneLayerType;

// Member order matters: the engine must exist before the screen is looked up, and m_told must
// outlive the subscriptions that write to it. Members are destroyed in reverse, so the recordings
// end first and the engine goes last.
class ScreenTest : public testing::Test {
protected:
    ScreenTest() { m_engine.Start(); }

    /// Lets the darkness between two layers grow or shrink by 0.4375.
    void Step(int count = 1) { m_engine.world.Run(count, 0.25); }

    /// What was told of the layers since the last time.
    std::string Told() { return std::exchange(m_told, {}); }

    EngineRig m_engine;
    VelinScreenController& m_screen = *VelinManager::Screen();
    // Only the identity of this pointer counts: it is the owner under which a layer is reserved
    // and later released.
    const std::shared_ptr<int> m_menu = std::make_shared<int>();

private:
    Host::Subscription Record(const Host::Observable<SystemSceneLayerType>& stream, const std::string& text) {
        return stream.Subscribe([this, text](auto layer) { m_told += text + Host::EnumText(layer) + " "; });
    }

    std::string m_told;
    // The signs to read in the expectations: "<" a layer begins to leave, "-" it has left, "+" the
    // next begins to enter, ">" it has entered.
    Host::Subscription m_recording[4] = {
        Record(m_screen.SystemSceneLayerOutStartAsObservale(), "<"),
        Record(m_screen.SystemSceneLayerOutEndAsObservale(), "-"),
        Record(m_screen.SystemSceneLayerInStartAsObservale(), "+"),
        Record(m_screen.SystemSceneLayerInEndAsObservale(), ">"),
    };
};

TEST_F(ScreenTest, GoesToTheHighestLayerThroughDarkness) {
    Host::Subject<int> input;
    std::string passed;
    const auto inGame = VelinEventHelper::WhereViewInGame(input).Subscribe([&] { passed += "game "; });
    const auto onlyGame = VelinEventHelper::WhereViewInGameCompletely(input).Subscribe([&] { passed += "only game "; });
    const auto onlyMenu = VelinEventHelper::WhereViewInMenuCompletely(input).Subscribe([&] { passed += "only menu "; });
    // Publishes one input, then returns the names of the filters that let it through and empties
    // them for the next press.
    const auto press = [&] { return input.Publish(0), std::exchange(passed, {}); };
    EXPECT_EQ(press(), "game only game ");

    m_screen.ReserveSystemSceneLayer(InMenu, m_menu);
    Step();
    EXPECT_EQ(Told(), "<InGame ");
    // While the game layer is leaving it is still the view, but no longer completely.
    EXPECT_EQ(press(), "game ");
    EXPECT_EQ(m_screen.ReactiveFadeColorBlink().Value(), Black.WithAlpha(0.4375f));
    // The darkness goes 0.4375, 0.875, then stops at full on the third step, where the layers
    // change places. Three more steps clear it, so a whole passage takes six.
    Step(2);
    EXPECT_EQ(Told(), "-InGame +InMenu ");
    // The menu is entering but not completely in, and the game is gone, so no filter passes the
    // input.
    EXPECT_EQ(press(), "");
    Step(3);
    EXPECT_EQ(Told(), ">InMenu ");
    EXPECT_EQ(press(), "only menu ");
    EXPECT_EQ(m_screen.ReactiveFadeColorBlink().Value(), TransparentBlack);

    m_screen.ReserveSystemSceneLayer(InDezuzad, m_engine.Hub());
    // The target follows the highest reservation at once, without a step; releasing it falls back
    // to the menu, which is still reserved.
    EXPECT_EQ(m_screen.TargetSystemSceneLayer(), InDezuzad);
    m_screen.DisposeSystemSceneLayer(m_engine.Hub());
    EXPECT_EQ(m_screen.TargetSystemSceneLayer(), InMenu);
}

TEST_F(ScreenTest, TurnsBackOnItsWay) {
    m_screen.ReserveSystemSceneLayer(InMenu, m_menu);
    // Two steps reach only 0.875, short of full darkness, so the release turns the fade round and
    // the game layer enters again without ever having left.
    Step(2);
    m_screen.DisposeSystemSceneLayer(m_menu);
    Step(4);
    EXPECT_EQ(Told(), "<InGame >InGame ");

    m_screen.ReserveSystemSceneLayer(InMenu, m_menu);
    // Three steps reach darkness and the fourth begins to uncover the menu, so the next release
    // meets a menu that is only half in.
    Step(4);
    EXPECT_EQ(Told(), "<InGame -InGame +InMenu ");
    m_screen.DisposeSystemSceneLayer(m_menu);
    Step();
    EXPECT_EQ(Told(), "");
    Step(5);
    // There is no "<InMenu", because the menu had never entered completely.
    EXPECT_EQ(Told(), "-InMenu +InGame >InGame ");
}

TEST_F(ScreenTest, LeavesNobodyInTheDark) {
    // A subscriber that throws at the darkest moment must not stop the passage: the next layer
    // still enters and the screen clears in the usual six steps.
    const auto failing =
        m_screen.SystemSceneLayerOutEndAsObservale().Subscribe([] { throw Host::TimeoutException(""); });
    m_screen.ReserveSystemSceneLayer(InMenu, m_menu);
    Step(6);
    EXPECT_EQ(Told(), "<InGame -InGame +InMenu >InMenu ");
}

TEST_F(ScreenTest, HidesNoMenuBehindAFadeOfTheStory) {
    const auto eye = m_engine.Hub()->EyeCamera();
    m_screen.SetFadeColorSequenceNormal(White);
    m_screen.SetFadeColorSequenceBlink(Red);
    Step();
    EXPECT_EQ(m_screen.ReactiveFadeColorNormal().Value(), White);
    m_screen.ReserveSystemSceneLayer(InMenu, m_menu);
    Step(6);
    // In the menu the story's colours no longer count as a fade, although they are kept and return
    // with the game layer below.
    EXPECT_FALSE(m_screen.HasAnyFade());
    EXPECT_TRUE(m_screen.HasAnyDefaultElementFade());
    EXPECT_EQ(eye->Mask(), 16u);

    m_screen.DisposeSystemSceneLayer(m_menu);
    Step(6);
    EXPECT_EQ(m_screen.ReactiveFadeColorNormal().Value(), White);
    EXPECT_EQ(m_screen.ReactiveFadeColorBlink().Value(), Red);
    EXPECT_EQ(eye->Mask(), 1u);
}

TEST_F(ScreenTest, FadesTheStacks) {
    const auto crossed = m_screen.FadeScreenSystemNormalAsync(Black, 0.5f);
    EXPECT_TRUE(m_screen.IsFading());
    Step(2);
    EXPECT_TRUE(crossed.IsDone());
    // The colour asked for through the "Normal" system call ends up in the system blink colour,
    // while the system normal colour stays transparent. The "Blink" call below is likewise read
    // from the normal colour.
    EXPECT_EQ(m_screen.ReactiveFadeColorBlink().Value(), Black);
    EXPECT_EQ(m_screen.FadeColorSystemBlink(), Black);
    EXPECT_EQ(m_screen.FadeColorSystemNormal(), TransparentBlack);

    const Host::CancellationSource skipping;
    const auto fade = m_screen.FadeScreenSequenceNormalAsync(Black, White, 4, skipping.Token());
    const auto systemFade = m_screen.FadeScreenSystemBlinkAsync(Black, White, 4, skipping.Token());
    Step();
    // Only a quarter of the four seconds' first second has passed. Cancelling sends the sequence
    // fade straight to its final white, while the system fade ends near where it was, still dark;
    // neither is left pending.
    skipping.Cancel();
    Step();
    EXPECT_TRUE(fade.IsDone() && systemFade.IsDone());
    EXPECT_EQ(m_screen.FadeColorSequenceNormal(), White);
    EXPECT_LT(m_screen.FadeColorSystemNormal().r, 0.5f);
}

TEST_F(ScreenTest, StaysWhiteWhileAWhiteFadeHidesALoadingScene) {
    const auto camera = Platform::VRPlatformManager::CameraState();
    const auto eye = m_engine.Hub()->EyeCamera();
    const auto loading = std::make_shared<int>();
    // A fully white fade keeps the camera's clear colour white during the minimum layer mode; at
    // half alpha it does not hide the scene, and the clear colour is black.
    for (const auto& [fade, shown] : {std::pair(White, White), {White.WithAlpha(0.5f), Black}}) {
        m_screen.FadeAutoFadeBlinkAsync(fade, 0).Forget();
        Step();
        camera->ReserveLayerMode(Platform::VRDefine::LayerMode::Minimum, loading);
        EXPECT_EQ(eye->ClearColor(), shown);
        // Released in each pass so that the next one makes a fresh reservation.
        camera->DisposeLayerMode(loading);
    }
}

TEST_F(ScreenTest, ShowsThatTheStoryHasFailed) {
    m_screen.FadeScreenSequenceBlinkAsync(White, Black, 4).Forget();
    Step();
    const Host::Color before = m_screen.FadeColorSequenceBlink();
    VelinManager::Events()->RequsetGameExceptionThrown(std::make_exception_ptr(Host::CancelledException()));
    // A cancellation is no failure, so it leaves the colour alone. No step lies between the two
    // reads, so the running fade cannot have changed it either.
    EXPECT_EQ(m_screen.FadeColorSequenceBlink(), before);
    VelinManager::Events()->RequsetGameExceptionThrown(std::make_exception_ptr(Host::TimeoutException("Too late.")));
    Step(2);
    // A real failure replaces the four-second fade; after two steps, half a second, the red stands
    // at half alpha.
    EXPECT_EQ(m_screen.FadeColorSequenceBlink(), Red.WithAlpha(0.5f));
}

TEST_F(ScreenTest, IsBlackWhenThePlayerIsRecentred) {
    m_engine.Hub()->Recenter();
    // The fade clears from black: after 0.3 seconds less than half of it remains.
    m_engine.world.Run(1, 0.3);
    const float alpha = m_screen.ReactiveFadeColorNormal().Value().a;
    EXPECT_TRUE(alpha > 0 && alpha < 0.5f) << alpha;
    m_engine.Hub()->Recenter();
    m_engine.world.Run(1, 0.01);
    // Recentring again starts over from black instead of continuing the fade that was nearly gone.
    EXPECT_GT(m_screen.ReactiveFadeColorNormal().Value().a, 0.9f);
}

struct Backgrounds : IVelinObjectController, IObjBackground {
    Host::Ref<IEntityPlayer> PlayerAsContract() const override { return {}; }
    Host::Observable<Host::Ref<IObjBackground>> BackgroundChangesAsContract() const override { return changes; }
    bool IsForceSetClearColor() const override { return isForced; }
    Host::Color ClearColor() const override { return White; }

    Host::Subject<Host::Ref<IObjBackground>> changes;
    bool isForced = false;
};

TEST(Screen, TakesTheColourOfABackgroundThatInsists) {
    EngineRig engine;
    const auto backgrounds = std::make_shared<Backgrounds>();
    // Registered before the start, which the fixture could not do since it starts the engine in
    // its constructor.
    Neighbours::Enter<IVelinObjectController>(backgrounds);
    engine.Start();
    const auto eye = engine.Hub()->EyeCamera();
    backgrounds->changes.Publish(backgrounds);
    EXPECT_EQ(VelinManager::Screen()->ClearColor(), Black);
    EXPECT_NE(eye->ClearColor(), White);
    backgrounds->isForced = true;
    // The same object is published again after its flag has changed, and now its white reaches
    // both the screen and the camera.
    backgrounds->changes.Publish(backgrounds);
    EXPECT_EQ(VelinManager::Screen()->ClearColor(), White);
    EXPECT_EQ(eye->ClearColor(), White);
}

}  // namespace
}  // namespace Fennic::Velin
