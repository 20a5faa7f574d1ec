/*
 * Drives a PathWalker over ground made of box colliders and checks both the ways it finds and how
 * it walks them. The fixture Ways supplies a floor, a wall and a walker. Tests add boxes, which
 * become part of the ground, or obstacles, which close parts of it, then set a destination and run
 * frames. A new destination has its path at once, so many tests ask for the distance before any
 * frame has run. The last test does without the fixture and loads its ground from a scene.
 */
#include "host/navigation/PathWalker.h"

#include "TestWorld.h"
#include "host/base/Math.h"
#include "host/content/Scenes.h"
#include "host/frame/Worker.h"
#include "host/navigation/Navigation.h"
#include "host/navigation/PathObstacle.h"
#include "host/navigation/WalkableGround.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Body.h"
#include "host/physics/Collider.h"

#include <gtest/gtest.h>

#include <random>

namespace Host {
namespace {

// A floor of 10 by 10 at height 0, with a wall at x = 0 from z = -5 to 3.
class Ways : public testing::Test {
protected:
    Ways() {
        Box("Floor", {0, -0.5f, 0}, {10, 1, 10});
        Box("Wall", {0, 1, -1}, {0.2f, 2, 8});
        ground->Add<WalkableGround>();
        walker->Place()->SetPosition({-4, 0, 0});
    }
    // The box becomes a child of the ground object, and that is what makes its collider part of
    // the ground, even when a test adds it later.
    Ref<SceneObject> Box(std::string name, const glm::vec3& position, const glm::vec3& size) {
        const auto box = SceneObject::Create(std::move(name), ground->Place());
        box->Place()->SetPosition(position);
        box->Add<Collider>()->SetSize(size);
        return box;
    }

    // Runs frames of 0.02 seconds. Adding 0.5 rounds to the nearest count, so that a product just
    // below a whole number does not lose a frame.
    void Walk(float seconds) { world.Run(static_cast<int>(seconds * 50 + 0.5f), 0.02); }

