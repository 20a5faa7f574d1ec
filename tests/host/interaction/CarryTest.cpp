/*
 * Checks how a carried thing follows a hand or socket and how fast it flies when it is let go.
 * Most tests take the cup, move the hand at one metre per second and then open it, which throws
 * the cup at 3.5 m/s once the hand has moved for half a second or more. The rest disturb that
 * course with pauses, lost tracking, jumps of the rig, a second hand, sockets or walls, and check
 * what the throw and the body's state make of it. Tests that throw repeatedly clear the velocity
 * between rounds, since the cup would otherwise drift away from the hand.
 */
#include "host/interaction/CarryInteractable.h"

#include "InteractionFixture.h"
#include "host/base/Math.h"
#include "host/interaction/RigTeleport.h"
#include "host/physics/Body.h"

namespace Host {
namespace {

/// A kinematic thing that flies all the same when it is thrown, and that sockets take without a grab.
class FreedMotion : public CarryMotion {
    HOST_TYPE(FreedMotion, CarryMotion)

    void Detach() override {
        // The body is freed before the base lets go of it, so that it can take up the velocity of
        // the throw. A body that stayed kinematic would not fly.
        m_Rigidbody->SetIsKinematic(false);
        CarryMotion::Detach();
    }
};

// Shows that a motion can serve an interactable other than CarryInteractable: the thing owns the
// motion, passes each phase on to it and tells it when a selection begins and ends.
class Relic : public Interactable {
    HOST_TYPE(Relic, Interactable, HOST_FIELD(m_motion))

public:
    void ProcessInteractable(UpdatePhase phase) override { m_motion.ProcessInteractable(phase); }
    CarryMotion& Motion() { return m_motion; }

protected:
    void OnSelectEntering(const SelectEnterArgs& args) override {
        Interactable::OnSelectEntering(args);
        // The body is looked up at each selection, because the tests add it only after the relic
        // has been made.
        m_motion.Initialize(this, Self()->Get<Body>());
        // Only a touching interactor grabs. A socket moves the thing through the motion without
        // taking its body over, and the same question on exit keeps Grab and Drop in pairs.
        if (args.interactor.As<ITouchableInteractor>()) {
            m_motion.Grab();
        }
    }
    void OnSelectExiting(const SelectExitArgs& args) override {
        Interactable::OnSelectExiting(args);
        if (args.interactor.As<ITouchableInteractor>()) {
            m_motion.Drop();
        }
    }

private:
    FreedMotion m_motion;
};

class Carrying : public InteractionTest {
protected:
    // Gravity is off, so the velocity of the cup comes from carrying and throwing alone. The hand
    // hangs under the rig, so a jump of the rig takes it along.
    Carrying() {
        cup = Make<CarryInteractable>("cup");
        body = cup->Self()->Add<Body>();
        body->SetUsesGravity(false);
        rig = SceneObject::Create("Rig")->Add<RigTeleport>();
        hand = MakeHand();
        hand->Place()->SetParent(rig->Place());
    }

    // The frame between moving and closing is needed: the hand has to touch the cup before it
    // closes, since one that arrives closed takes nothing.
    void Take(const glm::vec3& at = {0, 0, 0}) {
        Move(hand, at);
        Frames();
        Close();
        Frames();
    }

    /// Steadily, at one metre per second.
    void MoveOn(float seconds, const glm::vec3& direction = Axis::Right) {
        // 0.6 s make 30 steps of 2 cm. Rounding keeps a quotient just below a whole number from
        // losing a step.
        for (int i = 0; i < Round(seconds / FrameSeconds); ++i) {
            hand->Place()->Translate(direction * static_cast<float>(FrameSeconds), Space::World);
            Frames();
        }
    }

    /// How fast the cup flies off.
    float Throw() {
        Open();
        Frames();
        return glm::length(body->Velocity());
    }

