/*
 * Builds small scenes and checks what the picture makes of them: which material values win, when
 * visuals hear that they are seen, in what order things are drawn, and how lines and skins get
 * their vertices. Tests of drawing run a frame and then read Picture::LastFrame(), which holds one
 * entry per camera with the things it drew. Tests of values and deformation ask the objects
 * directly and need no frame. Component types defined here must be made known to the world before
 * they are added.
 */
#include "TestWorld.h"

#include "host/base/Errors.h"
#include "host/objects/Destruction.h"
#include "host/picture/Picture.h"
#include "host/picture/PictureFixtures.h"
#include "host/picture/PictureSettings.h"
#include "host/picture/visuals/LineVisual.h"
#include "host/picture/visuals/SkinVisual.h"
#include "host/picture/visuals/SortGroup.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

// Compares within a small distance, as rotations and projections in floats seldom come out exact.
bool IsNear(const glm::vec3& one, const glm::vec3& other) {
    return glm::distance(one, other) < 1e-5f;
}

TEST(Visual, OwnMaterialIsACopyThatOthersDoNotSee) {
    const TestWorld world;
    const auto wall = std::make_shared<Material>();
    wall->SetObjectName("Wall");
    const auto first = AddBox({}, wall);
    const auto second = AddBox({}, wall);
    EXPECT_EQ(first->SharedMaterial(), second->SharedMaterial());

    // The copy is made on the first request and replaces the shared material of this visual alone;
    // later requests return the same copy.
    const auto own = first->OwnMaterial();
    own->SetColor("_Color", {1, 0, 0});
    EXPECT_EQ(own->ObjectName(), "Wall (Instance)");
    EXPECT_EQ(first->SharedMaterial(), own);
    EXPECT_EQ(first->OwnMaterial(), own);
    EXPECT_EQ(second->SharedMaterial()->GetColor("_Color"), Color(1, 1, 1));
}

TEST(Visual, ShaderAsksOverridesThenMaterialThenGlobals) {
    const TestWorld world;
    const auto material = std::make_shared<Material>();
    const auto box = AddBox({}, material);
    // Gives 0 where nothing is found, so 0 stands for an unknown name. The value has to be a
    // float, or std::get throws.
    const auto resolved = [&](const char* name) {
        const ShaderValue* const value = Picture::Resolve(*box, 0, name);
        return value ? std::get<float>(*value) : 0;
    };
    const char* const declared = "_MonochromeEnabled";  // its default is 1
    ShaderGlobals().SetFloat(declared, 2);
    ShaderGlobals().SetFloat("_Undeclared", 2);
    // A property that the shader declares has a default, and this counts before any global: the
    // answer is 1, not 2. Globals reach only names that are not declared.
    EXPECT_EQ(resolved(declared), 1);
    EXPECT_EQ(resolved("_Undeclared"), 2);
    EXPECT_EQ(resolved("_Unheard"), 0);

    material->SetFloat(declared, 3);
    EXPECT_EQ(resolved(declared), 3);

    Overrides overrides;
    overrides.SetFloat(declared, 4);
    box->SetSlotOverrides(overrides);
    EXPECT_EQ(resolved(declared), 4);
    // Clearing the overrides uncovers the material's 3 again, so they lay over the material and
    // did not change it.
    box->ClearSlotOverrides();
    EXPECT_EQ(resolved(declared), 3);
}

TEST(Material, MixesNumbersAndColoursOfTwoOthers) {
    const TestWorld world;
    Material from;
    Material to;
    to.SetFloat("_Alpha", 0.5f);
    to.SetColor("_Color", {1, 0, 0});
    to.SetTextureScale("_MainTex", {3, 3});
    Material mixed;
    mixed.SetBetween(from, to, 0.5f);
    // A value that a material never set takes part with its default: 1 and 0.5 make 0.75, and
    // white and red make (1, 0.5, 0.5). Texture scales are not mixed, otherwise this one would be
    // (2, 2).
    EXPECT_EQ(mixed.GetFloat("_Alpha"), 0.75f);
    EXPECT_EQ(mixed.GetColor("_Color"), Color(1, 0.5f, 0.5f));
    EXPECT_EQ(mixed.TextureScale("_MainTex"), glm::vec2(1, 1));
}

