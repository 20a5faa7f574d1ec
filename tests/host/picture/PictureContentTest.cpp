/*
 * Turns small JSON texts into materials, sprites and meshes and checks the values that come out.
 * The first test goes through a catalogue, in which entries name each other by address, and loads
 * the results from a world. The other two hand their text straight to the mesh reader and need no
 * world.
 */
#include "TestWorld.h"

#include "host/picture/materials/Material.h"
#include "host/picture/meshes/MeshReader.h"
#include "host/picture/visuals/Sprite.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

TEST(PictureContent, BecomesMeshesMaterialsAndSprites) {
    // The wall refers to the shader and the icon by address. Icon is listed with two types, since
    // the wall needs it as a texture and the atlas as a sprite.
    const TestContent content{
        {"catalogue.json", R"([{"address": "Wall", "file": "wall.json", "type": "Material"},
                               {"address": "Ghost", "file": "ghost.json", "type": "Shader"},
                               {"address": "Icon", "file": "icon.json", "type": ["Texture", "Sprite"]},
                               {"address": "Icons", "file": "icons.json", "type": "SpriteAtlas"},
                               {"address": "Head", "file": "head.json", "type": "Mesh"}])"},
        {"wall.json", R"({"m_shader": "Ghost", "m_colors": {"_Color": "#FF8000"}, "m_textures": {"_MainTex": "Icon"},
                          "m_keywords": ["_ENABLE_DITHER_ALPHA"], "m_queue": 2100})"},
        {"ghost.json", R"({"programs": ["Unlit"], "queue": 3100,
                           "properties": {"_Color": "Color #000000", "_DitherAlpha": "Range 0 1 0.25"}})"},
        {"icon.json", R"({"recipe": "disc", "size": 32, "color": "#00FF00", "pivot": [0, 0], "pixelsPerMetre": 16})"},
        {"icons.json", R"({"m_sprites": ["Icon"]})"},
        {"head.json", R"({"bones": {"Head": [0, 1.5, 0]},
                          "shapes": [{"shape": "box", "size": 0.1, "position": [0, 1.5, 0]},
                                     {"shape": "sphere", "size": 0.5, "position": [0, 1.5, 0]}],
                          "blendShapes": {"Big": {"1": {"size": 1}}}})"},
    };
    const TestWorld world(content);

    const auto wall = Assets::BuiltIn<Material>("Wall");
    ASSERT_TRUE(wall);
    EXPECT_EQ(wall->GetColor("_Color"), *Color::FromText("#FF8000"));
    // The wall does not set this value, so the default at the end of the shader's range applies.
    // The queue is the opposite case: the wall's 2100 wins over the shader's 3100.
    EXPECT_EQ(wall->GetFloat("_DitherAlpha"), 0.25f);
    EXPECT_TRUE(wall->Has("_DitherAlpha") && !wall->Has("_Alpha"));
    EXPECT_TRUE(wall->IsKeywordOn("_ENABLE_DITHER_ALPHA"));
    EXPECT_EQ(wall->Queue(), 2100);
    EXPECT_EQ(wall->MainTexture()->Pixel(16, 16), glm::vec4(0, 1, 0, 1));
    // The corner lies outside of the disc and stays transparent.
    EXPECT_EQ(wall->MainTexture()->Pixel(0, 0).a, 0);

    const auto icon = Assets::BuiltIn<SpriteAtlas>("Icons")->Find("Icon");
    ASSERT_TRUE(icon);
    // 32 pixels at 16 for each metre make 2 metres, and the pivot [0, 0] puts the lower corner at
    // the origin.
    EXPECT_EQ(icon->LocalBounds().high, glm::vec3(2, 2, 0));
    EXPECT_FALSE(Assets::BuiltIn<SpriteAtlas>("Icons")->Find("Frown"));

    const auto head = Assets::BuiltIn<Mesh>("Head");
    ASSERT_TRUE(head);
    // At rest the sphere of size 0.5 decides the height. The bounds of the bone also count the
    // blend shape, which grows that sphere to 1.
    EXPECT_NEAR(head->LocalBounds().Size().y, 0.5f, 1e-5f);
    EXPECT_NEAR(head->BoneBounds().at(0).Size().y, 1, 1e-5f);  // as large as it can get
    ASSERT_EQ(head->ShapeIndex("Big"), 0);
    for (std::size_t i = 0; i < head->Vertices().size(); ++i) {
        const glm::vec3 fromCentre = head->Vertices()[i] - glm::vec3(0, 1.5f, 0);
        // The corners of the box are 0.05 * sqrt(3) = 0.087 from the centre, the points of the
        // sphere 0.25, so 0.1 tells them apart. Growing from 0.5 to 1 doubles the sphere: each of
        // its points moves by its own offset from the centre. The box must not move.
        const bool isOnBox = glm::length(fromCentre) < 0.1f;
        const glm::vec3 change = isOnBox ? glm::vec3(0) : fromCentre;
        EXPECT_LT(glm::distance(head->BlendShapes()[0].positions[i], change), 1e-5f) << i;
    }
}

TEST(PictureContent, HangsShapesOnTheFirstBoneThatTheAuthorLists) {
    const MeshData mesh =
        ReadMesh(R"({"bones": {"Root": [0, 0, 0], "Arm": [0, 1, 0]}, "shapes": [{"shape": "disc"}]})");
    // The shape names no bone. Root is listed first, though Arm would come first by alphabet.
    EXPECT_EQ(mesh.boneNames.at(mesh.weights[0].bones[0]), "Root");
    // A bind pose undoes the place of its bone: Arm stands at y = 1, so its pose moves by -1.
    EXPECT_EQ(mesh.bindPoses.at(1)[3].y, -1);
}

TEST(PictureContent, RefusesBlendShapesThatItCannotFollow) {
    // Keys are indices into the shapes. The cases are a key with two numbers, an index past the
    // last of two shapes, and a change of the kind of shape.
    for (const std::string changes :
         {R"({"0,1": {"size": 2}})", R"({"2": {"size": 2}})", R"({"0": {"shape": "box"}})"}) {
        const std::string mesh = R"({"shapes": [{"shape": "disc"}, {"shape": "disc"}], "blendShapes": {"Big": )";
        // The two braces close those that the text above leaves open, so it is complete JSON and
        // the refusal concerns its content.
        EXPECT_THROW(ReadMesh(mesh + changes + "}}"), FormatException) << changes;
    }
}

}  // namespace
}  // namespace Host