    Ref<CarryInteractable> cup;
    Ref<Body> body;
    Ref<RigTeleport> rig;
    Ref<TouchInteractor> hand;
};

TEST_F(Carrying, GlidesToTheHandAndSticksToIt) {
    // The two balls have a radius of 5 cm each, so they touch up to a distance of 10 cm.
    Move(hand, {0.09f, 0, 0});
    Frames();
    Close();
    // It lies in the hand at 1, whatever the hand has touched it with.
    const auto grip = SceneObject::Create("Grip", hand->Place());
    grip->Place()->SetPosition({1, 0, 0});
    FieldOf<Ref<Transform>>(hand, "m_attachTransform") = grip->Place();
    // In frames of 0.05 s the cup covers a third, then two thirds, then all of the way that is
    // left: 0 + 1/3 = 0.3333, and 0.3333 + 2/3 · 0.6667 = 0.7778. The first frame only takes it.
    for (const float expected : {0.0f, 0.3333f, 0.7778f, 1.0f}) {
        world.Run(1, 0.05);
        EXPECT_NEAR(cup->Place()->Position().x, expected, 1e-4f);
    }
    Frames();
    // After the glide the cup follows a jump of the grip within one frame, position and rotation
    // alike.
    grip->Place()->SetPose({{2, 3, 4}, EulerRotation({0, 90, 0})});
    Frames();
    EXPECT_EQ(cup->Place()->Position(), glm::vec3(2, 3, 4));
    EXPECT_NEAR(cup->Place()->EulerAngles().y, 90, 0.01f);
}

TEST_F(Carrying, EndsInAThrow) {
    Take();
    MoveOn(0.6f);
    EXPECT_NEAR(Throw(), 3.5f, 0.01f);
    Frames(10);
    // It leaves the hand at about 0.6 and flies 10 frames at 3.5 m/s, which adds 0.7.
    EXPECT_GT(cup->Place()->Position().x, 1.2f);
}

TEST_F(Carrying, EndsInTheSameThrowWithBothHandsHoweverLateTheSecondOpens) {
    const auto other = MakeHand(Hand::Right);
    // The second hand moves with the first, so both have the same speed. It takes the cup over and
    // on opening leaves it to the first hand again, and the movement so far must survive both
    // changes.
    other->Place()->SetParent(hand->Place());
    for (const int frames : {0, 1, 2, 5}) {
        Take(cup->Place()->Position());
        Move(other, hand->Place()->Position());
        Frames();
        Close(Hand::Right);
        Frames(5);
        MoveOn(0.6f);
        Open(Hand::Right);
        // With 0 frames both hands open in the same frame.
        MoveOn(frames * static_cast<float>(FrameSeconds));
        EXPECT_NEAR(Throw(), 3.5f, 0.01f) << frames;
        body->SetVelocity({});
    }
}

TEST_F(Carrying, ThrowsNothingThatWasHeldStill) {
    Take();
    MoveOn(0.2f);
    // Standing still for 0.6 s is enough for the earlier movement to be forgotten.
    Frames(30);
    EXPECT_NEAR(Throw(), 0, 0.001f);
}

// Neither rate matches the 0.02 s of the other tests: 1/36 s is longer and 1/144 s shorter. In
// both cases the hand moves 0.25 m in 0.25 s, which is too short for the full throw and yields
// half of it, 1.75 m/s.
TEST_F(Carrying, ThrowsAsFastInShortFramesAsInLongOnes) {
    for (const int rate : {36, 144}) {
        Take(cup->Place()->Position());
        world.Run(rate, 1.0 / rate);
        for (int frame = 0; frame < rate / 4; ++frame) {
            hand->Place()->Translate(Axis::Right / static_cast<float>(rate));
            world.Run(1, 1.0 / rate);
        }
        EXPECT_NEAR(Throw(), 3.5f / 2, 0.2f) << rate << " frames a second";
        body->SetVelocity({});
    }
}

TEST_F(Carrying, ThrowsNothingWhenTheHandIsFoundElsewhere) {
    Take();
    Frames(20);
    headset.left.isTracked = false;
    Frames(10);
    headset.left.isTracked = true;
    // The hand turns up 0.4 m away within one frame. Taken as movement, that would be 0.4 / 0.02 =
    // 20 m/s.
    Move(hand, {0.4f, 0, 0});
    Frames();
    EXPECT_EQ(Throw(), 0);
}

TEST_F(Carrying, StandsStillInAPauseAndIsNotThrownAtItsEnd) {
    for (const bool opens : {false, true}) {
        Take(cup->Place()->Position());
        MoveOn(0.2f);
        const glm::vec3 place = cup->Place()->Position();
        manager->SetEnabled(false);
        if (opens) {
            Open();
        }
        // The hand moves a metre while the manager is off. The cup must neither follow during the
        // pause nor count that metre as speed afterwards. A hand that opened meanwhile lets go in
        // the first frame after it.
        hand->Place()->Translate(Axis::Right);
        Frames(20);
        EXPECT_EQ(cup->Place()->Position(), place);
        manager->SetEnabled(true);
        Frames();
        EXPECT_EQ(hand->HasSelection(), !opens);
        EXPECT_EQ(Throw(), 0);
    }
}

TEST_F(Carrying, KeepsTheJumpsOfTheRigOutOfTheThrow) {
    for (const float turn : {0.0f, 90.0f}) {
        Take(cup->Place()->Position());
        MoveOn(0.5f);
        rig->Begin();
        // Between Begin and End the rig may jump without the hand counting as moved. After a
        // quarter turn the hand goes on along the rig's new right, so the movement remembered from
        // before has to turn with the rig to give the full 3.5 m/s.
        rig->Place()->SetPose({rig->Place()->Position() + glm::vec3(5, 0, 0), EulerRotation({0, turn, 0})});
        rig->End();
        MoveOn(0.1f, rig->Place()->Right());
        EXPECT_NEAR(Throw(), 3.5f, 0.01f) << turn;
        body->SetVelocity({});
    }
}

TEST_F(Carrying, EndsInASocketWithoutAThrow) {
    const auto room = SceneObject::Create("Room");
    cup->Place()->SetParent(room->Place());
    Take();
    // The socket is made after the cup has been taken, and the hand stops 5 cm from it, within
    // reach.
    const auto socket = Make<SocketInteractor>("socket", {0.5f, 0, 0});
    MoveOn(0.45f);
    Open();
    Frames();
    EXPECT_EQ(cup->FirstSelecting(), socket);
    Frames(10);
    EXPECT_EQ(cup->Place()->Position(), glm::vec3(0.5f, 0, 0));

    // Once the socket lets go, the cup stays where it lies, but has to have its old parent and a
    // free body back.
    socket->SetEnabled(false);
    Frames(5);
    EXPECT_EQ(cup->Place()->Position(), glm::vec3(0.5f, 0, 0));
    EXPECT_EQ(cup->Place()->Parent(), room->Place());
    EXPECT_FALSE(body->IsKinematic());
}

TEST_F(Carrying, GoesOverFromOneOfSeveralHandsToTheNext) {
    cup->SetSelectMode(SelectMode::Several);
    Take();
    const auto other = MakeHand(Hand::Right);
    Move(other, {0.05f, 0, 0});
    Frames();
    Close(Hand::Right);
    Frames(10);
    EXPECT_EQ(cup->Place()->Position(), glm::vec3(0, 0, 0)) << "follows the first";
    Open();
    Frames(10);
    EXPECT_EQ(cup->Place()->Position(), glm::vec3(0.05f, 0, 0));
}

TEST_F(Carrying, CanLeaveTheThingWhereItIs) {
    // Without tracking the selection still holds, while the cup does not move with the hand.
    cup->Motion().m_TrackPosition = cup->Motion().m_TrackRotation = false;
    Take({0.05f, 0, 0});
    MoveOn(0.2f);
    EXPECT_TRUE(cup->IsSelected());
    EXPECT_EQ(cup->Place()->Position(), glm::vec3(0, 0, 0));
}

TEST_F(Carrying, MovesInThreeWaysOfWhichOneStopsAtWalls) {
    const auto solid = cup->Self()->Add<Collider>();
    solid->SetSize(glm::vec3(0.08f));
    const auto wall = SceneObject::Create("Wall")->Add<Collider>();
    wall->Place()->SetPosition({0.5f, 0, 0});
    wall->SetSize({0.1f, 1, 1});
    for (const MovementType type :
         {MovementType::VelocityTracking, MovementType::Kinematic, MovementType::Instantaneous}) {
        cup->Motion().m_MovementType = type;
        Take(cup->Place()->Position());
        MoveOn(0.3f);
        Frames(2);
        EXPECT_NEAR(cup->Place()->Position().x, hand->Place()->Position().x, 0.01f) << EnumText(type);
        MoveOn(0.7f);
        Frames(2);
        // The near side of the wall is at 0.5 - 0.05 = 0.45 and the cup reaches 0.04 ahead of its
        // middle, so it stops at 0.41. The other two ways carry it through the wall to the hand at
        // 1.
        EXPECT_NEAR(cup->Place()->Position().x, type == MovementType::VelocityTracking ? 0.41f : 1.0f, 0.02f)
            << EnumText(type);
        // Hand and cup go back before the release, and the cup once more after it, so that a throw
        // does not shift the start of the next round.
        Move(hand, {0, 0, 0});
        cup->Place()->SetPosition({0, 0, 0});
        Open();
        Frames(2);
        cup->Place()->SetPosition({0, 0, 0});
        body->SetVelocity({});
    }
}

TEST_F(Carrying, CanChangeItsWayWhileAHandOrASocketHoldsTheThing) {
    cup->Motion().m_MovementType = MovementType::VelocityTracking;
    Take();
    // The change takes hold of the body at once, not at the next grab, and is undone when the hand
    // opens.
    cup->Motion().SetMovementType(MovementType::Kinematic);
    EXPECT_TRUE(body->IsKinematic());
    Open();
    Frames(2);
    EXPECT_FALSE(body->IsKinematic());

    world.Know<Relic>();
    const auto relic = Make<Relic>("relic", {3, 0, 0});
    const auto relicBody = relic->Self()->Add<Body>();
    Make<SocketInteractor>("socket", {3, 0, 0});
    Frames(2);
    ASSERT_TRUE(relic->IsSelected());
    relic->Motion().SetMovementType(MovementType::Kinematic);
    EXPECT_FALSE(relicBody->IsKinematic()) << "the socket has not taken the body over";
}

TEST_F(Carrying, CanBeAdaptedToAKindOfThing) {
    world.Know<Relic>();
    const auto relic = Make<Relic>("relic", {3, 0, 0});
    const auto relicBody = relic->Self()->Add<Body>();
    relicBody->SetIsKinematic(true);
    Make<SocketInteractor>("socket", {3.05f, 0, 0});
    Frames(2);
    EXPECT_NEAR(relic->Place()->Position().x, 3, 0.01f) << "sets off from where it is";
    Frames(10);
    EXPECT_EQ(relic->Place()->Position().x, 3.05f);

    Take({3, 0, 0});
    // Moving up leads the relic out of the socket's reach, so opening the hand throws it instead
    // of giving it back.
    MoveOn(0.5f, Axis::Up);
    Open();
    Frames();
    EXPECT_NEAR(relicBody->Velocity().y, 3.5f, 0.01f);
}

TEST_F(Carrying, IsFinishedBeforeAPause) {
    const auto socket = Make<SocketInteractor>("socket", {3, 0, 0});
    const auto other = Make<CarryInteractable>("other", {3, 0, 0});
    Frames(2);
    ASSERT_EQ(socket->FirstSelected(), other);
    Take();
    MoveOn(0.5f);

    // The selection ends right before the manager is switched off, and the throw still has to
    // reach the body in the frame that follows.
    manager->CancelSelection(hand);
    manager->SetEnabled(false);
    Frames();
    EXPECT_NEAR(body->Velocity().x, 3.5f, 0.01f);
    body->SetVelocity({});
    Open();
    Frames(10);
    EXPECT_EQ(socket->FirstSelected(), other);
    // The hand closes during the pause, which does not count as closing on something once the
    // manager runs again.
    Close();
    manager->SetEnabled(true);
    Frames(2);
    EXPECT_EQ(socket->FirstSelected(), other);
    EXPECT_EQ(body->Velocity(), glm::vec3(0));
    EXPECT_FALSE(hand->HasSelection()) << "it closed when nobody looked";
}

}  // namespace
}  // namespace Host
