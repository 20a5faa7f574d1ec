/*
 * Draws small scenes on a device in memory and compares the pixels read back with colours worked
 * out by hand. Many tests begin with a red box that fills the view, change its material, the air
 * or the passes, run one frame and look at the middle of the image. Others build their own world,
 * or drive a device directly from BeginFrame to Show. A change shows only after the next run, so
 * the order is change, run, capture.
 */
#include "TestWorld.h"

#include "PictureFixtures.h"
#include "host/base/LogMessage.h"
#include "host/base/Random.h"
#include "host/content/Scenes.h"
#include "host/objects/Destruction.h"
#include "host/picture/Atmosphere.h"
#include "host/picture/Light.h"
#include "host/picture/Picture.h"
#include "host/picture/PictureFeature.h"
#include "host/picture/PictureSettings.h"
#include "host/picture/ScreenVolume.h"
#include "host/picture/materials/ShaderFiles.h"
#include "host/picture/visuals/SpriteMask.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

/// An unlit red box that fills the view, 2.5 metres away.
class RedBox : public testing::Test {
protected:
    // The box is 10 metres deep with its centre at 7.5, which puts its front at 2.5.
    RedBox() : m_world({.picture = {PictureDevice::Memory, {64, 64}}}) {
        AddCamera();
        m_material->SetColor("_Color", {1, 0, 0});
        AddBox({0, 0, 2.5f + 5}, m_material, 10);
    }

    // Each call runs a frame, so a test that looks twice also draws twice.
    Image Draw() {
        m_world.Run();
        return Picture::Capture();
    }

    /// Red, green and blue from 0 to 255.
    glm::ivec3 Centre() {
        const Image image = Draw();
        // Adding 0.5 before the cut to integers rounds to the nearest value.
        return glm::ivec3(glm::vec3(glm::vec4(FromBytes(image.At(image.width / 2, image.height / 2)))) * 255.0f + 0.5f);
    }

    void ExpectCentre(const glm::ivec3& expected) {
        // Each channel may be off by 2, which leaves room for rounding on the device.
        const glm::ivec3 centre = Centre();
        EXPECT_TRUE(glm::all(glm::lessThanEqual(glm::abs(centre - expected), glm::ivec3(2))))
            << centre.r << ", " << centre.g << ", " << centre.b;
    }

    // Declared before the material, so that the world exists when the shader is looked up and is
    // destroyed after the material.
    TestWorld m_world;
    std::shared_ptr<Material> m_material = std::make_shared<Material>(Shader::Find("Unlit"));
};

TEST_F(RedBox, IsRed) {
    ExpectCentre({255, 0, 0});
}

TEST_F(RedBox, IsLitByTheLampBeforeItHoweverManyShineFarAway) {
    const auto addLamp = [](const glm::vec3& position) {
        SceneObject::Create("Lamp")->Add<Light>()->Place()->SetPosition(position);
    };
    const auto wall = std::make_shared<Material>(Shader::Find("Surface"));
    // The front of this wall is at 7 - 5 = 2, just before the red box, which it hides.
    AddBox({0, 0, 2 + 5}, wall, 10);
    Atmosphere& air = Atmosphere::Current();
    air.skyColor = air.equatorColor = air.groundColor = {0.1f, 0.1f, 0.1f};
    // Brightness from the even light of the air alone, the measure for both checks below.
    const int dark = Centre().r;
    // Eight lamps half a kilometre away must neither brighten the wall nor take the place of the
    // near lamp added after them.
    for (int i = 0; i < 8; ++i) {
        addLamp({500, 0, static_cast<float>(i)});
    }
    EXPECT_NEAR(Centre().r, dark, 2);
    addLamp({0, 0, 0});
    EXPECT_GT(Centre().r, dark + 50);
}

