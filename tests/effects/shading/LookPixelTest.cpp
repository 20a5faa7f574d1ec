// What the shading components do to the pixels of the stock look.
#include "TestWorld.h"
#include "effects/EffectTypes.h"
#include "effects/shading/Caustics.h"
#include "engine/rendering/FogFader.h"
#include "engine/rendering/SceneRenderSettings.h"
#include "engine/rendering/ShaderGlobalProperty.h"
#include "host/content/Scenes.h"
#include "host/picture/Picture.h"
#include "host/picture/PictureFixtures.h"
#include "host/picture/PictureSettings.h"
#include "host/picture/ScreenEffects.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

/// A white floor in the dark, seen from 10 metres above. The texture "Right" is lit on its right only, "Far" at its
/// top.
class Floor {
public:
    /// `objects` stand in the scene.
    explicit Floor(const std::string& objects = "") {
        // With a black sky the floor stays dark, so that what a test sees comes from the component
        // it has placed.
        Host::Atmosphere::Current().skyColor = {0, 0, 0};
        m_camera->Place()->SetPose({{0, 10, 0}, Host::EulerRotation({90, 0, 0})});
        // The box has edges of 20 metres and its centre at -10, so its top lies at height 0, where
        // the tests put most of their points.
        Host::AddBox({0, -10, 0}, material, 20);
        m_content.Write("scenes/Room.json", R"({"$objects": [)" + objects + "]}");
        Host::Scenes::LoadAsync("Room").Forget();
        m_world.Run();
    }

    /// Draws a frame, and returns a letter for each point: the colour that is seen there, '.' for black, '#' for white.
    std::string Seen(std::initializer_list<glm::vec3> points) {
        m_world.Run();
        const Host::Image image = Host::Picture::Capture();
        std::string letters;
        for (const glm::vec3& point : points) {
            // The viewport runs from 0 to 1, so a point in the middle of the view, at 0.5, falls
            // on pixel 32 of 64. A point outside the view has no pixel to read.
            const glm::ivec2 pixel(m_camera->ToViewport(point) * float{Edge});
            const Host::Color color = Host::FromBytes(image.At(pixel.x, pixel.y));
            // Red counts 1, green 2 and blue 4, so yellow is 1 + 2 = 3 and picks 'Y'. A channel
            // counts when it is above one half, which makes a letter a coarse reading: a dim
            // colour is still '.'.
            letters += ".RGYBMC#"[(color.r > 0.5f) + (color.g > 0.5f) * 2 + (color.b > 0.5f) * 4];
        }
        return letters;
    }

    /// Turns the eye to a white sky.
    void LookUp() {
        m_camera->Place()->SetRotation(Host::EulerRotation({-90, 0, 0}));
        m_camera->SetClearColor({1, 1, 1});
    }

    // Public so that a test can set keywords on the floor or give the same look to other visuals.
    const std::shared_ptr<Host::Material> material = std::make_shared<Host::Material>();

private:
    static constexpr int Edge = 64;

