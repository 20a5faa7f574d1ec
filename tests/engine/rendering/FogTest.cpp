/*
 * Checks that fog and ambient light settings reach the host's current atmosphere and the global
 * shader values. The tests apply a setting, a blend or a fader and then read the result back
 * through the shared references air and globals, or by capturing it from the scene. Since this is
 * one shared state, the order of calls within a test counts: a later step starts from what an
 * earlier one left there, and the faders are judged by what they put back.
 */
#include "TestWorld.h"
#include "engine/rendering/FogFader.h"
#include "engine/rendering/SceneRenderSettings.h"
#include "host/picture/materials/ShaderValues.h"

#include <gtest/gtest.h>

namespace Fennic::Solvane::Graphics {
namespace {

using Host::FogMode;

constexpr Host::Color Blue{0, 0, 1};
constexpr Host::Color Grey{0.5f, 0.5f, 0.5f};
constexpr DepthFogSetting BlueHaze{true, Blue, FogMode::Linear, 0, 10, 30};

Host::Atmosphere& air = Host::Atmosphere::Current();
Host::ShaderValues& globals = Host::ShaderGlobals();

TEST(HightFogSetting, WritesItsKeywordsAndGlobals) {
    const TestWorld world;
    const auto anchor = Host::SceneObject::Create("Anchor")->Place();
    anchor->SetPosition({1, 2, 3});
    // The cases run in order on the same globals. Bottom 1 and top 5 give 1 and 1 / (5 - 1) =
    // 0.25; camera distances 2 and 4 give 2 and 1 / (4 - 2) = 0.5. Without distances the divisor
    // is 0.00001 instead of zero. Attenuation from a point that has no anchor sets no keyword and
    // a zero vector. The last case is disabled: it drops the main keyword alone, leaves the two
    // that the fourth case set, and writes its reverse flag as 0.
    const struct {
        HightFogSetting fog;
        std::string keywords;  // that are on, without their common beginning
        std::map<std::string, glm::vec4> values;
    } cases[] = {
        {{.m_IsEnabled = true, .m_Bottom = 1, .m_Top = 5, .m_IsReversed = true},
         "; ",
         {{"Params", {1, 0.25f, 0, 0}}, {"Color", glm::vec4(Blue)}, {"Reverse", {1, 0, 0, 0}}}},
        {{.m_IsEnabled = true,
          .m_IsOverrideFogColor = true,
          .IsAttenuationFromPoint = true,
          .m_MaxDistanceFromPoint = 1},
         "; ",
         {{"Color", glm::vec4(ToLinear(Grey))}, {"AttenPointParam", glm::vec4(0)}}},
        {{.m_IsEnabled = true, .IsAttenuationFromPoint = true, .m_AttenuationAnchor = anchor},
         "; _ATTENUATION_FROM_POINT; ",
         {{"AttenPointParam", {0, 1 / 0.00001f, 0, 0}}, {"AttenPointPosition", {1, 2, 3, 0}}}},
        {{.m_IsEnabled = true,
          .m_IsEnabledAnimation = true,
          .m_AnimationSpeed = 2,
          .IsAttenuationFromCamera = true,
          .m_MinDistanceFromCamera = 2,
          .m_MaxDistanceFromCamera = 4},
         "; _ANIMATION; _ATTENUATION_FROM_CAMERA; ",
         {{"AnimationParams", {1, 2, -0.15f, 0.15f}}, {"AttenCameraParam", {2, 0.5f, 0, 0}}}},
        {{.m_IsReversed = true}, "_ANIMATION; _ATTENUATION_FROM_CAMERA; ", {{"Reverse", glm::vec4(0)}}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        each.fog.Apply(Blue);
        std::string keywords;
        for (const std::string name : {"", "_ANIMATION", "_ATTENUATION_FROM_CAMERA", "_ATTENUATION_FROM_POINT"}) {
            // The main keyword has an empty suffix, so a "; " at the start of the expected text
            // stands for it.
            keywords += globals.IsKeywordOn("_ENABLE_HIGHT_FOG" + name) ? name + "; " : "";
        }
        EXPECT_EQ(keywords, each.keywords);
        for (const auto& [name, value] : each.values) {
            EXPECT_EQ(globals.GetVector("_HightFog" + name), value) << name;
        }
    }
}

TEST(EnvironmentLightSetting, TurnsFlatGreyWhenItsLightMapsAreMissing) {
    const auto map = std::make_shared<Host::Texture>(1, 1);
    // Missing maps turn the light flat and grey unless hasNone declares that there are none to
    // expect.
    const struct {
        bool hasNone;
        std::vector<Host::Ref<Host::Texture>> maps;
        Host::AmbientMode mode;
        Host::Color sky;
    } cases[] = {{false, {map}, Host::AmbientMode::Trilight, Blue},
                 {false, {}, Host::AmbientMode::Flat, Grey},
                 {true, {}, Host::AmbientMode::Trilight, Blue}};
    for (const auto& [hasNone, maps, mode, sky] : cases) {
        EnvironmentLightSetting{Host::AmbientMode::Trilight, Blue, {}, {}, hasNone, maps}.Apply();
        EnvironmentLightSetting shown;
        shown.CaptureFromScene();
        EXPECT_EQ(shown.m_Mode, mode);
        EXPECT_EQ(shown.m_SkyColor, sky);
        // The map of the first case is still there in the two later ones, as an empty list does
        // not clear it.
        EXPECT_EQ(shown.LightmapColors().size(), 1);
    }
}

TEST(SceneRenderSettings, BlendsFromWhatIsShown) {
    SceneRenderSettings settings;
    settings.m_Operation = SceneRenderSettings::Operations::Multiply;
    settings.m_DepthFog = BlueHaze;
    settings.InitializeFog();
    settings.Apply();
    EXPECT_EQ(air.fogEnd, 30);
    EXPECT_EQ(globals.GetVector("_FogMixParam"), glm::vec4(0, 1, 0, 0));
    EXPECT_FALSE(globals.IsKeywordOn("_ENABLE_HIGHT_FOG"));

    const DepthFogSetting off{.m_Mode = FogMode::Exponential, .m_End = 10};
    const HightFogSetting mist{.m_IsEnabled = true, .m_Bottom = 4};
    // A quarter of the way the mode is still the old one; it switches by the half, since modes
    // cannot be mixed.
    settings.BlendFog(off, mist, 0.25f);
    EXPECT_EQ(air.fogMode, FogMode::Linear);
    settings.BlendFog(off, mist, 0.5f);
    EXPECT_TRUE(air.isFogOn);
    EXPECT_EQ(air.fogMode, FogMode::Exponential);
    // Half of the way from 30 to 10. The earlier blend to a quarter does not count, because each
    // blend starts from the same stored fog: starting from its 25 would give 17.5.
    EXPECT_EQ(air.fogEnd, 20);
    EXPECT_EQ(globals.GetVector("_HightFogParams").x, 2);
    EXPECT_EQ(globals.GetColor("_HightFogColor"), Blue) << "It keeps the authored depth fog's colour.";

    // Makes the fog now shown, with its end at 20, the new start, so that half of the way to 10 is
    // 15.
    settings.BlendStartFog();
    // Replaces the start of the height fog, so the bottom is half of the way from -4 to 4, which
    // is 0.
    settings.UpdateHeightFog({.m_Bottom = -4});
    settings.BlendFog(off, mist, 0.5f);
    EXPECT_EQ(air.fogEnd, 15);
    EXPECT_EQ(globals.GetVector("_HightFogParams").x, 0);
}

TEST(FogFader, RestoresWhatItFound) {
    {
        const FogFader fader(Blue);
        fader.Apply(0.5f);
        EXPECT_TRUE(air.isFogOn);
        EXPECT_EQ(air.fogMode, FogMode::ExponentialSquared);
        EXPECT_EQ(air.fogDensity, 1.25f);
        EXPECT_EQ(air.fogColor, Host::Color(0, 0, 0.5f));
    }
    EXPECT_FALSE(air.isFogOn);

    BlueHaze.Apply();
    globals.SetFloat("_GlobalFogPower", 0.5f);
    {
        WorldFader fader(Grey);
        fader.Apply(0.5f);
        EXPECT_EQ(air.fogEnd, 15);
        // Half of the way from the 0.5 set above to 1.
        EXPECT_EQ(globals.GetFloat("_GlobalFogPower"), 0.75f);
        EXPECT_NEAR(globals.GetColor("_GlobalSkyColor").r, 0.5f, 0.001f);
        fader.Dispose();
        EXPECT_EQ(air.fogEnd, 30);
        // Disposing sets this power to 0 and not to the 0.5 it had before, unlike the fog's end,
        // which returns to 30.
        EXPECT_EQ(globals.GetFloat("_GlobalFogPower"), 0);
        // A mark that a second restoring, from the destructor, would overwrite with 30.
        air.fogEnd = 7;
    }
    EXPECT_EQ(air.fogEnd, 7) << "A fader that was disposed restores nothing when it goes.";
}

}  // namespace
}  // namespace Fennic::Solvane::Graphics