/// Things without depth and things that show both their sides have a front like all others, whatever was drawn before.
TEST_F(RedBox, IsLitFromTheFrontWhateverItsShape) {
    Atmosphere& air = Atmosphere::Current();
    // Without light from the air, a side that counts as turned away from the lamp shows up black.
    air.skyColor = air.equatorColor = air.groundColor = {0, 0, 0};
    SceneObject::Create("Lamp")->Add<Light>();
    AddBox({0, 0, 50}, m_material, -1);  // mirrored, and drawn last
    const auto light = [&](std::string_view shader, const glm::vec3& scale) {
        const auto plaster = std::make_shared<Material>(Shader::Find(shader));
        // Keeps the front at 2 whatever the depth: a wall of depth 1 has its centre at 2.5, a flat
        // one at 2.
        const auto wall = AddBox({0, 0, 2 + scale.z / 2}, plaster);
        wall->Place()->SetLocalScale(scale);
        // Green tells the wall from the red box behind it, which has none. A wall that is not
        // drawn would read as 0.
        const int brightness = Centre().g;
        DestroyNow(wall->Self());
        return brightness;
    };
    const int usual = light("Surface", {10, 10, 1});
    EXPECT_GT(usual, 200);
    for (const std::string_view shader : {"Surface", "Dissolve"}) {
        // Negative width mirrors the wall and turns its winding round; depth 0 puts front and back
        // in the same plane.
        for (const glm::vec3 scale : {glm::vec3(10, 10, 1), {-10, 10, 1}, {10, 10, 0}, {-10, 10, 0}}) {
            EXPECT_NEAR(light(shader, scale), usual, 2) << shader << scale.x << scale.z;
        }
    }
}

TEST_F(RedBox, LetsItsTextureGo) {
    const auto texture = Texture::Create("White", Image(1, 1, {1, 1, 1}));
    m_material->SetMainTexture(texture);
    // The texture has to be drawn once, so that the picture had a chance to hold on to it.
    Draw();
    m_material->SetMainTexture(nullptr);
    // The one reference left is the variable of this test. No further frame runs, so the material
    // and the picture must both have let go by now.
    EXPECT_EQ(texture->References(), 1);
}

TEST_F(RedBox, FadesInLinearLight) {
    const auto volume = SceneObject::Create("Volume")->Add<ScreenVolume>();
    volume->Add<ColorFade>()->color.Override({0, 0, 0, 0.5f});
    // Half of full red in linear light is stored as 188. Mixing the stored values instead would
    // give 128.
    ExpectCentre({188, 0, 0});
}

TEST_F(RedBox, TurnsGreyInMonochrome) {
    ShaderGlobals().SetFloat("_GlobalMonochrome", 1);
    ShaderGlobals().SetColor("_GlobalMonochromeColor", {1, 1, 1});
    ShaderGlobals().SetVector("_GlobalMonochromeWeight", {0.299f, 0.587f, 0.114f, 0});
    // The weight of red, 0.299, is the grey in linear light, which is stored as 149.
    ExpectCentre({149, 149, 149});
}

TEST_F(RedBox, SinksIntoFog) {
    Atmosphere& air = Atmosphere::Current();
    air.isFogOn = true;
    air.fogMode = FogMode::Linear;
    air.fogColor = {0, 0, 1};
    air.fogStart = 0;
    air.fogEnd = 5;
    // The front at 2.5 lies halfway between 0 and 5, so red and blue each get half of the light,
    // stored as 188.
    ExpectCentre({188, 0, 188});
}

TEST_F(RedBox, LeavesOutHalfOfItsPixelsWhenDithered) {
    m_material->SetKeyword("_ENABLE_DITHER_ALPHA", true);
    m_material->SetFloat("_Alpha", 0.5f);
    // With several samples a pixel could become a mixture, and the count below looks for pure red.
    PictureSettings::Current().SetSamples(1);
    const Image image = Draw();
    const auto red = std::ranges::count(image.pixels, ToBytes({1, 0, 0}));
    // Exactly half, without tolerance: 2048 of the 64 * 64 pixels.
    EXPECT_EQ(red * 2, static_cast<std::ptrdiff_t>(image.pixels.size()));
}

/// Fills a texture with green, and gives it to the box.
class GreenPass : public PicturePass {
public:
    explicit GreenPass(Ref<Material> box) : PicturePass(PassMoment::BeforeSurfaces), m_box(std::move(box)) {}

    void Execute(DrawCommands& commands) override {
        // The target is asked for in each frame and given to the box anew, before anything is
        // drawn into it.
        m_box->SetMainTexture(commands.MakeTarget("_Green", 16, 16, TextureFormat::LightFloats, 4));
        commands.SetTarget("_Green");
        commands.DrawQuad(m_green);
        // What follows must go to the camera again. Otherwise the box would be drawn into its own
        // texture.
        commands.SetCameraTarget();
    }

private:
    Ref<Material> m_box;
    // The lambda is called on the spot, so the material is built once with the pass and not in
    // each frame.
    std::shared_ptr<Material> m_green = [] {
        auto green = std::make_shared<Material>(Shader::Find("Caustics"));
        green->SetColor("_ProjectorColor", {0, 1, 0});
        return green;
    }();
};

