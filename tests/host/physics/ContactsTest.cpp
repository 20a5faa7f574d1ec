/*
 * Checks which contacts are told, to whom and in which order. Listeners append a line for each
 * call to one shared text, and Step runs the world and hands that text over, so the expected
 * strings fix the order as well as the content. Between steps, or from within a call, the tests
 * move, switch off, resize or destroy things and look at what is told next.
 */
#include "BeforeEachTest.h"
#include "TestWorld.h"
#include "host/objects/Destruction.h"
#include "host/objects/Layers.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Body.h"
#include "host/physics/CapsuleMover.h"
#include "host/physics/Collider.h"
#include "host/physics/Queries.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

std::string told;
// The text outlives a test, so what one left unread must not show up in the next.
const bool hasHeardNothing = BeforeEachTest([] { told.clear(); });

/// Writes down what it hears.
class Listener : public Component, public ContactReceiver {
    HOST_TYPE(Listener, Component)

    void OnEntered(const Ref<Collider>& other) override { Tell("entered", other); }
    void OnInside(const Ref<Collider>& other) override { Tell("inside", other); }
    void OnLeft(const Ref<Collider>& other) override { Tell("left", other); }
    void OnStruck(const Strike& strike) override {
        told += fmt::format("{} struck by {} at {:.1f}; ", ObjectName(), strike.other->ObjectName(),
                            glm::length(strike.relativeVelocity));
    }
    void Tell(std::string_view change, const Ref<Collider>& other) {
        told += fmt::format("{} {} {}; ", ObjectName(), change, other->ObjectName());
    }
};

/// Is gone as soon as it is taken.
class Coin : public Component, public ContactReceiver {
    HOST_TYPE(Coin, Component)

    void OnEntered(const Ref<Collider>& /*other*/) override { DestroyNow(Self()); }
};

class Contacts : public testing::Test {
protected:
    Contacts() {
        world.Know<Listener>();
        world.Know<Coin>();
    }

    static Ref<Collider> Box(std::string name, const glm::vec3& position, const glm::vec3& size = {1, 1, 1}) {
        const auto box = SceneObject::Create(std::move(name))->Add<Collider>();
        box->Place()->SetPosition(position);
        box->SetSize(size);
        return box;
    }
    static Ref<Collider> Area(std::string name, const glm::vec3& position, const glm::vec3& size = {1, 1, 1}) {
        const auto area = Box(std::move(name), position, size);
        area->SetIsTrigger(true);
        area->Self()->Add<Listener>();
        return area;
    }
    // Reaches 0.1 to each side, so along an axis it touches an area of the usual size once their
    // centres are less than 0.6 apart.
    static Ref<Collider> Hand(const glm::vec3& position) {
        const auto hand = Box("hand", position, {0.2f, 0.2f, 0.2f});
        hand->Self()->Add<Body>()->SetIsKinematic(true);
        return hand;
    }

    // One physics step; gives what was told in it.
    std::string Step(int steps = 1) {
        world.Run(steps, 0.02);
        // Leaves the text empty, so that each call gives the news of its own steps.
        return std::exchange(told, {});
    }

    // Must come before the world, which is built from it.
    const TestContent content{
        {"project.json", R"({"layers": ["Default", "Ghosts"], "layersApart": [["Default", "Ghosts"]]})"}};
    TestWorld world{content};
};

TEST_F(Contacts, TellOfHandsInAnArea) {
    const auto area = Area("area", {0, 0, 0});
    const auto hand = Hand({0.602f, 0, 0});
    EXPECT_EQ(Step(), "") << "2 mm apart";
    hand->Place()->SetPosition({0.598f, 0, 0});
    // Entering and the first inside come in the same step; the step of leaving has no inside.
    EXPECT_EQ(Step(), "area entered hand; area inside hand; ");
    EXPECT_EQ(Step(2), "area inside hand; area inside hand; ");
    hand->Place()->SetPosition({2, 0, 0});
    EXPECT_EQ(Step(), "area left hand; ");
    EXPECT_EQ(Step(), "");
}

TEST_F(Contacts, GoOverToTheNextAreaWithoutAGap) {
    const auto one = Area("one", {0, 0, 0});
    const auto other = Area("other", {1, 0, 0});
    const auto hand = Hand({0, 0, 0});
    Step();
    hand->Place()->SetPosition({1, 0, 0});
    // The new area is entered before the old one is left, so whoever counts areas does not drop to
    // none on the way.
    EXPECT_EQ(Step(), "other entered hand; other inside hand; one left hand; ");
}

