/*
 * Walks a capsule against walls, corners, slopes and stairs and checks where it ends up. The
 * fixture lays the floor and shapes the figure, Box adds obstacles, and WalkFrom puts the figure
 * at a start and moves it frame by frame. Nothing here runs the world: a Move acts at once, so the
 * place can be read right after it.
 */
#include "host/physics/CapsuleMover.h"

#include "TestWorld.h"
#include "host/base/Math.h"
#include "host/objects/SceneObject.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

// A figure of radius 0.3 and height 1.8 whose transform stands at its feet, on a floor of 10 by 10.
class Mover : public testing::Test {
protected:
    Mover() {
        Box({0, -0.5f, 0}, {10, 1, 10});
        mover->SetRadius(0.3f);
        mover->SetHeight(1.8f);
        mover->SetCentre({0, 0.9f, 0});
    }
    static Ref<Transform> Box(const glm::vec3& position, const glm::vec3& size) {
        const auto box = SceneObject::Create("Box")->Add<Collider>();
        box->Place()->SetPosition(position);
        box->SetSize(size);
        return box->Place();
    }

    // Two seconds of walking, with the weight of a body that stands.
    glm::vec3 WalkFrom(const glm::vec3& start, const glm::vec3& velocity) {
        mover->Place()->SetPosition(start);
        for (int frame = 0; frame < 100; ++frame) {
            // 100 moves of 0.02 s each. The 4 mm downwards in every one of them keep the figure on
            // the floor.
            mover->Move((velocity + glm::vec3(0, -0.2f, 0)) * 0.02f);
        }
        return mover->Place()->Position();
    }

    // Declared before the mover, whose initialiser already creates an object.
    TestWorld world;
    Ref<CapsuleMover> mover = SceneObject::Create("Figure")->Add<CapsuleMover>();
};

TEST_F(Mover, StopsAtWallsAndSlidesAlongThem) {
    Box({1.5f, 1, 0}, {1, 2, 10});
    // The wall's face is at 1; the radius of 0.3 and a skin of 0.02 leave 0.68.
    EXPECT_NEAR(WalkFrom({0, 0, 0}, {1, 0, 0}).x, 0.68f, 0.01f);
    const glm::vec3 end = WalkFrom({0, 0, 0}, {1, 0, 1});
    EXPECT_NEAR(end.x, 0.68f, 0.01f);
    EXPECT_NEAR(end.z, 2, 0.01f);
    EXPECT_NEAR(end.y, 0.02f, 0.004f) << "its skin above the floor";
}

// Whoever follows its moves, as a camera does, would otherwise come nearer to the wall with each of them.
TEST_F(Mover, IsNotPushedOutOfAWallAfterTheMoveThatLedAlongIt) {
    Box({1.5f, 1, 0}, {1, 2, 10});
    for (const float degrees : {0.1f, 0.5f, 1.0f, 3.0f, 30.0f}) {
        mover->Place()->SetPosition({0.67f, 0, -4});
        mover->Move({0, -0.1f, 0});
        const glm::vec3 step = AxisRotation(degrees, Axis::Up) * glm::vec3(0, 0, 0.023f);
        float pushed = 0;
        for (int frame = 0; frame < 250; ++frame) {
            mover->Move(step + glm::vec3(0, -0.003f, 0));
            const glm::vec3 end = mover->Place()->Position();
            // A move by nothing still pushes the figure away from what it is too near to, so a
            // change of x here is a push that the move before left over.
            mover->Move({0, 0, 0});
            pushed += std::abs(mover->Place()->Position().x - end.x);
        }
        EXPECT_LT(pushed, 0.001f) << degrees << " degrees";
        EXPECT_GT(mover->Place()->Position().z, 0.5f);
    }
}

TEST_F(Mover, StaysInACornerOfWalls) {
    Box({1.5f, 1, 0}, {1, 2, 10});
    Box({0, 1, 1.5f}, {10, 2, 1});
    const glm::vec3 end = WalkFrom({0, 0, 0}, {2, 0, 1});
    EXPECT_NEAR(end.x, 0.68f, 0.01f);
    EXPECT_NEAR(end.z, 0.68f, 0.01f);
}

