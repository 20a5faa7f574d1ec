// The panels of the player's view, and that of achievements.
#include "debug/DebugGame.h"
#include "debug/menu/view/VDCameraSettingView.h"
#include "debug/menu/view/VDPlayerView.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "game/interaction/ControlRig.h"
#include "game/menus/achievements/AchievementEvent.h"
#include "game/menus/achievements/AchievementManager.h"
#include "host/headset/Headset.h"
#include "host/panel/PanelImage.h"
#include "host/panel/Toggle.h"
#include "host/picture/PictureSettings.h"
#include "platform/CameraStateController.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane {
namespace {

using Velin::VelinManager;

TEST(PlayerPanel, StepsHeightAndScaleOnTheirGrids) {
    DebugGame game;
    game.Copy("Debug/Tabs/Rendering");
    const auto player = VelinManager::Objects()->Player();
    // A step first rounds to the nearest grid point and then moves by one. 0.12 m lies nearest to
    // 0.10, so up gives 0.15 and down 0.05. Below 1 the grid runs over the reciprocal: 1 / 1.1
    // goes up to 1 : 1.09. A scale of 0 is stepped as if it were 1.
    const struct {
        float from;
        std::string row, button, label;
    } cases[] = {
        {0.12f, "Height", "Up", "Height: 0.15 m"},    {0.12f, "Height", "Down", "Height: 0.05 m"},
        {1, "Scale", "Up", "Scale: x1.01"},           {1, "Scale", "Down", "Scale: 1 : 1.01"},
        {1 / 1.1f, "Scale", "Up", "Scale: 1 : 1.09"}, {1.012f, "Scale", "Down", "Scale: Original Scale"},
        {0, "Scale", "Up", "Scale: x1.01"},
    };
    for (const auto& [from, row, button, label] : cases) {
        // Sets just the quantity under test; the other keeps what the cases before it left.
        row == "Height" ? player->SetEyePositionOffset({0, from, 0}) : player->SetEyeScale(from);
        game.Click(row + "/" + button);
        EXPECT_EQ(game.TextOf(row + "/Label"), label);
    }
    // The label has its own answer to a scale of 0, which the steps above never show because they
    // leave 0 at once.
    EXPECT_EQ(Velin::VelinDebug::VDPlayerView::GetScaleString(0), "Invalid Scale");
}

TEST(CameraPanel, KeepsThePlanesApartAndBeforeTheEye) {
    DebugGame game;
    game.Copy("Debug/Tabs/Rendering");  // steps of 0.05 m and of 10 m
    const auto camera = Platform::VRPlatformManager::CameraState();
    // Planes move by the plain step without a grid, 5 to 15, and are then held in bounds. Near
    // 0.04 - 0.05 would fall behind the eye and stops at 0.01; near 0.35 would pass the far plane
    // at 0.31 and stops short of it; far 5 - 10 stops just beyond near, at 0.31. With far at 0.02
    // the lower bound of 0.01 wins.
    const struct {
        float near, far;
        std::string row, button, label;
    } cases[] = {
        {0.3f, 100, "Near", "Up", "Near plane : 0.35"},   {0.04f, 100, "Near", "Down", "Near plane : 0.01"},
        {0.3f, 0.31f, "Near", "Up", "Near plane : 0.29"}, {0.01f, 0.02f, "Near", "Up", "Near plane : 0.01"},
        {0.3f, 5, "Far", "Down", "Far plane : 0.31"},     {0.3f, 5, "Far", "Up", "Far plane : 15"},
    };
    for (const auto& [near, far, row, button, label] : cases) {
        // Both planes are set for each case, since each one limits the other.
        camera->SetNearClip(near);
        camera->SetFarClip(far);
        game.Click(row + "/" + button);
        EXPECT_EQ(game.TextOf(row + "/Label"), label);
    }
    // Reads the camera itself after the last case, so that more than the label is known to have
    // changed. It depends on that case standing last.
    EXPECT_FLOAT_EQ(camera->FarClip(), 15);
}

TEST(ViewPanels, AStepOfZeroChangesNothing) {
    // The steps of height and scale are set to zero on the component, while that of the planes is
    // replaced in the text of the panel's file, where the old text has to match exactly.
    Interaction::ControlRig rig(
        R"({"$template": "Debug/Tabs/Rendering", "$components": [
            {"$type": "VDPlayerView", "$part": true, "m_adjustUnitHeight": 0, "m_adjustUnitScale": 0}]})",
        Interaction::Device::Mouse, {{"debug/tabs/rendering.json", R"("ChangeAmount": 0.05)", R"("ChangeAmount": 0)"}});
    const auto player = VelinManager::Objects()->Player();
    const auto camera = Platform::VRPlatformManager::CameraState();
    // Each value would give away a step that still rounds or clamps: 0.12 is off the height grid
    // of 0.05, and a near plane of 0.005 lies below the bound of 0.01.
    player->SetEyePositionOffset({0, 0.12f, 0});
    player->SetEyeScale(1.5f);
    camera->SetNearClip(0.005f);

    rig.The<Velin::VelinDebug::VDPlayerView>()->OnHeightUp();
    rig.The<Velin::VelinDebug::VDPlayerView>()->OnScaleDown();
    rig.The<Velin::VelinDebug::VDCameraSettingView>()->IncreaseNearPlane();
    // The tuples compare exactly, so even a rounding error in a value written back would fail.
    EXPECT_EQ(std::tuple(player->EyeOffset().y, player->PlayerScale(), camera->NearClip()),
              std::tuple(0.12f, 1.5f, 0.005f));
}