class GreenFeature : public PictureFeature {
public:
    explicit GreenFeature(Ref<Material> box) : m_pass(std::make_shared<GreenPass>(std::move(box))) {}
    void AddPasses(const Ref<Camera>&) override { Enqueue(m_pass); }

private:
    std::shared_ptr<GreenPass> m_pass;
};

TEST_F(RedBox, ShowsWhatAPassHasDrawnIntoItsTexture) {
    // The colour multiplies the texture. Left red, it would turn the green to black.
    m_material->SetColor("_Color", {1, 1, 1});
    const auto feature = std::make_shared<GreenFeature>(m_material);
    PictureSettings::Current().Renderers().emplace_back().m_features.push_back(feature);
    ExpectCentre({0, 255, 0});
}

/// Fails while it draws into a texture of its own.
class FaultyPass : public PicturePass {
public:
    FaultyPass() : PicturePass(PassMoment::BeforeSurfaces) {}
    void Execute(DrawCommands& commands) override {
        commands.MakeTarget("_Faulty", 4, 4, TextureFormat::Color);
        // The exception leaves this target set, so the picture itself has to return to the
        // camera's for the box to appear.
        commands.SetTarget("_Faulty");
        throw InvalidOperationException("The pass is broken.");
    }
};

class FaultyFeature : public PictureFeature {
public:
    // Makes a new pass each time, so a failure cannot be recognised by the object that caused it.
    void AddPasses(const Ref<Camera>&) override { Enqueue(std::make_shared<FaultyPass>()); }
};

TEST_F(RedBox, ShowsBesidesAPassThatFailsInEveryFrame) {
    std::string log;
    // The texts are joined without a separator, so a second report would double the string and
    // fail the comparison.
    const auto logging = Log::MessagesAsObservable().Subscribe([&](const LogMessage& entry) { log += entry.text; });
    const auto feature = std::make_shared<FaultyFeature>();
    PictureSettings::Current().Renderers().emplace_back().m_features.push_back(feature);
    ExpectCentre({255, 0, 0});
    // A second frame with the same failure: the box still shows, and the log must not grow.
    ExpectCentre({255, 0, 0});
    EXPECT_EQ(log, "InvalidOperationException: The pass is broken.");
}

/// Things of one kind are drawn together. Those that are mirrored, or look different, are not.
TEST(Picture, ShowsEachOfManyThingsWhereItIs) {
    TestWorld world({.picture = {PictureDevice::Memory, {64, 64}}});
    AddCamera();
    const auto red = std::make_shared<Material>(Shader::Find("Unlit"));
    red->SetColor("_Color", {1, 0, 0});
    std::vector<Ref<MeshVisual>> boxes;
    for (int i = 0; i < 4; ++i) {
        // The places are x = -1.5, -0.5, 0.5 and 1.5. At a width of 0.8 that leaves gaps of 0.2.
        boxes.push_back(AddBox({i - 1.5f, 0, 4}, red, 0.8f));
    }
    boxes[1]->Place()->SetLocalScale({-0.8f, 0.8f, 0.8f});
    Overrides green;
    green.SetColor("_Color", {0, 1, 0});
    boxes[2]->SetSlotOverrides(green);
    const auto colorAt = [](int index) {
        // Aims at the middle of the front, 4 - 0.4 = 3.6 deep. The viewport runs from 0 to 1 over
        // 64 columns, and row 32 is the middle.
        const glm::vec3 place = Camera::Main()->ToViewport({index - 1.5f, 0, 3.6f});
        return FromBytes(Picture::Capture().At(static_cast<int>(place.x * 64), 32));
    };
    world.Run(2);
    for (int i = 0; i < 4; ++i) {
        EXPECT_EQ(colorAt(i), i == 2 ? Color(0, 1, 0) : Color(1, 0, 0)) << i;
    }
    // Things are counted one by one, even where they share a draw.
    EXPECT_EQ(Picture::LastFrame().at(0).things.size(), 4u);
    // Lifts the last box out of the middle row and recolours the shared material. The first box
    // must turn blue, while the old place of the last must not.
    boxes[3]->Place()->SetPosition({1.5f, 3, 4});
    red->SetColor("_Color", {0, 0, 1});
    world.Run();
    EXPECT_EQ(colorAt(0), Color(0, 0, 1));
    EXPECT_NE(colorAt(3), Color(0, 0, 1));
}