TEST(Visual, IsSeenWhileAnyCameraSeesIt) {
    TestWorld world;
    const auto first = AddCamera();
    const auto second = AddCamera();
    const auto box = AddBox({0, 0, 5}, std::make_shared<Material>());
    std::string news;
    // News comes only when the sum over the cameras changes. Turning the first camera away is
    // silent while the second still sees the box.
    box->VisibleChangedAsObservable()
        .Subscribe([&](bool isSeen) { news += isSeen ? "seen " : "unseen "; })
        .AddTo(box.Get());

    world.Run();
    EXPECT_EQ(news, "seen ");
    first->Place()->SetEulerAngles({0, 180, 0});
    world.Run();
    EXPECT_EQ(news, "seen ");
    second->Place()->SetEulerAngles({0, 180, 0});
    world.Run();
    EXPECT_EQ(news, "seen unseen ");
    second->Place()->SetEulerAngles({});
    // This frame is needed to report the box as seen again; without it, disabling the box would
    // change nothing that had been told.
    world.Run();
    box->SetEnabled(false);
    world.Run();
    EXPECT_EQ(news, "seen unseen seen unseen ");
}

/// Is gone as soon as anybody looks.
class Shy : public Component, public SightReceiver {
    HOST_TYPE(Shy, Component)

protected:
    // Destroys its own object in the middle of the news, so whoever sends the news must not touch
    // the visual afterwards.
    void OnSeen() override { DestroyNow(Self()); }
};

// A receiver that destroys its visual and an observer that throws both strike in the same frame.
// The frame must still reach its end and tell the other box, and the exception must not come out
// of Run.
TEST(Visual, NewsMayEndItAndMayFail) {
    TestWorld world;
    world.Know<Shy>();
    AddCamera();
    const auto shy = AddBox({0, 0, 5}, std::make_shared<Material>());
    const auto other = AddBox({0, 0, 6}, std::make_shared<Material>());
    shy->Self()->Add<Shy>();
    const auto failing =
        Picture::BeforeCameraAsObservable().Subscribe([] { throw InvalidOperationException("It fails."); });
    world.Run();
    // A Ref turns false once its object is destroyed, even though this variable still exists.
    EXPECT_FALSE(shy);
    EXPECT_TRUE(other->IsVisible());
}

// Layers decide first, then the sort order, then solid before glass. Solid things go from near to
// far, glass from far to near so that it blends over what lies behind it. Thus "front" comes last
// in spite of its order of -5, and "late" follows all things of order 0 although it is near.
TEST(Visual, AreDrawnByLayerOrderQueueAndDistance) {
    TestWorld world;
    PictureSettings::Current().SetSortLayers({"Default", "Front"});
    AddCamera();
    const auto solid = std::make_shared<Material>();
    const auto glass = std::make_shared<Material>();
    glass->SetQueue(DrawQueue::SeenThrough);
    const auto add = [&](const char* name, float distance, const auto& material, int order = 0,
                         const char* layer = "") {
        const auto box = AddBox({0, 0, distance}, material);
        box->SetObjectName(name);
        box->SetSortOrder(order);
        box->SetSortLayer(layer);
        return box;
    };
    add("front", 9, solid, -5, "Front");
    add("late", 2, solid, 1);
    add("glass near", 3, glass);
    add("glass far", 8, glass);
    add("solid far", 7, solid);
    add("solid near", 4, solid);
    const auto group = SceneObject::Create("Group");
    // A group is sorted as one thing by its own place: at 5 it falls between the glass at 8 and at
    // 3, wherever its members lie.
    group->Place()->SetPosition({0, 0, 5});
    group->Add<SortGroup>();
    add("grouped second", 9, glass, 2)->Place()->SetParent(group->Place());
    add("grouped first", 1.5f, glass, 1)->Place()->SetParent(group->Place());
    const auto inner = SceneObject::Create("Inner group", group->Place());
    // Inside the outer group the inner one shares order 1 with "grouped first", and being nearer,
    // at 1 against 1.5, it is drawn after it. The layer and order of its member count only within
    // the inner group.
    inner->Add<SortGroup>()->SetSortOrder(1);
    inner->Place()->SetPosition({0, 0, 1});
    add("inner", 9, glass, -7, "Front")->Place()->SetParent(inner->Place());

    world.Run();
    std::string order;
    for (const DrawnThing& thing : Picture::LastFrame().at(0).things) {
        order += thing.visual->ObjectName() + ", ";
    }
    EXPECT_EQ(order,
              "solid near, solid far, glass far, grouped first, inner, grouped second, glass near, late, front, ");
}