TEST_F(Contacts, EndWhenAHandVanishesButNotWhenAnAreaDoes) {
    const auto area = Area("area", {0, 0, 0});
    const auto hand = Hand({0, 0, 0});
    Step();
    hand->Self()->SetActive(false);
    EXPECT_EQ(Step(2), "area left hand; ");
    hand->Self()->SetActive(true);
    EXPECT_EQ(Step(), "area entered hand; area inside hand; ");

    hand->SetEnabled(false);
    hand->SetEnabled(true);
    // Off and on again between two steps still counts as a new contact.
    EXPECT_EQ(Step(), "area left hand; area entered hand; area inside hand; ");

    area->SetEnabled(false);
    // An area that is switched off tells of no leaving, but finds the hand anew when it is back.
    EXPECT_EQ(Step(2), "");
    area->SetEnabled(true);
    EXPECT_EQ(Step(), "area entered hand; area inside hand; ");
    Destroy(hand->Self());
    Step();
    EXPECT_EQ(Step(), "");
}

TEST_F(Contacts, BeginWhenAnAreaGrowsOverAHand) {
    const auto area = Area("area", {0, 0, 0});
    area->SetShape(ColliderShape::Sphere);
    // A sphere without a radius touches nothing, even with the hand at its centre.
    area->SetRadius(0);
    const auto hand = Hand({0, 0, 0});
    EXPECT_EQ(Step(), "");
    area->SetRadius(0.3f);
    EXPECT_EQ(Step(), "area entered hand; area inside hand; ");
    area->SetRadius(0);
    EXPECT_EQ(Step(), "area left hand; ");
}

TEST_F(Contacts, AreHeardByTheBodyOfACollider) {
    Area("area", {0, 0, 0});
    const auto arm = SceneObject::Create("arm");
    arm->Add<Body>()->SetIsKinematic(true);
    arm->Add<Listener>();
    const auto finger = SceneObject::Create("finger", arm->Place())->Add<Collider>();
    int entered = 0;
    const auto subscription = finger->EnteredAsObservable().Subscribe([&] { ++entered; });
    // The finger has no body of its own, so the arm hears for it, while the area is told of the
    // finger and not of the arm. Both sides hear of entering before either hears of inside.
    EXPECT_EQ(Step(), "area entered finger; arm entered area; area inside finger; arm inside area; ");
    EXPECT_EQ(entered, 1);
}

TEST_F(Contacts, AreMadeByWalkingFigures) {
    Area("area", {0, 0, 0});
    const auto figure = SceneObject::Create("figure")->Add<CapsuleMover>();
    figure->Place()->SetPosition({-3, 0, 0});
    EXPECT_EQ(Step(), "");
    figure->Move({3, 0, 0});
    EXPECT_EQ(Step(), "area entered figure; area inside figure; ");
}

TEST_F(Contacts, GoOnWhenAListenerDestroysWhatItTouches) {
    const auto area = Area("area", {0, 0, 0});
    const auto other = Area("other", {0, 0, 0});
    const auto hand = Hand({0, 0, 0});
    const auto subscription =
        area->EnteredAsObservable().Subscribe([](const Ref<Collider>& collider) { DestroyNow(collider->Self()); });
    // The hand is gone in the midst of the telling: neither the other area nor the inside of this
    // one may still name it.
    EXPECT_EQ(Step(), "area entered hand; ");
    EXPECT_EQ(Step(), "");
}

TEST_F(Contacts, GoOnWhenWhatIsTouchedDestroysItself) {
    const auto coin = Area("coin", {0, 0, 0});
    coin->Self()->Add<Coin>();
    const auto hand = Hand({0, 0, 0});
    EXPECT_EQ(Step(), "coin entered hand; ");
    EXPECT_FALSE(coin);
}

TEST_F(Contacts, DoNotComeAboutBetweenLayersKeptApart) {
    Area("area", {0, 0, 0});
    const auto hand = Hand({0, 0, 0});
    hand->Self()->SetLayer(Layers::Index("Ghosts"));  // of which the project says so
    EXPECT_EQ(Step(), "");
    Physics::SetMayTouch(Layers::Index("Ghosts"), 0, true);
    EXPECT_EQ(Step(), "area entered hand; area inside hand; ");
    // The pair may be given in either order, and the change ends a contact that is under way.
    Physics::SetMayTouch(0, Layers::Index("Ghosts"), false);
    EXPECT_EQ(Step(), "area left hand; ");
}

TEST_F(Contacts, OfAFastBallAndAThinWallAreOneStrike) {
    const auto wall = Box("wall", {0, 0, 3}, {4, 4, 0.02f});
    wall->Self()->Add<Listener>();
    const auto ball = Box("ball", {0, 0, 0});
    ball->SetShape(ColliderShape::Sphere);
    ball->SetRadius(0.05f);
    const auto body = ball->Self()->Add<Body>();
    body->SetUsesGravity(false);
    body->AddVelocity({0, 0, 10});
    // The ball covers 0.2 in a step, ten times the wall's thickness, and must still strike once
    // and at full speed. It then stays at the near face, 2.99 - 0.05 = 2.94.
    EXPECT_EQ(Step(100), "wall struck by ball at 10.0; ");
    EXPECT_LT(body->Position().z, 2.95f);
    EXPECT_GT(body->Position().z, 2.93f);
}

}  // namespace
}  // namespace Host
