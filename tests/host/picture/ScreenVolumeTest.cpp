/*
 * Overrides effect settings on screen volumes, lets the world run a frame and reads which vectors
 * and keywords arrived in the final material of Picture. The fixture holds the world and gives it
 * a camera; Final() runs the frame first, so a changed setting shows only after the next call. The
 * expected numbers are those the shader gets, not those a volume holds: a vignette strength of 1
 * arrives as 3.
 */
#include "TestWorld.h"

#include "PictureFixtures.h"
#include "host/picture/Picture.h"
#include "host/picture/ScreenVolume.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

Ref<ScreenVolume> AddVolume(float weight = 1, float priority = 0) {
    const auto volume = SceneObject::Create("Volume")->Add<ScreenVolume>();
    volume->SetWeight(weight);
    volume->SetPriority(priority);
    return volume;
}

class ScreenEffects : public testing::Test {
protected:
    ScreenEffects() { AddCamera(); }

    // Runs one frame before it hands out the material, because the volumes are mixed during the
    // frame and not when they are changed.
    Ref<Material> Final() {
        m_world.Run();
        return Picture::FinalMaterial();
    }

    TestWorld m_world;
};

// Mixing goes from low priority to high, not in the order of creation: 0.4 at full weight, then
// half of the way to 0.8, makes 0.6, which arrives times 3 as 1.8.
TEST_F(ScreenEffects, MixByPriorityAndWeight) {
    AddVolume(0.5f, 1)->Add<Vignette>()->intensity.Override(0.8f);
    AddVolume(1, 0)->Add<Vignette>()->intensity.Override(0.4f);
    const auto strong = AddVolume(1, 5)->Add<Vignette>();
    strong->intensity = 1;  // without an override it says nothing
    const auto final = Final();
    const glm::vec4 params = final->GetVector("_Vignette_Params2");
    EXPECT_LT(glm::distance(params, glm::vec4(0.5f, 0.5f, 1.8f, 1)), 1e-5f);
    EXPECT_TRUE(final->IsKeywordOn("_VIGNETTE"));

    // Writing the fields goes around Override, so the limit has to hold at the time of mixing: 7
    // counts as 1 and arrives as 3.
    strong->intensity.value = 7;  // as content or a clip may write it
    strong->intensity.isOverridden = true;
    EXPECT_EQ(Final()->GetVector("_Vignette_Params2").z, 3);
}

TEST_F(ScreenEffects, SetOnlyWhatIsActive) {
    const auto volume = AddVolume();
    auto final = Final();
    for (const char* const keyword :
         {"_VIGNETTE", "_VIGNETTE_COLOR_REPLACE", "_VIGNETTE_COLOR_MODE_HSV_SHIFT", "_SCREEN_LENS_FLARE", "_COLOR_FADE",
          "_COLOR_FADE_BLINK", "_COLOR_AUTO_FADE_BLINK"}) {
        EXPECT_FALSE(final->IsKeywordOn(keyword)) << keyword;
    }
    // The vignette writes its values at any strength, and a mode that replaces counts at any strength, too.
    EXPECT_EQ(final->GetVector("_Vignette_Params1"), glm::vec4(0, 0, 0, 1));
    volume->Add<Vignette>()->rounded.Override(true);
    volume->Add<Vignette>()->mode.Override(Vignette::ColorModes::Replace);
    EXPECT_TRUE(Final()->IsKeywordOn("_VIGNETTE_COLOR_REPLACE"));
    // This material was fetched before the overrides and shows them all the same, so frames write
    // into one lasting material. Rounding puts the aspect of the screen, about 1.78, where 1
    // stood.
    EXPECT_NEAR(final->GetVector("_Vignette_Params1").w, 1280.0f / 720, 1e-5f);

    // An alpha of 0.01 is enough to switch a fade on; with 0 the keyword stays off and the colour
    // is not even set.
    volume->Add<ColorFade>()->color.Override({1, 1, 1, 0.01f});
    volume->Add<ColorFadeBlink>()->color.Override({1, 1, 1, 0});
    volume->Add<VignetteHSV>()->intensity.Override(5);
    volume->Add<VignetteHSV>()->shiftHue.Override(0.25f);
    final = Final();
    EXPECT_TRUE(final->IsKeywordOn("_COLOR_FADE"));
    EXPECT_FALSE(final->IsKeywordOn("_COLOR_FADE_BLINK"));
    EXPECT_FALSE(final->Find("_ColorFadeBlinkColor"));
    EXPECT_EQ(final->GetVector("_VignetteHSV_Params2").z, 3);  // as much as there is
    EXPECT_EQ(final->GetVector("_VignetteHSV_Params3"), glm::vec4(0.25f, 0, 0, 0));

    // Because the material outlives the frame, a keyword from an earlier frame has to be taken
    // back.
    volume->SetEnabled(false);
    EXPECT_FALSE(Final()->IsKeywordOn("_COLOR_FADE"));
}

TEST_F(ScreenEffects, LensFlareGoesOutBehindTheCamera) {
    auto& flare = ScreenLensFlare::Current();
    const auto sun = SceneObject::Create("Sun");
    flare.transform = sun->Place();
    flare.color = {1, 0.5f, 0, 1};
    flare.radius = 2;
    sun->Place()->SetPosition({0, 0, 10});
    EXPECT_EQ(Final()->GetVector("_ScreenLensFlareParam"), glm::vec4(0.5f, 0.5f, 2, 0));
    EXPECT_EQ(Final()->GetColor("_ScreenLensFlareColor"), flare.color);
    // Behind the camera the flare's colour becomes zero while its keyword stays on.
    sun->Place()->SetPosition({0, 0, -10});
    EXPECT_EQ(Final()->GetColor("_ScreenLensFlareColor"), Color(0, 0, 0, 0));
    EXPECT_TRUE(Final()->IsKeywordOn("_SCREEN_LENS_FLARE"));
}

TEST_F(ScreenEffects, DoNotTouchCamerasWithoutThem) {
    AddVolume()->Add<ColorFade>()->color.Override({1, 1, 1, 1});
    const auto options = Camera::Main()->Self()->Add<CameraOptions>();
    options->SetHasScreenEffects(false);
    EXPECT_FALSE(Final()->IsKeywordOn("_COLOR_FADE"));
    options->SetHasScreenEffects(true);
    EXPECT_TRUE(Final()->IsKeywordOn("_COLOR_FADE"));
}

}  // namespace
}  // namespace Host