    // The world has to come first: members are created in this order, and the objects below need
    // it.
    TestWorld world;
    Ref<SceneObject> ground = SceneObject::Create("Ground");
    Ref<PathWalker> walker = SceneObject::Create("Walker")->Add<PathWalker>();
};

TEST_F(Ways, LeadRoundWalls) {
    EXPECT_EQ(walker->RemainingDistance(), 0);
    walker->SetDestination({4, 0, 0});
    EXPECT_TRUE(walker->HasPath());
    // The straight line would be 8 long. By the end of the wall at z = 3 it is 5 + 5 = 10, and the
    // clearance that the walker keeps adds a little.
    EXPECT_GT(walker->RemainingDistance(), 10);
    EXPECT_LT(walker->RemainingDistance(), 11);
    EXPECT_GT(walker->SteeringTarget().z, 3);
    EXPECT_NEAR(walker->PathEnd().x, 4, 0.01f);

    Walk(5);
    EXPECT_NEAR(walker->Place()->Position().x, 4, 0.01f);
    EXPECT_NEAR(walker->Place()->Position().y, 0, 0.001f);
    EXPECT_EQ(walker->RemainingDistance(), 0);
    EXPECT_EQ(walker->Velocity(), glm::vec3(0));
}

TEST_F(Ways, EndWhereNobodyGetsFurther) {
    const auto barrier = SceneObject::Create("Barrier")->Add<PathObstacle>();
    barrier->Place()->SetPosition({0, 1, 4});
    // Covers z from 2.5 to 5.5 and so closes the gap between the end of the wall at 3 and the edge
    // of the floor at 5. The path then ends on the walker's side, at negative x.
    barrier->SetSize({1, 2, 3});
    walker->SetDestination({4, 0, 0});
    EXPECT_LT(walker->PathEnd().x, 0);

    barrier->SetEnabled(false);
    // The destination is not set again. A path that exists must follow the change within one
    // frame, whether the obstacle is switched or moved, as below to z = 14, off the floor.
    world.Run(1, 0.02);
    EXPECT_NEAR(walker->PathEnd().x, 4, 0.01f);
    barrier->SetEnabled(true);
    world.Run(1, 0.02);
    EXPECT_LT(walker->PathEnd().x, 0);
    barrier->Place()->SetPosition({0, 1, 14});
    world.Run(1, 0.02);
    EXPECT_NEAR(walker->PathEnd().x, 4, 0.01f);
}

TEST_F(Ways, GetShorterSoonAfterSomethingLeavesThem) {
    const auto cart = SceneObject::Create("Cart")->Add<PathObstacle>();
    cart->SetSize({1, 2, 6});
    // The cart covers z from -1 to 5, up to the edge of the floor, so the way from x = 1 to 4 has
    // to go round its other end.
    cart->Place()->SetPosition({2.5f, 1, 2});
    walker->Place()->SetPosition({1, 0, 2});
    // At speed 0 the walker stays where it is, so the remaining distance changes only when the
    // path does.
    walker->SetSpeed(0);
    walker->SetDestination({4, 0, 2});
    EXPECT_GT(walker->RemainingDistance(), 5);
    cart->Place()->SetPosition({-2.5f, 1, 2});
    Walk(1);
    EXPECT_NEAR(walker->RemainingDistance(), 3, 0.05f);
    // A hundred steps of 0.05 take the cart from x = -2.5 back to 2.5. Each step is small, but
    // together they must still be noticed.
    for (int frame = 0; frame < 100; ++frame) {  // it comes back slowly
        cart->Place()->Translate({0.05f, 0, 0});
        world.Run(1, 0.02);
    }
    EXPECT_GT(walker->RemainingDistance(), 5);
}

// The way to the point behind it leads over the side that turns away.
TEST_F(Ways, LeadRoundTurnedObstacles) {
    const auto beam = SceneObject::Create("Beam")->Add<PathObstacle>();
    beam->Place()->SetPosition({-3, 0, -2});
    beam->Place()->SetEulerAngles({0, 45, 0});
    beam->SetSize({4, 1, 0.2f});
    const glm::vec3 alongX = beam->Place()->Right();
    // The beam reaches 2 to either side along its own x axis but is only 0.2 thick, so 1.5 along
    // that axis is blocked and 1.5 across it is free. Turned the wrong way, it would give the
    // opposite answers.
    EXPECT_FALSE(Navigation::Nearest(beam->Place()->Position() + alongX * 1.5f, 0.2f));
    EXPECT_TRUE(Navigation::Nearest(beam->Place()->Position() + beam->Place()->Forward() * 1.5f, 0.2f));
}

TEST_F(Ways, LeaveOutTheInsideOfWhatIsSolid) {
    Box("House", {-3, 1.5f, 0}, {3, 3, 3});
    const auto nearest = Navigation::Nearest({-3, 0, 0}, 3);
    ASSERT_TRUE(nearest);
    // The house reaches 1.5 from its middle to each side, so a point on or outside its walls has a
    // sum of at least 1.5. A smaller one would be on the floor inside.
    EXPECT_GT(std::abs(nearest->x + 3) + std::abs(nearest->z), 1.5f);
}

// In such a frame it passes the corner, and the straight line to where it gets leads through the house.
TEST_F(Ways, LeadRoundCornersInLongFramesToo) {
    Box("Field", {0, -0.5f, 0}, {20, 1, 20});
    Box("House", {-5.9f, 1, 6}, {4.2f, 2, 0.9f})->Place()->SetEulerAngles({0, 87, 0});
    for (const float x : {-4.0f, -3.0f, -2.0f}) {
        walker->Warp({x, 0, 4});
        walker->SetSpeed(4);
        walker->SetDestination({-6.7f, 0, 5});
        // At speed 4, a frame of 0.04 seconds covers up to 0.16. The 200 frames give it 8 seconds,
        // and a path that is left after that means that it got stuck.
        world.Run(200, 0.04);
        EXPECT_FALSE(walker->HasPath()) << "it is still at " << walker->Place()->Position().z;
    }
}

// Where its way bends, four parts of the mesh meet.
TEST_F(Ways, LeadOnFromEachCornerInShortFramesToo) {
    ground->Place()->Child("Wall")->Self()->SetActive(false);
    Box("Field", {0, -0.5f, 0}, {20, 1, 20});
    Box("Cart", {1, 1, -0.4f}, {1.5f, 2, 1})->Place()->SetEulerAngles({0, 72, 0});
    Box("Shed", {4.4f, 1, -4.8f}, {5, 2, 1.3f})->Place()->SetEulerAngles({0, 62.1f, 0});
    Box("Hut", {6.9f, 1, 0}, {4, 2, 1.5f})->Place()->SetEulerAngles({0, 216, 0});
    walker->Warp({6, 0, -6});
    walker->SetSpeed(1.8f);
    walker->SetDestination({-1, 0, 3});
    // A frame covers only about 0.012 here. All 2000 together allow almost 25, about twice the
    // straight distance, so there is time enough for the detours.
    world.Run(2000, 0.0069);
    EXPECT_FALSE(walker->HasPath());
}

// The mesh consists of tiles, and not all of them can change at once.
TEST_F(Ways, LeadRoundALongFenceAndManyPosts) {
    Box("Field", {0, -0.5f, 60}, {100, 1, 100});
    std::vector<glm::vec3> posts;
    for (int i = 0; i < 100; ++i) {
        // These are whole numbers, so the division drops the rest: post 37 stands in column 7 and
        // row 3, at x = 25 and z = 45.
        posts.emplace_back(i % 10 * 10 - 45, 0, i / 10 * 10 + 15);
        SceneObject::Create("Post")->Add<PathObstacle>()->Place()->SetPosition(posts.back());
    }
    const auto fence = SceneObject::Create("Fence")->Add<PathObstacle>();
    fence->Place()->SetPosition({0, 0, 60});
    fence->SetSize({30, 2, 1});

    const auto isFree = [](const glm::vec3& place) { return Navigation::Nearest(place, 0.4f).has_value(); };
    // No frame has run since the posts were made, so the query itself must see to it that all the
    // tiles are up to date.
    EXPECT_EQ(std::ranges::count_if(posts, isFree), 0);
    walker->Warp({0, 0, 57});
    walker->SetDestination({0, 0, 63});
    // Straight through the fence it would be 6. The fence reaches 15 to either side, so going
    // round it takes more than 30.
    EXPECT_GT(walker->RemainingDistance(), 30);
}

TEST_F(Ways, AreKnownToThoseWhoStandStill) {
    walker->SetSpeed(0);
    walker->SetDestination({4, 0, 0});
    Walk(1);
    EXPECT_EQ(walker->Place()->Position(), glm::vec3(-4, 0, 0));
    EXPECT_GT(walker->SteeringTarget().z, 3);

    // Somebody else walks it, as a companion's mover does.
    walker->SetEnabled(false);
    walker->Place()->SetPosition({1, 0, 4});
    // Switching the walker off and on drops its path, and the next one starts from where it was
    // put meanwhile. From (1, 4) to (4, 0) that is 5, with no wall between.
    walker->SetEnabled(true);
    EXPECT_FALSE(walker->HasPath());
    walker->SetDestination({4, 0, 0});
    EXPECT_LT(glm::distance(walker->SteeringTarget(), {4, 0, 0}), 0.01f);
    EXPECT_NEAR(walker->RemainingDistance(), 5, 0.01f);
}

TEST_F(Ways, StayOnTheGroundThatTheMaskAllows) {
    const auto dream = SceneObject::Create("Dream");
    dream->Add<WalkableGround>();
    dream->Add<GroundArea>()->SetArea(3);
    const auto floor = SceneObject::Create("Floor", dream->Place())->Add<Collider>();
    floor->SetSize({10, 1, 10});
    floor->Place()->SetPosition({0, -0.5f, 0});

    // The mask has one bit for each area. 3 allows areas 0 and 1, which includes the real floor
    // but not the dream in area 3. 10 is 8 + 2 and allows the dream, whose floor lies in the same
    // place without a wall, so the way is the straight 8.
    walker->SetAreaMask(3);
    walker->SetDestination({4, 0, 0});
    EXPECT_GT(walker->RemainingDistance(), 10) << "the real floor has a wall";
    walker->SetAreaMask(10);
    walker->SetDestination({4, 0, 0});
    EXPECT_NEAR(walker->RemainingDistance(), 8, 0.01f);
    // This ground has no colliders and so offers nothing to stand on. Mask 4 allows area 2 alone,
    // where there is no floor, and the distance becomes infinite instead of 0, which would look
    // like having arrived.
    SceneObject::Create("Void")->Add<WalkableGround>();
    walker->SetAreaMask(4);
    walker->SetDestination({4, 0, 0});
    EXPECT_TRUE(walker->IsPathInvalid());
    EXPECT_FALSE(walker->IsOnGround());
    EXPECT_EQ(walker->RemainingDistance(), std::numeric_limits<float>::infinity());
}

TEST_F(Ways, AreFoundAsSoonAsThereIsGround) {
    ground->SetActive(false);
    walker->SetDestination({-4, 0, 4});
    EXPECT_TRUE(walker->IsPathInvalid());
    // The walker keeps a destination that it could not reach and tries again by itself, so nothing
    // sets it anew here.
    ground->SetActive(true);
    world.Run(1, 0.02);
    EXPECT_FALSE(walker->IsPathInvalid());
    EXPECT_NEAR(walker->RemainingDistance(), 4, 0.1f);
}

TEST_F(Ways, AreWalkedAsTheWalkerIsTold) {
    walker->SetStoppingDistance(1);
    walker->SetDestination({-4, 0, -4});
    Walk(0.2f);
    // After 0.2 seconds it is still speeding up by 8 per second, which gives 1.6, and turning by
    // 120 degrees per second, which gives 24. The destination lies behind it, so neither is
    // finished yet.
    EXPECT_NEAR(glm::length(walker->Velocity()), 8 * 0.2f, 0.01f);
    EXPECT_NEAR(walker->Place()->EulerAngles().y, 120 * 0.2f, 0.5f);
    walker->SetIsStopped(true);
    // Stopping alone keeps the velocity, so it is set to zero as well to hold the walker in place
    // at once. The desired velocity still tells how fast it would go.
    walker->SetVelocity({0, 0, 0});
    const glm::vec3 stopped = walker->Place()->Position();
    Walk(0.2f);
    EXPECT_EQ(walker->Place()->Position(), stopped);
    EXPECT_NEAR(glm::length(walker->DesiredVelocity()), 3.5f, 0.01f);
    walker->SetIsStopped(false);
    Walk(4);
    EXPECT_NEAR(walker->RemainingDistance(), 1, 0.02f);

    // A warp puts the walker onto the nearest ground, here from height 0.5 down to 0, and drops
    // the path. It fails where no ground is near.
    EXPECT_TRUE(walker->Warp({4, 0.5f, 4}));
    EXPECT_FALSE(walker->HasPath());
    EXPECT_LT(glm::distance(walker->Place()->Position(), {4, 0, 4}), 0.01f);
    EXPECT_FALSE(walker->Warp({40, 0, 4}));
}

// Whoever waits until the distance is short enough would wait for ever if rounding left the walker a hair outside.
TEST_F(Ways, EndWithinTheStoppingDistanceHoweverLongTheFramesAre) {
    // Without a seed it yields the same numbers in each run, so a failing way can be repeated.
    std::minstd_rand random;
    const auto between = [&](float least, float most) {
        return Lerp(least, most, static_cast<float>(random() % 1000) / 1000);
    };
    walker->SetSpeed(1);
    walker->SetStoppingDistance(0.8f);
    for (int way = 0; way < 500; ++way) {
        // All of these lie on the walker's side of the wall, at most about 11 apart, so 20 seconds
        // at speed 1 are plenty. Each way starts where the last one ended.
        walker->SetDestination({between(-5, -1), 0, between(-5, 5)});
        for (float left = 20; left > 0 && walker->RemainingDistance() > walker->StoppingDistance();) {
            const float seconds = between(0.005f, 0.1f);
            world.Run(1, seconds);
            left -= seconds;
        }
        ASSERT_LE(walker->RemainingDistance(), walker->StoppingDistance()) << "on way " << way;
    }
}

TEST_F(Ways, LeadPastOthersAndNeverIntoThem) {
    const auto other = SceneObject::Create("Other")->Add<PathWalker>();
    const auto send = [](const Ref<PathWalker>& one, const glm::vec3& start, const glm::vec3& end) {
        // The warp has to come before the destination, since it drops the path.
        one->Warp(start);
        one->SetSpeed(1);
        one->SetStoppingDistance(0.8f);
        one->SetDestination(end);
    };
    send(walker, {-2, 0, -2}, {-2, 0, 3});
    send(other, {-2, 0, -4}, {-2, 0, 3});
    Walk(4);
    EXPECT_NEAR(glm::length(other->Velocity()), 1, 0.01f);
    // The walker stops after about 4 seconds, 0.8 before the end. The other has the same
    // destination and needs about 6, so by now it has come up to somebody who stands in its way.
    Walk(3);
    EXPECT_GT(glm::distance(walker->Place()->Position(), other->Place()->Position()), 0.6f);

    const std::tuple<glm::vec3, glm::vec3, glm::vec3> cases[] = {
        {{2.2f, 0, 4}, {1.9f, 0, 1}, {2.2f, 0, -2}},  // along the edge between two polygons of the mesh
        {{3, 0, 4}, {0.45f, 0, 3.7f}, {-3, 0, 3}},    // between somebody and the end of the wall
    };
    for (const auto& [start, inTheWay, end] : cases) {
        other->Warp(inTheWay);
        send(walker, start, end);
        Walk(8);
        EXPECT_LE(walker->RemainingDistance(), 0.8f) << start.x;
    }

    Box("Barrier", {-2.9f, 1, 0}, {4, 2, 6});  // the way between it and the wall has room for only one
    send(walker, {-0.5f, 0, -4}, {-0.5f, 0, 4});
    send(other, {-0.5f, 0, 4}, {-0.5f, 0, -4});
    Walk(9);
    // They started 8 apart and had to change places in a passage 0.8 wide. If each stops 0.8
    // before its end, they are 6.4 apart the other way round, whereas two that block each other
    // stay below 6.
    EXPECT_GT(walker->Place()->Position().z - other->Place()->Position().z, 6);
}

// The other one stands beyond the end of the way, exactly ahead: either side would do.
TEST_F(Ways, BendGentlyPastOthers) {
    SceneObject::Create("Other")->Add<PathWalker>()->Warp({-2, 0, 3.3f});
    walker->Warp({-2.07f, 0, -2});
    walker->SetSpeed(1);
    walker->SetDestination({-2, 0, 3});
    float sharpest = 0;  // in degrees
    for (glm::vec3 last(0); walker->RemainingDistance() > 0.1f; last = walker->Velocity()) {
        Walk(0.02f);
        // Compares the directions of two successive frames. The first frame has no earlier
        // direction, and the angle to a zero vector would mean nothing.
        sharpest = std::max(sharpest, last == glm::vec3(0) ? 0 : Angle(last, walker->Velocity()));
    }
    EXPECT_LT(sharpest, 5);
}

// The second floor lies 0.13 higher than the first, which no multiple of the mesh's fineness meets.
TEST_F(Ways, FollowTheSurfaceExactly) {
    Box("Step", {-4, -0.435f, 3}, {2, 1.13f, 2});
    walker->SetDestination({-4, 0, 3});
    Walk(3);
    EXPECT_NEAR(walker->Place()->Position().y, 0.13f, 0.001f);
    const auto nearest = Navigation::Nearest({-4, 1, 3}, 1);
    ASSERT_TRUE(nearest);
    EXPECT_NEAR(nearest->y, 0.13f, 0.001f);
    // The top of the step is at -0.435 + 1.13 / 2 = 0.13, which is 0.87 below the point asked for.
    // A reach of 1 finds it and one of 0.8 does not.
    EXPECT_FALSE(Navigation::Nearest({-4, 1, 3}, 0.8f));

    // The book lies on the step and its top is at 0.18. Its body makes it a movable thing, so it
    // must not raise the ground.
    Box("Book", {-4, 0.155f, 3}, {0.5f, 0.05f, 0.5f})->Add<Body>()->SetIsKinematic(true);
    EXPECT_NEAR(Navigation::Nearest({-4, 1, 3}, 1)->y, 0.13f, 0.001f) << "a loose thing is no ground";
}

// A flight of four steps onto a landing. The mesh cuts across the uppermost ones.
TEST_F(Ways, LeadOverStairsAndNotThroughThem) {
    for (int i = 1; i <= 8; ++i) {
        // The heights are 0.25, 0.5, 0.75 and 1, and the boxes from the fifth on stay at 1 and
        // form the landing.
        const float height = 0.25f * static_cast<float>(std::min(i, 4));
        Box("Step", {-3, height / 2, 0.5f * static_cast<float>(i) - 3.25f}, {2, height, 0.5f});
    }
    // Step 4 covers z from -1.5 to -1, so this point near its front edge must be at its full
    // height of 1, not on a slope that cuts the edge off.
    EXPECT_NEAR(Navigation::Nearest({-3.65f, 1, -1.4f}, 1)->y, 1, 0.001f);
}

// A worker builds the mesh while the scene loads. By the time of the first walk, a gate has opened.
TEST(WaysOfALoadedScene, AreThoseOfItsFirstWalk) {
    const TestContent content{
        {"project.json", R"({"scenes": ["Yard"]})"},
        {"scenes/Yard.json", R"({"$objects": [{"$components": [{"$type": "WalkableGround"}], "$children": [
            {"$position": [0, -0.5, 0], "$components": [{"$type": "Collider", "m_size": [10, 1, 10]}]},
            {"$position": [0, 1, -1], "$components": [{"$type": "Collider", "m_size": [0.2, 2, 8]}]}]}]})"}};
    for (const bool isOpen : {false, true}) {
        TestWorld world(content);
        Assets::SetLoadBudget(6);
        const auto load = Scenes::LoadAsync("Yard");
        for (int frame = 0; frame < 1000 && !load.IsDone(); ++frame) {
            // Waits for the worker before each frame, so the number of frames that loading takes
            // does not depend on how fast the worker is. The limit of 1000 keeps a load that hangs
            // from blocking the test.
            FinishWork();
            world.Run(1, 0.02);
        }
        // The second child is the wall. It is switched off after the mesh was built and no frame
        // follows, so the first path has to take the change into account by itself.
        load.Result().Roots().at(0)->Place()->Children()[1]->Self()->SetActive(!isOpen);
        const auto walker = SceneObject::Create("Walker")->Add<PathWalker>();
        walker->Place()->SetPosition({-4, 0, 0});
        walker->SetDestination({4, 0, 0});
        // Without the wall the way is 8 long and round it more than 10, so 9 tells the two apart.
        EXPECT_EQ(walker->RemainingDistance() < 9, isOpen);
    }
}

}  // namespace
}  // namespace Host