    // Declared before the world, which is given its folder. The camera comes last, because it is
    // added to a world that has to exist.
    const TestContent m_content{
        {"project.json", R"({"scenes": ["Room"]})"},
        {"catalogue.json", R"([{"address": "PictureSettings", "file": "settings.json", "type": "PictureSettings"},
                               {"address": "Feature", "file": "feature.json", "type": "ProjectionMappingFeature"},
                               {"address": "Material", "file": "material.json", "type": "Material"},
                               {"address": "Shader", "file": "shader.json", "type": "Shader"},
                               {"address": "Right", "file": "right.json", "type": "Texture"},
                               {"address": "Far", "file": "far.json", "type": "Texture"},
                               {"address": "Graphics/Caustics/Caustics_00", "file": "caustics.json",
                                "type": "CausticsSerializedData"}])"},
        {"settings.json", R"({"m_samples": 1, "m_renderers": [{"m_features": ["Feature"]}]})"},
        {"feature.json", R"({"m_Material": "Material"})"},
        {"material.json", R"({"m_shader": "Shader"})"},
        {"shader.json", R"({"programs": ["Caustics", "Galaxy"]})"},
        {"right.json", R"({"recipe": "gradient", "across": true, "color": "#000000", "to": "#FFFFFF"})"},
        {"far.json", R"({"recipe": "gradient", "color": "#000000", "to": "#FFFFFF"})"},
        {"caustics.json", R"({"Data": {"Color": "#00FF00", "Texture": "Right"}})"}};
    TestWorld m_world{{.application = {.contentFolder = m_content.Folder()},
                       .picture = {Host::PictureDevice::Memory, {Edge, Edge}},
                       .types = {RegisterEffectTypes}}};
    Host::Ref<Host::Camera> m_camera = Host::AddCamera();
};

struct LightCase {
    std::string name;
    // A piece of JSON that is put into the object after its position, so it can also bring a
    // rotation or a scale.
    std::string component;
    std::string seen;  // at the far right, near right and far left of the lit square, and right of it
};

// GoogleTest finds this by its name and argument type. PrintToStringParamName builds the test
// names from it, so each case needs a distinct name of letters, digits or underscores.
void PrintTo(const LightCase& light, std::ostream* out) {
    *out << light.name;
}

class LightOnAFloor : public testing::TestWithParam<LightCase> {};

// The two points on the right and the one on the far left tell a mirrored or turned texture from
// an upright one, and the fourth lies outside the box. Switching the object off must leave all
// four dark.
TEST_P(LightOnAFloor, FallsInsideItsBoxUnmirroredUntilItIsSwitchedOff) {
    Floor floor(R"({"$tag": "Light", "$position": [0, 3, 0], )" + GetParam().component + "}");
    const std::initializer_list<glm::vec3> points{{2.5f, 0, 2.5f}, {2.5f, 0, -2.5f}, {-2.5f, 0, 2.5f}, {5, 0, 2.5f}};
    EXPECT_EQ(floor.Seen(points), GetParam().seen);
    Host::SceneObject::FindTagged("Light")->SetActive(false);
    EXPECT_EQ(floor.Seen(points), "....");
}

// A pitch of 90 degrees turns the forward axis of the object towards the floor.
std::string Downwards(const std::string& fields) {
    return R"("$rotation": [90, 0, 0], "$components": [{)" + fields + "}]";
}

// The lights hang 3 metres above the floor. A size of 3 reaches 3 metres to each side, and so does
// a pyramid of 90 degrees at that height, so 2.5 is inside and 5 is outside. "TooShort" ends after
// 2 metres and does not reach the floor. The ambient light has no box, so the fourth point is lit
// as well.
INSTANTIATE_TEST_SUITE_P(
    Each, LightOnAFloor,
    testing::Values(
        LightCase{"Caustics", Downwards(R"("$type": "ProjectionMapper", "m_Size": 3)"), "GG.."},
        LightCase{"Pyramid", Downwards(R"("$type": "ProjectionMapper", "m_Mode": "Perspective", "m_Size": 90)"),
                  "GG.."},
        LightCase{"TooShort", Downwards(R"("$type": "ProjectionMapper", "m_Size": 3, "m_FarClipPlane": 2)"), "...."},
        LightCase{"Galaxy",
                  Downwards(R"("$type": "DirectProjectionMapper", "m_Size": 3, "m_Texture": "Far", "m_BlinkMax": 0)"),
                  "#.#."},
        LightCase{"Projected",
                  R"("$scale": [6, 1, 6], "$components": [{"$type": "ProjectionLight", "m_LightTexture": "Far"}])",
                  "#.#."},
        LightCase{"Ambient", R"("$components": [{"$type": "AppAmbientLight", "m_Color": "#602000", "m_Intensity": 1}])",
                  "RRRR"}),
    testing::PrintToStringParamName());

TEST(Caustics, AreSplitIntoColoursAndInterruptedByNoise) {
    Floor floor(R"({"$position": [0, 3, 0], )" + Downwards(R"("$type": "ProjectionMapper", "m_Size": 3)") + "}");
    const std::initializer_list<glm::vec3> points{{-2, 0, 2.5f}, {-1.25f, 0, 2.5f}, {-1.25f, 0, -2.5f}};
    // A copy of the current look, which keeps the texture "Right". Changes to it have no effect
    // until Set is called.
    CausticsData look = Caustics::Current();
    // White, so that each letter shows which of the three channels are lit.
    look.Color = {1, 1, 1};
    Caustics::Set(look);
    EXPECT_EQ(floor.Seen(points), ".##");

    // The texture grows brighter to the right. The first point now gains red and the other two
    // lose blue, as if red were read further to the right and blue further to the left.
    look.UseChromaticAberration = true;
    look.ChromaAmount = 0.1f;
    Caustics::Set(look);
    EXPECT_EQ(floor.Seen(points), "RYY");

    // The noise is dark at the near side, so the near point goes out while the two far ones keep
    // their colours.
    look.UseNoise = true;
    look.NoiseTexture = Host::Assets::BuiltIn<Host::Texture>("Far");
    look.NoiseDensity = 1;
    look.NoisePossibility = 0.5f;
    Caustics::Set(look);
    EXPECT_EQ(floor.Seen(points), "RY.");

    // The other noise fields stay filled in, so the flag alone must bring the former picture back.
    look.UseNoise = false;
    Caustics::Set(look);
    EXPECT_EQ(floor.Seen(points), "RYY");
}

TEST(LightMap, LightsAVisualAndTheOneThatCopiesItsPlace) {
    // The scale and offset map U to 0.5 * U + 0.5, the right half of the light map, which is the
    // lit half of "Right". The second visual has no light map settings of its own and must get
    // them from the copier.
    Floor floor(R"(
        {"$id": "one", "$position": [-2, 0, 0], "$components": [
            {"$type": "MeshVisual", "lightMap": {"index": 0, "scaleAndOffset": [0.5, 1, 0.5, 0]}}]},
        {"$id": "other", "$position": [2, 0, 0], "$components": [
            {"$type": "MeshVisual"},
            {"$type": "LightMapCopier", "m_sourceRenderer": "#one", "m_targetRenderer": "#other"}]})");
    for (const auto& visual : Host::SceneObject::FindAll<Host::MeshVisual>()) {
        visual->SetMesh(Host::BoxMesh());
        visual->SetSharedMaterial(floor.material);
    }
    const std::initializer_list<glm::vec3> points{{-2.3f, 0.5f, 0}, {2.3f, 0.5f, 0}, {0, 0, 0}};
    // The visuals have an index but the atmosphere has no light maps yet, so they stay dark. The
    // floor between them has no entry and stays dark afterwards too.
    EXPECT_EQ(floor.Seen(points), "...");
    Host::Atmosphere::Current().lightMaps = {Host::Assets::BuiltIn<Host::Texture>("Right")};
    EXPECT_EQ(floor.Seen(points), "##.");
}

TEST(Transition, CoversWhatLiesBeyondItsRadius) {
    Floor floor;
    // A white sky lights the floor, so what is not covered reads as '#'.
    Host::Atmosphere::Current().skyColor = {1, 1, 1};
    const auto spared = std::make_shared<Host::Material>();
    spared->SetKeyword("_DISABLE_RADIUS_TRANSITION", true);
    Host::AddBox({-4.5f, -0.4f, 0}, spared);
    const auto flat = std::make_shared<Host::Material>(Host::Shader::Find("Sprite"));  // when gone, the floor shows
    flat->SetColor("_Color", {0, 1, 0});
    Host::AddBox({0, -0.4f, 4.5f}, flat);
    const std::initializer_list<glm::vec3> points{{0, 0, 0}, {2.7f, 0, 0}, {4.5f, 0, 0}, {-4.5f, 0, 0}, {0, 0, 4.5f}};
    // The radius is t times 6. At 0.5 it is 3: the centre is clear, 2.7 shows the blue of the rim,
    // and 4.5 is covered in red. At 0 all is covered except the box with the keyword, and at 1 the
    // radius of 6 takes in all five points.
    for (const auto& [t, seen] : {std::pair{0.5f, "#BR#R"}, {0.0f, "RRR#R"}, {1.0f, "####G"}}) {
        ShaderGlobalProperty::SetTransition({0, 0, 0}, {1, 0, 0}, {0, 0, 1}, 2, t, 6, 0);
        EXPECT_EQ(floor.Seen(points), seen) << t;
    }
}

TEST(Transition, CoversTheSkyUntilTheSphereIsFarAway) {
    Floor floor;
    floor.LookUp();
    // Here the greatest radius is 1000. At 0.02 the sphere is 20 metres wide and the sky behind it
    // is covered; at 0.5 it is 500 metres and the sky is free again.
    for (const auto& [t, seen] : {std::pair{0.02f, "R"}, {0.5f, "#"}, {1.0f, "#"}}) {
        ShaderGlobalProperty::SetTransition({0, 0, 0}, {1, 0, 0}, {0, 0, 1}, 2, t, 1000, 0);
        EXPECT_EQ(floor.Seen({{0, 20, 0}}), seen) << t;
    }
}

TEST(FogOperation, ReplacesAddsOrMultiplies) {
    using Settings = Solvane::Graphics::SceneRenderSettings;
    Floor floor;
    Settings settings;
    // The fog is full at 1 metre and the eye is 10 metres away, so the floor shows the fog at full
    // strength.
    settings.m_DepthFog = {true, {0, 1, 1}, Host::FogMode::Linear, 0, 0, 1};
    settings.m_EnvironmentLight = {
        .m_Mode = Host::AmbientMode::Flat, .m_SkyColor = {1, 1, 0}, .m_IsNoLightmapColors = true};
    settings.InitializeFog();
    using enum Settings::Operations;
    // The fog is cyan and the lit floor yellow. Default leaves the cyan, Add gives all three
    // channels, and Multiply keeps green, the one channel they share.
    for (const auto& [operation, seen] : {std::pair{Default, "C"}, {Add, "#"}, {Multiply, "G"}}) {
        settings.m_Operation = operation;
        settings.Apply();
        EXPECT_EQ(floor.Seen({{0, 0, 0}}), seen);
    }
}

TEST(HeightFog, SwellsWithTheSharedNoise) {
    Floor floor;
    Host::Atmosphere::Current().skyColor = {1, 1, 1};
    Host::ShaderGlobals().SetTexture("_FennicNoiseTex", Host::Assets::BuiltIn<Host::Texture>("Right"));
    // The floor at 0 lies halfway between bottom and top, and without the animation the fog there
    // is too thin to colour it. A speed of 0 holds the noise still, so the result does not depend
    // on the frame.
    Solvane::Graphics::HightFogSetting fog{
        .m_IsEnabled = true, .m_Bottom = -1, .m_Top = 1, .m_AnimationSpeed = 0, .m_AnimationRange = {-1, 1}};
    const std::initializer_list<glm::vec3> points{{-1, 0, 0}, {4, 0, 0}};
    // With the noise the two points differ: the dark side of the texture has fog thick enough for
    // red, the bright side has not.
    for (const auto& [isAnimated, seen] : {std::pair{false, "##"}, {true, "R#"}}) {
        fog.m_IsEnabledAnimation = isAnimated;
        fog.Apply({1, 0, 0});
        EXPECT_EQ(floor.Seen(points), seen);
    }
}

TEST(WorldFader, HidesTheSkyAndWhatIsNearToo) {
    Floor floor;
    Host::Atmosphere::Current().skyColor = {1, 1, 1};
    // Red fog is laid down first, to show that the fader also covers a colour that is already
    // there.
    Solvane::Graphics::HightFogSetting{.m_IsEnabled = true}.Apply({1, 0, 0});
    const auto eye = Host::Camera::Main()->Place();
    // The eye goes down to 0.4 metres, so that the floor is very near and a fade that grows with
    // distance would hardly touch it.
    eye->SetPosition({0, 0.4f, 0});
    EXPECT_EQ(floor.Seen({{0, 0, 0}}), "R");

    const Solvane::Graphics::WorldFader fader({0, 0, 1});
    fader.Apply(1);
    EXPECT_EQ(floor.Seen({{0, 0, 0}}), "B");
    // Turned upwards, the eye meets no surface, so the blue must reach the sky as well.
    eye->SetEulerAngles({-90, 0, 0});
    EXPECT_EQ(floor.Seen({{0, 9, 0}}), "B");
}

TEST(LensFlare, HasItsOwnColour) {
    Floor floor;
    const auto sun = Host::SceneObject::Create("Sun")->Place();
    sun->SetPosition({3, 0, 3});
    // The green is weaker than the red, so the flare reads as 'R', while one without its own
    // colour would read as '#'.
    Host::ScreenLensFlare::Current() = {5, {0.6f, 0.4f, 0}, sun};
    EXPECT_EQ(floor.Seen({sun->Position()}), "R");
}

// The settings of the scene name no scale, so 1 is what the switch finds when it is enabled and
// has to put back when its object is switched off.
TEST(RenderScaleSwitch, RestoresTheScaleThatItFound) {
    Floor floor(R"({"$tag": "Coarse", "$components": [{"$type": "RenderScaleSwitch", "m_RenderScale": 0.5}]})");
    EXPECT_EQ(Host::PictureSettings::Current().RenderScale(), 0.5f);
    Host::SceneObject::FindTagged("Coarse")->SetActive(false);
    EXPECT_EQ(Host::PictureSettings::Current().RenderScale(), 1);
}

// The fade needs both sides: the component that supplies the values and the keyword on the
// material. Without the keyword the floor stays white, and with the keyword still on it returns to
// white once the component is switched off.
TEST(BackgroundHologram, FadesMaterialsWithTheKeywordByDistance) {
    Floor floor(R"({"$tag": "Hologram", "$components": [{"$type": "ReproductionHologramParam", "FlushMin": 1,
                    "FlushMax": 1, "DistanceFadeRate": 1, "DistanceFadeRadius": 5}]})");
    Host::Atmosphere::Current().skyColor = {1, 1, 1};
    EXPECT_EQ(floor.Seen({{0, 0, 0}}), "#");
    floor.material->SetKeyword("_BG_HOLOGRAM", true);
    EXPECT_EQ(floor.Seen({{0, 0, 0}}), ".");
    Host::SceneObject::FindTagged("Hologram")->SetActive(false);
    EXPECT_EQ(floor.Seen({{0, 0, 0}}), "#");
}

}  // namespace
}  // namespace Fennic