/// Sharing a draw changes nothing that one sees: neither what covers what, nor where outlines show through.
TEST(Picture, ShowsOverlappingThingsAsIfEachWereDrawnAlone) {
    for (const int queue : {DrawQueue::Surfaces, DrawQueue::SeenThrough}) {
        for (const float outline : {0.0f, 1.0f}) {
            TestWorld world({.picture = {PictureDevice::Memory, {64, 64}}});
            AddCamera();
            const auto glass = std::make_shared<Material>(Shader::Find("Unlit"));
            glass->SetQueue(queue);
            glass->SetColor("_Color", {1, 0, 0, 0.4f});
            glass->SetFloat("_Outline", outline);
            // A fixed seed gives the same arrangement in each run and for each pair of settings.
            RandomSource random(1);
            std::vector<Ref<MeshVisual>> boxes;
            for (int i = 0; i < 8; ++i) {
                // The centres stay within a metre of the axis and go back in steps of one metre,
                // so the boxes cover each other in the view.
                boxes.push_back(AddBox({random.Float(-1, 1), random.Float(-1, 1), 3 + i}, glass));
            }
            world.Run();
            const Image together = Picture::Capture();
            for (const auto& box : boxes) {
                // Called for its effect, not its result: once each box has a material of its own,
                // they no longer share a draw. The second image must equal the first in each
                // pixel, without tolerance.
                box->OwnMaterial();
            }
            world.Run();
            EXPECT_EQ(Picture::Capture().pixels, together.pixels) << queue << ", " << outline;
        }
    }
}

/// Bars whose meshes grow and shrink, as texts and particles do, or go and come back as others.
TEST(Picture, KeepsChangingMeshesApart) {
    TestWorld world({.picture = {PictureDevice::Memory, {64, 64}}});
    AddCamera();
    struct Bar {
        Ref<MeshVisual> visual;
        std::shared_ptr<Mesh> mesh;
        Color color;
    };
    std::vector<Bar> bars(7);
    RandomSource random(1);
    const auto change = [&](Bar& bar) {
        // A bar gets another mesh at first and in about three of ten changes. Otherwise the same
        // mesh is filled again, which tests the other path.
        if (!bar.mesh || random.Next() < 0.3f) {
            bar.mesh = std::make_shared<Mesh>();
            bar.visual->SetMesh(bar.mesh);
        }
        // Blue stays at 1 while red and green are each 0 or 1, which makes four colours that are
        // easy to tell apart.
        bar.color = {random.Next() < 0.5f ? 0.0f : 1.0f, random.Next() < 0.5f ? 0.0f : 1.0f, 1};
        const std::uint32_t color = ToBytes(bar.color);
        Geometry quads;
        // Identical quads on top of each other: the look stays the same while the mesh varies from
        // 4 points to about 24,000.
        for (int copies = random.Int(1, 6000); copies > 0; --copies) {
            quads.AddQuad({{-0.4f, -2, 0}, {-0.4f, 2, 0}, {0.4f, 2, 0}, {0.4f, -2, 0}}, {{}, {}, {}, {}},
                          {color, color, color, color});
        }
        // Emptied first, as the old triangles could point past the end of a shorter list of
        // points.
        bar.mesh->Clear();
        bar.mesh->SetVertices(quads.positions.Get());
        bar.mesh->SetColors(quads.colors.Get());
        bar.mesh->SetTriangles(0, quads.triangles.Get());
    };
    // The distance between the addresses gives the index, so the bars stand at x = -3 to 3. This
    // holds only for a reference into the vector, never for a copy of a bar.
    const auto placeOf = [&](const Bar& bar) { return glm::vec3(static_cast<float>(&bar - &bars[3]), 0, 8); };
    const auto unlit = std::make_shared<Material>(Shader::Find("Unlit"));
    for (Bar& bar : bars) {
        bar.visual = AddBox(placeOf(bar), unlit);
    }
    for (int frame = 0; frame < 8; ++frame) {
        for (Bar& bar : bars) {
            // About half of the bars change in a frame. The others must keep their look while the
            // meshes beside them come, go and change size.
            if (!bar.mesh || random.Next() < 0.5f) {
                change(bar);
            }
        }
        world.Run();
        const Image image = Picture::Capture();
        for (const Bar& bar : bars) {
            const auto column = static_cast<int>(Camera::Main()->ToViewport(placeOf(bar)).x * 64);
            ASSERT_EQ(FromBytes(image.At(column, 32)), bar.color) << frame << ", " << &bar - bars.data();
        }
    }
}