TEST(RenderingPanel, AppliesAChoiceAndMarksWhatIsInUseWithoutWritingIt) {
    DebugGame game;
    auto& settings = Host::PictureSettings::Current();
    const auto panel = game.Copy("Debug/Tabs/Rendering");
    EXPECT_EQ(game.NamesBelow("Foveation"), (Names{"Off", "Low", "Medium", "High", "HighTop"}));

    game.Click("Samples/2x");
    game.Click("RenderScale/0.75");
    game.Click("Foveation/Low");
    EXPECT_EQ(settings.Samples(), 2);
    EXPECT_EQ(settings.RenderScale(), 0.75f);
    // The levels count from Off as 0, so Low is 1. Choosing a level also turns the dynamic mode
    // on.
    EXPECT_EQ(Host::Headset::Picture().foveationLevel, 1);
    EXPECT_TRUE(Host::Headset::Picture().isFoveationDynamic);

    panel->SetActive(false);
    // Changed while the panel is hidden, so the panel has to read the level again when it is
    // shown.
    Host::Headset::Picture() = {.isFoveationDynamic = false, .foveationLevel = 3};
    panel->SetActive(true);
    EXPECT_TRUE(game.Get<Host::Toggle>("Foveation/High")->IsOn());
    // A choice by click would have turned this on, as Low did above. That it stays off shows that
    // marking High did not run the code for a choice.
    EXPECT_FALSE(Host::Headset::Picture().isFoveationDynamic);
}

using namespace Achievement;

/// Answers the panel's question when the test says so, and unlocks only while it works.
struct SlowService final : IAchievementUnlocker {
    Host::Task<bool> UnlockAsync(Element element) override {
        // Noted before the outcome is known, so failed attempts count as well.
        asked.push_back(element->Id());
        co_return works;
    }
    Host::Task<bool> SetProgressAsync(Element, int) override { co_return false; }
    // The task stays open until the test sets a result on answer, which leaves time for an unlock
    // in between.
    Host::Task<UnlockedFlags> TryCheckAllUnlockedAsync(Elements) override { return answer.Async(); }

    bool works = true;
    std::vector<int> asked;
    Host::TaskSource<UnlockedFlags> answer;
};

TEST(AchievementPanel, FollowsUnlocksFromEitherSideAndStaysLockedWhenOneFails) {
    DebugGame game;
    const auto service = std::make_shared<SlowService>();
    // The game's own manager goes before its successor is made. The panel is copied after both
    // steps and so works with the one that asks SlowService.
    AchievementManager::Instance()->Dispose();
    const auto manager = std::make_shared<AchievementManager>(service);
    const auto elements = Host::Assets::BuiltIn<DataAchievementElementList>("Achievements/List")->Elements();
    const auto entry = [&](std::size_t row) { return fmt::format("Entries/List/{}", elements.at(row)->Id()); };
    // Also expects that exactly one of the two pictures is enabled, so a row that shows both or
    // neither fails here.
    const auto isUnlocked = [&](std::size_t row) {
        const bool isGold = game.Get<Host::PanelImage>(entry(row) + "/Unlocked")->IsEnabled();
        EXPECT_NE(game.Get<Host::PanelImage>(entry(row) + "/Locked")->IsEnabled(), isGold);
        return isGold;
    };
    game.Copy("Debug/Tabs/Achievements");

    manager->UnlockAsync(elements[1]).Forget();  // while the answer is on its way
    // All false but the first: the late answer still calls element 1 locked, and must not undo the
    // unlock made meanwhile.
    std::vector<bool> flags(elements.size());
    flags[0] = true;
    service->answer.SetResult(flags);
    game.Wait(0.2);
    EXPECT_TRUE(isUnlocked(0) && isUnlocked(1));

    // The service refuses now, so the row has to stay locked although the button was clicked.
    service->works = false;
    game.Click(entry(2));
    game.Click("Achievements/Unlock");
    EXPECT_FALSE(isUnlocked(2));
    service->works = true;
    // The entry is not clicked again: the choice outlasts a failed attempt.
    game.Click("Achievements/Unlock");
    EXPECT_TRUE(isUnlocked(2));

    EXPECT_FALSE(isUnlocked(3));
    // Unlocked through the manager without the panel, which must follow on its own.
    manager->UnlockAsync(elements[3]).Forget();
    EXPECT_TRUE(isUnlocked(3));
    // One refused attempt and one that worked; a failure is not repeated unasked.
    EXPECT_EQ(std::ranges::count(service->asked, elements[2]->Id()), 2);
}

}  // namespace
}  // namespace Fennic::Solvane
