/*
 * Checks that a visual's own material is separate from the one it shared, and that a camera
 * converts between world, viewport and screen, even while it is disabled.
 */
#include "TestWorld.h"

#include "PictureFixtures.h"
#include "host/picture/Picture.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

TEST(Visual, OwnMaterialIsACopyThatOthersDoNotSee) {
    const TestWorld world;
    const auto wall = std::make_shared<Material>();
    wall->SetObjectName("Wall");
    const auto first = AddBox({}, wall);
    const auto second = AddBox({}, wall);
    EXPECT_EQ(first->SharedMaterial(), second->SharedMaterial());

    const auto own = first->Material();
    own->SetColor("_Color", {1, 0, 0});
    // The first call put the copy in the place of the shared material, so a second call returns
    // the same copy instead of making another.
    EXPECT_EQ(own->ObjectName(), "Wall (Instance)");
    EXPECT_EQ(first->SharedMaterial(), own);
    EXPECT_EQ(first->Material(), own);
    EXPECT_EQ(second->SharedMaterial()->GetColor("_Color"), Color(1, 1, 1));
}

TEST(Camera, KnowsWhatLiesWhereOnItsScreen) {
    const TestWorld world;
    const auto camera = AddCamera();
    camera->SetEnabled(false);
    camera->SetFieldOfView(90);
    const auto near = [](const glm::vec3& a, const glm::vec3& b) { return glm::distance(a, b) < 1e-5f; };
    // At 90 degrees and depth 2 the view is 2 high to each side and 2 * 1280 / 720 = 3.556 wide,
    // so x = 0.5 + 1 / 7.111 = 0.640625.
    EXPECT_TRUE(near(camera->ToViewport({1, 0, 2}), {0.640625f, 0.5f, 2}));
    EXPECT_EQ(camera->ToViewport({0, 0, -1}).z, -1);
    EXPECT_TRUE(near(camera->ScreenToWorld({640, 360}, 3), {0, 0, 3}));
}

}  // namespace
}  // namespace Host