/// No driver has room for such a texture.
TEST_F(RedBox, ReportsWhatTheDriverRefuses) {
    std::string log;
    const auto logging = Log::MessagesAsObservable().Subscribe([&](const LogMessage& entry) { log += entry.text; });
    // More than 16 million pixels wide. The refusal has to arrive in the log, and Draw must return
    // without an exception.
    m_material->SetMainTexture(TargetTexture::Create("Endless", 1 << 24, 1));
    Draw();
    EXPECT_TRUE(log.contains("driver has refused")) << log;
}

TEST_F(RedBox, TakesChangedRowsOfItsTexture) {
    const auto texture = Texture::Create("Halves", Image(1, 2, {1, 1, 1}));
    texture->SetFilter(TextureFilter::Point);
    m_material->SetMainTexture(texture);
    // Draws the texture before it is edited, so the new rows have to reach one already in use.
    ExpectCentre({255, 0, 0});
    texture->EditRows(0, 1)[0] = texture->EditRows(1, 1)[1] = ToBytes({0, 0, 0});
    ExpectCentre({0, 0, 0});
}

TEST_F(RedBox, ShowsABlendOfTwoTexturesAsTheProcessorMixesIt) {
    const auto black = Texture::Create("Black", Image(4, 4, {0, 0, 0}));
    const auto plain = Texture::Create("Plain", Image(2, 2, {1, 0.5f, 0}), TextureFormat::Data);
    // The three sizes 4, 2 and 3 differ, so the blend cannot go pixel by pixel.
    const auto target = TargetTexture::Create("Mixed", 3, 3);
    const auto blend = std::make_shared<Material>(Shader::Find("Hidden/MaterialTrack/TextureBlend"));
    blend->SetTexture("_SideTex", plain);
    blend->SetFloat("_Weight", 0.5f);
    Picture::Blit(black, target, blend);
    m_material->SetColor("_Color", {1, 1, 1});
    m_material->SetMainTexture(target);
    // Half of the stored values: 255 becomes 128 and 128 becomes 64. In linear light, half of full
    // red would be stored as 188.
    ExpectCentre({128, 64, 0});
}

/// The content lists one program. A draw that needs another one adds it to the player's list.
TEST(Programs, AreReadyBeforeTheStoryOnceTheyAreKnown) {
    const TestContent files{{"content/programs.list", "Unlit\nUnlit _CLIPPED\nNothing _MORE\n"}, {"user/note.txt", ""}};
    // Counts the programs that a box needs in a fresh world and that were not prepared before. The
    // worlds share one user folder, so what one call learns is known to the next, and the order of
    // the calls below matters.
    const auto countUnprepared = [&](bool isClipped, bool isFilled) {
        TestWorld world(
            {.application = {.userFolder = files.Folder() + "/user", .contentFolder = files.Folder() + "/content"},
             .picture = {PictureDevice::Memory, {8, 8}}});
        // Prepares one program for each call until none is left.
        while (Picture::PrepareProgram()) {
        }
        const int before = Picture::UnpreparedCount();  // those of the screen itself
        AddCamera();
        const auto material = std::make_shared<Material>(Shader::Find("Unlit"));
        material->SetKeyword("_CLIPPED", isClipped);
        material->SetFloat("_FillAmount", isFilled ? 1 : 0.5f);
        AddBox({0, 0, 3}, material);
        world.Run(2);
        return Picture::UnpreparedCount() - before;
    };
    // Comes first, so that anything the screen's own drawing adds to the list is known before the
    // exact counts below.
    const int ofTheScreen = countUnprepared(false, true);
    // Listed by the content, so nothing is missing. The half filled box then needs one more
    // program, which the repeated call finds in the user's list.
    EXPECT_EQ(countUnprepared(true, true), 0);
    EXPECT_EQ(countUnprepared(true, false), 1);
    EXPECT_EQ(countUnprepared(true, false), 0);
    EXPECT_LE(ofTheScreen, 1);
}