// Otherwise the view of whoever holds his stick there would tremble.
TEST_F(Mover, StandsStillInAWideCorner) {
    Box({0, 1, 1.5f}, {10, 2, 1});
    const Ref<Transform> side = Box({1.5f, 1, 0}, {1, 2, 10});
    for (const float degrees : {2.0f, 30.0f}) {
        side->SetEulerAngles({0, -degrees, 0});
        const glm::vec3 velocity(1, 0, 1);
        const glm::vec3 end = WalkFrom({0, 0, 0}, velocity);
        mover->Move(velocity * 0.02f);
        EXPECT_LT(glm::distance(mover->Place()->Position(), end), 1e-4f) << degrees << " degrees";
    }
}

TEST_F(Mover, ClimbsStepsAndSlopesUpToALimit) {
    struct Case {
        std::string_view name;
        glm::vec3 centre;
        glm::vec3 size;
        float tilt;
        glm::vec3 end;
    };
    // The first step's top is at 0.25, with the skin 0.27. On the slope of 30 degrees the centre
    // of the capsule's lower ball is 0.1 + 0.3 + 0.02 = 0.42 from the middle of the slab, so the
    // feet are at 0.42 / cos 30 - 0.3 = 0.185. What is too high or too steep leaves the figure
    // down on the floor.
    const Case cases[] = {
        {"step of 0.25", {2.5f, 0, 0}, {3, 0.5f, 4}, 0, {2, 0.27f, 0}},
        {"step of 0.4", {2.5f, 0, 0}, {3, 0.8f, 4}, 0, {0.68f, 0.02f, 0}},
        {"slope of 30 degrees", {2, 0, 0}, {6, 0.2f, 4}, 30, {2, 0.185f, 0}},
        {"slope of 60 degrees", {2, 0, 0}, {6, 0.2f, 4}, 60, {1.7f, 0.02f, 0}},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.name);
        const Ref<Transform> obstacle = Box(test.centre, test.size);
        obstacle->SetEulerAngles({0, 0, test.tilt});
        const glm::vec3 end = WalkFrom({0, 0, 0}, {1, 0, 0});
        EXPECT_LT(glm::distance(end, test.end), 0.01f) << end.x << ", " << end.y;
        obstacle->Self()->SetActive(false);
    }
}

TEST_F(Mover, RunsUpStairs) {
    for (int step = 1; step <= 8; ++step) {
        const float height = 0.2f * static_cast<float>(step);
        // Each box begins 0.3 further on and is 0.2 higher than the last. The top of the eighth is
        // at 1.6, and the skin makes it 1.62.
        Box({3 + 0.3f * static_cast<float>(step), height / 2, 0}, {6, height, 2});
    }
    EXPECT_NEAR(WalkFrom({-1.5f, 0, 0}, {3, 0, 0}).y, 1.62f, 0.01f);
}

TEST_F(Mover, StandsOnTheFloorButNotBeyondItsEdge) {
    WalkFrom({4, 0, 0}, {0, 0, 0});
    EXPECT_TRUE(mover->IsGrounded());
    mover->Move({0, 0.1f, 0});
    EXPECT_FALSE(mover->IsGrounded());
    WalkFrom({4, 0, 0}, {1, 0, 0});
    EXPECT_FALSE(mover->IsGrounded());
    // The floor ends at 5 and the walk leads towards 6, so the steady pull downwards takes it
    // below the floor.
    EXPECT_LT(mover->Place()->Position().y, 0);
}

TEST_F(Mover, GetsOutOfWhatItWasPutInto) {
    Box({1.5f, 1, 0}, {1, 2, 10});
    Box({0, 0.5f, 3}, {2, 2, 1})->Self()->Get<Collider>()->SetIsTrigger(true);
    mover->Place()->SetPosition({0.9f, 0, 0});
    // It was put 0.2 deep into the wall, and a move by nothing is enough to bring it out.
    mover->Move({0, 0, 0});
    EXPECT_NEAR(mover->Place()->Position().x, 0.68f, 0.01f);
    const auto own = SceneObject::Create("Bag", mover->Place())->Add<Collider>();
    EXPECT_NEAR(WalkFrom({0, 0, 2}, {0, 0, 1}).z, 4, 0.01f) << "triggers and its own things do not stop it";
}

}  // namespace
}  // namespace Host