// The using line makes UpdateShape callable from the test, which can then look at the geometry
// without drawing a frame.
struct OpenLine : LineVisual {
    HOST_TYPE(OpenLine, LineVisual)

public:
    using LineVisual::UpdateShape;
};

TEST(LineVisual, ReachesTheWidthsAndColoursOfItsEnds) {
    TestWorld world;
    world.Know<OpenLine>();
    const auto line = SceneObject::Create("Line")->Add<OpenLine>();
    line->SetPoints({{-1, 0, 5}, {0, 0, 5}, {1, 0, 5}});
    line->SetWidth(Curve::Straight(0, 0.1f, 1, 0.3f));
    line->SetColors({{{0, {1, 0, 0}}, {1, {0, 0, 1}}}, {}});
    const Geometry& shape = *line->UpdateShape({});
    // Each point of the line yields two vertices, one for each edge, so the third point owns
    // vertices 4 and 5. Their distance is the width at that end.
    for (const auto& [vertex, width, color] : {std::tuple(0, 0.1f, Color(1, 0, 0)), {4, 0.3f, Color(0, 0, 1)}}) {
        EXPECT_NEAR(glm::distance(shape.positions[vertex], shape.positions[vertex + 1]), width, 1e-5f);
        EXPECT_EQ(shape.colors[vertex], ToBytes(color));
    }
}

TEST(SkinVisual, VerticesFollowBonesAndBlendShapes) {
    const TestWorld world;
    const auto mesh = std::make_shared<Mesh>();
    mesh->SetVertices({{0, 1, 1}, {0, 1, 1}});
    mesh->SetWeights({{{1}, {1}}, {{0, 1}, {0.5f, 0.5f}}});
    // The bind pose takes a vertex into the space of its bone. For the head, (0, 1, 1) becomes (0,
    // 0, 1), the turn by 90 degrees makes it (1, 0, 0), and the head's place lifts it to (1, 1,
    // 0).
    mesh->SetBindPoses({glm::mat4(1), glm::translate(glm::mat4(1), glm::vec3(0, -1, 0))});
    mesh->SetBoneNames({"Root", "Head"});
    mesh->AddBlendShape({"Up", {{0, 0.2f, 0}, {0, 0, 0}}, {}});
    const auto root = SceneObject::Create("Root");
    const auto head = SceneObject::Create("Head", root->Place());
    head->Place()->SetLocalPose({{0, 1, 0}, EulerRotation({0, 90, 0})});
    const auto skin = SceneObject::Create("Skin", root->Place())->Add<SkinVisual>();
    skin->SetMesh(mesh);

    EXPECT_TRUE(IsNear(skin->DeformedVertices()[0], {1, 1, 0}));
    // Half of each bone: the root leaves (0, 1, 1) as it is, the head gives (1, 1, 0), and the
    // middle is (0.5, 1, 0.5).
    EXPECT_TRUE(IsNear(skin->DeformedVertices()[1], {0.5f, 1, 0.5f}));
    // Weights are percentages, so 50 adds half of 0.2. The shape is applied before the bones, and
    // the bounds have to follow it.
    skin->SetShapeWeight(skin->ShapeIndex("Up"), 50);
    EXPECT_TRUE(IsNear(skin->DeformedVertices()[0], {1, 1.1f, 0}));
    EXPECT_TRUE(skin->WorldBounds().Contains({1, 1.1f, 0}));
    // The mesh has a single shape, so 1 is already past the end.
    EXPECT_THROW(skin->SetShapeWeight(1, 50), ArgumentOutOfRangeException);
}