/// A red sprite shows inside of a small mask, and a green one around it.
TEST(SpriteMask, DividesTheSpritesThatMindIt) {
    // Both sprites lie at the same place and are 4 metres wide. The mask is one pixel at one pixel
    // for each metre, so it covers a single metre in their middle.
    const TestContent content{{"project.json", R"({"scenes": ["Signs"]})"},
                              {"catalogue.json", R"([{"address": "Square", "file": "square.json", "type": "Sprite"}])"},
                              {"square.json", R"({"recipe": "color", "size": 1, "pixelsPerMetre": 1})"},
                              {"scenes/Signs.json", R"({"$objects": [
            {"$position": [0, 0, 2], "$scale": [4, 4, 1], "$components": [
                {"$type": "SpriteVisual", "m_sprite": "Square", "m_color": "#FF0000", "m_masking": "Inside"}]},
            {"$position": [0, 0, 2], "$scale": [4, 4, 1], "$components": [
                {"$type": "SpriteVisual", "m_sprite": "Square", "m_color": "#00FF00", "m_masking": "Outside"}]},
            {"$position": [0, 0, 2], "$components": [{"$type": "SpriteMask", "m_sprite": "Square"}]}]})"}};
    TestWorld world({.application = {.contentFolder = content.Folder()}, .picture = {PictureDevice::Memory, {64, 64}}});
    AddCamera();
    Scenes::LoadAsync("Signs").Forget();
    // Loading is not awaited, so a few frames have to pass before the objects are there.
    world.Run(3);
    const auto colors = [&] {
        world.Run();
        const Image image = Picture::Capture();
        // The first pixel is in the middle, within the mask. The second is near the left edge,
        // outside of it but still on the sprites.
        return std::pair(FromBytes(image.At(32, 32)), FromBytes(image.At(4, 32)));
    };
    const Color red(1, 0, 0);
    const Color green(0, 1, 0);
    EXPECT_EQ(colors(), std::pair(red, green));
    // Without a mask nothing is inside, so the red sprite vanishes and the green one shows
    // everywhere.
    SceneObject::FindFirst<SpriteMask>()->SetEnabled(false);
    EXPECT_EQ(colors(), std::pair(green, green));
}

/// The device shares one piece of memory among all draws, which these use up several times.
TEST(Picture, ShowsWhatComesAfterAHundredThousandThings) {
    const TestWorld world;
    const auto device = OpenDevice({.device = PictureDevice::Memory, .size = {8, 8}});
    device->BeginFrame({8, 8}, 1);
    device->BeginCamera(ClearKind::Color, {}, {});
    // A matrix of zeros shrinks a thing to a point that covers no pixel. Only the last place shows
    // anything, so the middle turns white only if the draw gets to its end. At 64 bytes each, the
    // places take 6.4 megabytes.
    std::vector<glm::mat4> places(100'000, glm::mat4(0));
    places.back() = glm::mat4(1);
    const Material white(Shader::Find("Unlit"));
    DrawCall call;
    call.geometry = &BoxMesh()->Shape();
    call.part = call.geometry->parts[0];
    call.shader = white.GetShader().Get();
    call.values = {nullptr, nullptr, &white};
    // The call refers to the vector and does not own it, so the vector must live until Draw has
    // returned.
    call.places = places;
    device->Draw(call);
    device->EndCamera(nullptr);
    device->Show();
    EXPECT_EQ(FromBytes(device->Capture().At(4, 4)), Color(1, 1, 1));
}

/// Also those that no other test draws.
TEST(ShaderFile, CompilesAndTakesItsInputs) {
    const TestWorld world;
    const auto device = OpenDevice({.device = PictureDevice::Memory, .size = {8, 8}});
    device->BeginFrame({8, 8}, 1);
    device->BeginCamera(ClearKind::Color, {}, {});
    const glm::mat4 place(1);
    std::string log;
    const auto logging = Log::MessagesAsObservable().Subscribe([&](const LogMessage& entry) { log += entry.text; });
    for (const ShaderFile& file : ShaderFiles()) {
        // A file counts as a shader of its own if it has a main function or mentions Sprite.glsl.
        // The rest are pieces that could not be compiled alone.
        if (file.text.find("void main()") == std::string_view::npos &&
            file.text.find("Sprite.glsl") == std::string_view::npos) {
            continue;  // a part of others
        }
        const Material material(Shader::Find(file.name));
        DrawCall call;
        // No geometry is set, as the test is about the shader and its inputs and not about what
        // appears.
        call.shader = material.GetShader().Get();
        call.values = {nullptr, nullptr, &material};
        call.places = std::span(&place, 1);
        EXPECT_NO_THROW(device->Draw(call)) << file.name;
    }
    device->Show();
    // Complaints may come as messages and not as exceptions, so the log must be empty too.
    EXPECT_EQ(log, "");
    EXPECT_EQ(device->Capture().pixels.size(), 64u);
}

}  // namespace
}  // namespace Host
