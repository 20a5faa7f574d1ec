/*
 * Plays a showroom scene with its light switches clicked, then checks that the screen effects
 * exist and that running on allocates nothing.
 */
#include "CountAllocations.h"
#include "TestGame.h"
#include "engine/core/hub/VelinManager.h"
#include "host/picture/ScreenEffects.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

TEST(ShippedLook, HasItsScreenEffectsAndAllocatesNothingWhileAllLightsAreOn) {
    const TestContent saves{};
    TestGame game(saves.Folder(), {.scene = "ShowroomLight"});
    game.Play(R"(
        click: CausticsSwitch
        click: ProjectedSwitch
        click: HologramSwitch
        click: ScaleSwitch
        view is: projected on
        wait: 1
    )");
    EXPECT_TRUE(VelinManager::VignetteContainer());
    const auto& overlay = VelinManager::Instance()->VelinOverlayEffect();
    // The overlay has to be overridden even at 0, so both the flag and the value are checked.
    EXPECT_TRUE(overlay && overlay->intensity.isOverridden && overlay->intensity.value == 0);
    // The script has already waited for a second, so the work that the clicks start is not counted
    // here.
    EXPECT_EQ(AllocationsOf([&] { game.Wait(0.5); }), 0);
}

}  // namespace
}  // namespace Fennic::Velin