TEST(SkinVisual, FollowsAMeshThatGetsOtherVertices) {
    const TestWorld world;
    const auto mesh = std::make_shared<Mesh>();
    mesh->SetVertices({{0, 0, 0}});
    mesh->SetColors({0xFFFFFFFF});
    mesh->SetWeights({{{1}, {1}}});
    mesh->AddBlendShape({"Nothing", {}, {}});
    const auto skin = SceneObject::Create("Skin")->Add<SkinVisual>();
    skin->SetMesh(mesh);
    EXPECT_EQ(skin->DeformedVertices().size(), 1u);
    // Colours and blend shapes belonged to the one old vertex and go with it. The skin must notice
    // the new count, or reading vertex 99 would go past its old result.
    mesh->SetVertices(std::vector(100, glm::vec3(1, 2, 3)));
    EXPECT_TRUE(mesh->Colors().empty() && mesh->BlendShapes().empty());
    EXPECT_TRUE(IsNear(skin->DeformedVertices().at(99), {1, 2, 3}));
}

TEST(Picture, DrawsAtMost1023AtOnceFromCopies) {
    TestWorld world;
    const auto camera = AddCamera();
    const auto material = std::make_shared<Material>();
    std::vector<glm::mat4> places(1024, glm::mat4(1));
    // The limit is checked at the call itself, not when the frame is drawn: 1024 is one too many.
    EXPECT_THROW(Picture::DrawMany(BoxMesh(), 0, material, places), ArgumentOutOfRangeException);
    Overrides overrides;
    overrides.SetVectors("_BaseColor", std::vector(1023, glm::vec4(0.5f)));
    Picture::DrawMany(BoxMesh(), 0, material, std::span(places).first(1023), overrides);
    // Changing both the places and the overrides between the call and the frame shows that
    // DrawMany keeps copies; the frame below still has the old values.
    std::ranges::fill(places, glm::mat4(7));
    overrides.Clear();

    world.Run();
    const auto& things = Picture::LastFrame().at(0).things;
    ASSERT_EQ(things.size(), 1u);
    EXPECT_EQ(things[0].many->places, std::vector(1023, glm::mat4(1)));
    EXPECT_TRUE(things[0].many->overrides.Find("_BaseColor"));
    // A call counts for one frame only and has to be repeated to stay on the picture.
    world.Run();
    EXPECT_TRUE(Picture::LastFrame().at(0).things.empty());

    // This mask leaves out just the lowest layer, the one these boxes are drawn on when no other
    // is given.
    camera->SetMask(~1u);
    Picture::DrawMany(BoxMesh(), 0, material, std::span(places).first(1));
    world.Run();
    EXPECT_TRUE(Picture::LastFrame().at(0).things.empty()) << "The camera does not draw their layer.";
}

TEST(Camera, KnowsWhatLiesWhereOnItsScreen) {
    const TestWorld world;
    const auto camera = AddCamera();
    camera->SetEnabled(false);
    camera->SetFieldOfView(90);
    // Half of the view's width at depth 2 is 2 * 1280 / 720 = 3.556, so 1 to the right lies
    // 0.140625 past the middle. The third number is the depth, negative behind the camera.
    EXPECT_TRUE(IsNear(camera->ToViewport({1, 0, 2}), {0.640625f, 0.5f, 2}));
    EXPECT_EQ(camera->ToViewport({0, 0, -1}).z, -1);
    EXPECT_TRUE(IsNear(camera->ScreenToWorld({640, 360}, 3), {0, 0, 3}));
}

}  // namespace
}  // namespace Host
