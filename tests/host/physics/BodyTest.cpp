/*
 * Lets bodies fall, strike, roll, sleep and turn, and compares the outcome with what can be worked
 * out by hand. Step runs frames of 0.02 s, each one physics step long, so ten steps are 0.2 s; the
 * drawing test runs frames of 1/90 s instead. A collider without a body stands still as floor or
 * wall, and colliders below an object with a body move as its parts. Tests that go in rounds
 * destroy their bodies after each, so that the next round finds the floor empty.
 */
#include "host/physics/Body.h"

#include "TestWorld.h"
#include "host/base/Errors.h"
#include "host/base/Math.h"
#include "host/frame/FrameLoop.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"

#include <gtest/gtest.h>

#include <functional>
#include <numbers>
#include <random>

namespace Host {
namespace {

class Bodies : public testing::Test {
protected:
    static Ref<Collider> Box(const glm::vec3& position, const glm::vec3& size, const Ref<Transform>& parent = nullptr) {
        const auto box = SceneObject::Create("Box", parent)->Add<Collider>();
        box->Place()->SetLocalPosition(position);
        box->SetSize(size);
        return box;
    }
    // On a floor whose top is at 0, its centre comes to rest at 0.1.
    static Ref<Body> Cube(const glm::vec3& position) { return Box(position, {0.2f, 0.2f, 0.2f})->Self()->Add<Body>(); }
    void Step(int steps = 1) { world.Run(steps, 0.02); }

    TestWorld world;
};

TEST_F(Bodies, FallAndComeToRest) {
    const auto floor = Box({0, -0.5f, 0}, {10, 1, 10});
    const auto cube = Cube({0, 0.5f, 0});
    Step(10);
    EXPECT_NEAR(cube->Velocity().y, -9.81f * 0.2f, 1e-3f);
    EXPECT_FALSE(cube->IsAsleep());
    Step(60);
    EXPECT_NEAR(cube->Position().y, 0.1f, 1e-3f);
    EXPECT_TRUE(cube->IsAsleep());
    cube->SetIsKinematic(true);
    EXPECT_TRUE(cube->IsAsleep());
    Step();
    EXPECT_TRUE(cube->IsAsleep());
    cube->SetIsKinematic(false);
    Step(60);
    EXPECT_TRUE(cube->IsAsleep());

    // A sleeping body must be woken when its support goes, or it would hang in the air.
    floor->SetEnabled(false);
    Step(10);
    EXPECT_FALSE(cube->IsAsleep());
    EXPECT_LT(cube->Position().y, 0);
}

TEST_F(Bodies, FallWhenTheBodyBelowIsGone) {
    // After each of these the lower cube is also moved aside; the third way is that move alone.
    // The upper one, asleep at 0.3, must wake and come down to 0.1.
    const std::vector<std::function<void(Body&)>> ways{
        [](Body& body) { body.Self()->SetActive(false); },
        [](Body& body) { body.SetIsKinematic(true); },  // as in a hand
        [](Body&) {},
    };
    Box({0, -0.5f, 0}, {10, 1, 10});
    for (const auto& goes : ways) {
        const auto lower = Cube({0, 0.1f, 0});
        const auto upper = Cube({0, 0.3f, 0});
        Step(100);
        EXPECT_TRUE(upper->IsAsleep());
        goes(*lower);
        lower->Place()->SetPosition({3, 0.1f, 0});
        Step(30);
        EXPECT_NEAR(upper->Position().y, 0.1f, 2e-3f) << &goes - &ways[0];
        DestroyNow(lower->Self());
        DestroyNow(upper->Self());
    }
}

TEST_F(Bodies, FallOnceTheyHaveGravity) {
    const auto cube = Cube({0, 5, 0});
    cube->SetUsesGravity(false);
    Step(60);
    EXPECT_TRUE(cube->IsAsleep());
    cube->SetUsesGravity(true);
    Step(10);
    EXPECT_LT(cube->Position().y, 4.9f);
}

TEST_F(Bodies, StayInPlaceWhileTheyAreHeld) {
    const auto cube = Cube({0, 5, 0});
    const auto lift = Cube({3, 0, 0});
    lift->SetIsKinematic(true);
    Step(10);
    const glm::vec3 velocity = cube->Velocity();
    const glm::vec3 place = cube->Position();
    Subscription hold = HoldBodies();
    Subscription otherHold = HoldBodies();
    // The first round runs under both holds, the second under the one that is left. A kinematic
    // body goes on moving all the while, 1 up in each round.
    for (Subscription* const each : {&hold, &otherHold}) {
        lift->MoveTo(lift->Position() + Axis::Up);
        Step(10);
        EXPECT_EQ(cube->Position(), place);
        each->End();
    }
    EXPECT_EQ(lift->Position().y, 2);
    EXPECT_EQ(cube->Velocity(), velocity);
    Step();
    EXPECT_LT(cube->Velocity().y, velocity.y);
    EXPECT_LT(cube->Position().y, place.y);
}

// Pictures come more often than steps. What lies on the body goes along.
TEST_F(Bodies, AreDrawnBetweenTheirLastTwoSteps) {
    const auto ball = Cube({0, 0, 0});
    ball->SetUsesGravity(false);
    ball->SetVelocity({3, 0, 0});
    const auto label = SceneObject::Create("Label", ball->Place());
    std::vector<float> drawn;
    const Subscription drawing =
        FrameLoop::Running().Add(FrameSlot::Render, [&] { drawn.push_back(label->Place()->Position().x); });
    const auto draw = [&](int frames) {
        drawn.clear();
        world.Run(frames, 1.0 / 90);
    };
    draw(10);
    const std::uint32_t version = ball->Place()->PoseVersion();
    draw(90);
    EXPECT_NEAR(ball->Position().x, 3 * 100 / 90.0f, 0.061f);
    for (std::size_t i = 1; i < drawn.size(); ++i) {
        // Drawn at its steps alone, it would move by 0 or 0.06 from one picture to the next
        // instead of an even 0.033.
        EXPECT_NEAR(drawn[i] - drawn[i - 1], 3 / 90.0f, 1e-3f) << i;
    }
    // 90 frames are 1 s, or 50 steps; drawing in between must not count as a change of pose.
    EXPECT_EQ(ball->Place()->PoseVersion() - version, 50u) << "only the steps move it";

    ball->Place()->SetPosition({-9, 0, 0});  // no step before the next picture
    ball->Place()->SetPosition({9, 0, 0});
    draw(1);
    // Having been put there, it must not be drawn somewhere on the way from its old place.
    EXPECT_NEAR(drawn[0], 9, 0.061f);

    const Subscription hold = HoldBodies();
    draw(4);
    draw(20);
    EXPECT_EQ(drawn.front(), drawn.back());
}

TEST_F(Bodies, RestOnTheirNewShape) {
    Box({0, -0.5f, 0}, {10, 1, 10});
    const auto cube = Cube({0, 0.1f, 0});
    Step(5);
    cube->Self()->Get<Collider>()->SetSize({0.4f, 0.4f, 0.4f});
    Step(60);
    EXPECT_NEAR(cube->Position().y, 0.2f, 2e-3f);
}

TEST_F(Bodies, RestOnTheFloorBesidesOneWithASizeOrSpeedThatIsNotANumber) {
    Box({0, -0.5f, 0}, {10, 1, 10});
    const auto cube = Cube({0, 0.1f, 0});
    const auto thrown = Cube({1, 0.1f, 0});
    // A value that is not a number spreads through any sum it enters, so one such body could spoil
    // the others in the same step.
    const float nothing = std::nanf("");
    thrown->SetVelocity({nothing, 0, 0});
    thrown->SetAngularVelocity({0, nothing, 0});
    thrown->AddAcceleration({0, 0, nothing});
    Cube({2, 0.1f, 0})->Self()->Get<Collider>()->SetSize({1, nothing, 1});
    Step(60);
    EXPECT_NEAR(cube->Position().y, 0.1f, 2e-3f);
    EXPECT_NEAR(thrown->Position().y, 0.1f, 2e-3f);
}

// A rod of two cubes, thrown along the floor against a wall.
TEST_F(Bodies, DoNotFlyThroughWalls) {
    Box({0, -0.5f, 0}, {10, 1, 10});
    // The wall is 0.05 thick and the rod covers 30 * 0.02 = 0.6 in a step, so comparing only the
    // places after each step could miss it.
    Box({0, 1, 3}, {10, 2, 0.05f});
    const auto rod = SceneObject::Create("Rod");
    Box({0, 0.1f, 0}, {0.1f, 0.1f, 0.1f}, rod->Place());
    Box({0.2f, 0.1f, 0}, {0.1f, 0.1f, 0.1f}, rod->Place());
    const auto body = rod->Add<Body>();
    std::vector<float> strikes;
    const auto listen = [&](const Ref<Collider>& collider) {
        return collider->StruckAsObservable().Subscribe(
            [&](const Strike& strike) { strikes.push_back(std::abs(strike.relativeVelocity.z)); });
    };
    // The wall is the second collider made; this counts on FindAll keeping that order.
    const auto wall = listen(SceneObject::FindAll<Collider>()[1]);
    body->AddVelocity({0, 0, 30});
    Step(50);
    EXPECT_LT(body->Position().z, 3);
    ASSERT_FALSE(strikes.empty());
    EXPECT_GT(strikes[0], 20);
}

TEST_F(Bodies, RollOverTheFloorWithoutHalting) {
    Box({0, -0.5f, 0}, {20, 1, 20});
    for (const float radius : {0.05f, 0.1f, 0.125f}) {
        const auto ball = Cube({0, 0.3f, 0});
        ball->Self()->Get<Collider>()->SetShape(ColliderShape::Sphere);
        ball->Self()->Get<Collider>()->SetRadius(radius);
        ball->SetVelocity({7, 0, 0});
        for (int i = 0; i < 60; ++i) {
            const float before = ball->Position().x;
            Step();
            // A free step covers 7 * 0.02 = 0.14, so 0.05 leaves room for landing and friction but
            // not for a halt. 60 such steps make 8.4, which is still on the floor that ends at 10.
            EXPECT_GT(ball->Position().x - before, 0.05f) << "radius " << radius << ", step " << i;
        }
        DestroyNow(ball->Self());
    }
}

// An edge can strike first, and then reach through the table before anything stops the rest.
TEST_F(Bodies, DoNotFallThroughATableHoweverTheyAreThrown) {
    // Begins with the same seed in each run, so that a thing can be found again by its number.
    std::minstd_rand random;
    const auto between = [&](float least, float most) {
        return Lerp(least, most, static_cast<float>(random() % 1000) / 1000);
    };
    const auto vector = [&](float least, float most) {
        return glm::vec3(between(least, most), between(least, most), between(least, most));
    };
    Box({0, -0.025f, 0}, {20, 0.05f, 20});
    for (int i = 0; i < 300; ++i) {
        const auto thing = Box({0, 1, 0}, vector(0.04f, 0.3f))->Self()->Add<Body>();
        thing->Place()->SetEulerAngles(vector(0, 360));
        // Downwards this gives 0 to 8, up to 0.16 in a step against a table of 0.05. Sideways it
        // is at most 4, too slow to leave the table within the second.
        thing->SetVelocity(vector(-4, 4) - glm::vec3(0, 4, 0));
        thing->SetAngularVelocity(vector(-10, 10));
        Step(50);
        EXPECT_GT(thing->Position().y, 0) << "thing " << i;
        DestroyNow(thing->Self());
    }
}

TEST_F(Bodies, MoveByWhatIsWritten) {
    const auto cube = Cube({0, 0, 0});
    cube->SetUsesGravity(false);
    cube->SetMass(50);
    cube->AddVelocity({1, 0, 0});
    // An acceleration holds for one step, and neither it nor a velocity is divided by the mass of
    // 50.
    cube->AddAcceleration({50, 0, 0});
    Step();
    EXPECT_NEAR(cube->Velocity().x, 2, 1e-4f) << "1 and 50 for a fiftieth of a second";
    Step(50);
    // The first step already moves at the new speed of 2, so 51 steps of 0.04 have passed.
    EXPECT_NEAR(cube->Position().x, 51 * 0.04f, 1e-3f);

    cube->Place()->SetPosition({0, 7, 0});
    Step();
    EXPECT_NEAR(cube->Position().x, 0.04f, 1e-4f);
    EXPECT_NEAR(cube->Position().y, 7, 1e-4f);
    cube->SetDrag(1);
    Step(50);
    // Each step takes drag * 0.02 of the speed, here 2%, which leaves about 0.73 of the 2.
    EXPECT_NEAR(cube->Velocity().x, 2 * std::pow(0.98f, 50), 1e-3f);
    EXPECT_THROW(cube->SetMass(0), ArgumentException);
}

TEST_F(Bodies, AreStruckWhereTheyWerePutWhileNothingWasFree) {
    const auto target = Cube({0, 0, 0});
    target->SetIsKinematic(true);
    Step();
    target->Place()->SetPosition({9, 0, 0});
    // No free body is there to be simulated, but the target's new place must be taken over all the
    // same. Otherwise the shot, which covers 3 in its 50 steps, would fly past 9.
    Step(2);

    const auto shot = Cube({8, 0, 0});
    shot->SetUsesGravity(false);
    shot->SetVelocity({3, 0, 0});
    Step(50);
    EXPECT_LT(shot->Position().x, 9);
}

TEST_F(Bodies, GoWhereTheyArePutWhenKinematic) {
    const auto bat = Cube({0, 0, 0});
    bat->SetIsKinematic(true);
    bat->SetVelocity({9, 0, 0});
    Step();
    EXPECT_EQ(bat->Position(), glm::vec3(0));
    EXPECT_TRUE(bat->IsAsleep());

    const auto ball = Cube({0.25f, 0, 0});
    ball->SetUsesGravity(false);
    std::vector<float> strikes;
    const auto subscription = ball->Self()->Get<Collider>()->StruckAsObservable().Subscribe(
        [&](const Strike& strike) { strikes.push_back(strike.relativeVelocity.x); });
    for (int i = 1; i <= 5; ++i) {
        bat->MoveTo({0.02f * static_cast<float>(i), 0, 0});
        // MoveTo is carried out by the next step, so the bat is still where the last one left it.
        EXPECT_NEAR(bat->Position().x, 0.02f * static_cast<float>(i - 1), 1e-5f);
        Step();
        EXPECT_FALSE(bat->IsAsleep());
        EXPECT_NEAR(bat->Velocity().x, 1, 1e-3f);
    }
    // The gap is 0.25 - 0.2 = 0.05, so the third move of 0.02 makes contact. What follows is the
    // same touch, not another strike.
    ASSERT_EQ(strikes.size(), 1u);
    EXPECT_NEAR(strikes[0], 1, 1e-3f);
    EXPECT_NEAR(ball->Velocity().x, 1, 0.05f);
    Step();
    EXPECT_TRUE(bat->IsAsleep());
}

TEST_F(Bodies, HaveTheirCentreOfMassBetweenTheirParts) {
    const auto rod = SceneObject::Create("Rod");
    // The quarter turn lays the rod's z along the world's x, with its parts at 0 and 1.
    rod->Place()->SetPose({{0, 3, 0}, EulerRotation({0, 90, 0})});
    Box({0, 0, 0}, {0.1f, 0.1f, 0.1f}, rod->Place());
    Box({0, 0, 1}, {0.1f, 0.1f, 0.1f}, rod->Place());
    const auto body = rod->Add<Body>();
    EXPECT_NEAR(body->CentreOfMass().x, 0.5f, 1e-3f);
    body->SetUsesGravity(false);
    // With drag it would fall short of the half turn that pi a second gives in 50 steps.
    body->SetAngularDrag(0);
    body->SetAngularVelocity({0, std::numbers::pi_v<float>, 0});
    Step(50);
    EXPECT_NEAR(body->CentreOfMass().x, 0.5f, 1e-3f);
    EXPECT_NEAR(body->Position().x, 1, 5e-3f) << "half a turn about the middle";
}

}  // namespace
}  // namespace Host
