/*
 * Drives a ball with simulated hands and checks the events, places and speeds that result. BallRig
 * makes the ball and lets its four events leave words in the trace, while Grab and Throw play the
 * hand's part frame by frame. A hand has to be on the ball before its grip closes, so Grab moves
 * it first. The tests then cover handing over, throwing, respawning, pausing, and a hand or ball
 * that disappears.
 */
#include "engine/entities/events/EntityAddonPickup.h"

#include "engine/entities/events/ReactionRig.h"
#include "host/frame/PlayTime.h"

namespace Fennic::Velin {
namespace {

using Platform::VRDefine::HandType;

/// A weightless ball at `Spot`, whose four events leave notes.
struct BallRig : ReactionRig {
    // `fields` stands between two commas, so it must name at least one setting and bring no comma
    // at either end.
    explicit BallRig(const std::string& fields = R"("m_releaseMode": "Throw")")
        : ReactionRig(
              {{"Ball", fmt::format(R"({{"$type": "Body", "m_usesGravity": false}}, {{"$type": "InteractionTrigger"}},
              {{"$type": "EntityAddonPickup", "m_targetTrigger": "#notes", {}, "m_eventOnPickupGrab": {},
                "m_eventOnPickupRelease": {}, "m_eventOnPickupUseDown": {}, "m_eventOnPickupUseUp": {}}})",
                                    fields, Notes("grab"), Notes("release"), Notes("down"), Notes("up"))}}) {}

    void Grab(auto& hand) {
        MoveHand(hand, Position());
        Press(hand.gripValue, 1);
    }

    /// Moves the right hand along x for half a second, and opens it on the way.
    void Throw(float metresPerSecond) {
        // The grip opens from frame 32 on, and the loop ends as soon as the ball is free, with 40
        // as the limit. The hand keeps its speed while it opens, so the release does not come from
        // a hand at rest.
        for (int frame = 0; pickup->IsGrabbed() && frame < 40; ++frame) {
            headset->right.gripValue = frame < 32 ? 1 : 0;
            headset->right.grip.position.x += metresPerSecond * static_cast<float>(FrameSeconds);
            Frames(1);
        }
    }

    glm::vec3 Position() const { return pickup->Place()->Position(); }

    Host::Ref<EntityAddonPickup> pickup = Make("Ball")->GetAddon<EntityAddonPickup>();
    // Looked up through `pickup`, so it must stay declared after it.
    Host::Ref<Host::Body> body = pickup->Self()->Get<Host::Body>();
};

TEST(EntityAddonPickup, IsGrabbedUsedAndHandedOver) {
    BallRig rig;
    auto &left = rig.headset->left, &right = rig.headset->right;
    rig.MoveHand(right, BallRig::Spot);
    rig.Press(left.gripValue, 1);
    rig.Press(right.trigger, 1);
    EXPECT_EQ(TakeTrace(), "") << "the left hand is not on the ball";

    // The trigger is already held when the ball is grabbed, so "down" follows "grab" without a new
    // press.
    rig.Press(right.gripValue, 1);
    rig.Press(left.gripValue, 0);
    rig.MoveHand(right, {0.3f, 1.2f, 1});
    EXPECT_EQ(TakeTrace(), "grab down");
    EXPECT_TRUE(IsNear(rig.Position(), {0.3f, 1.2f, 1}));
    // A quaternion and its negative are the same rotation, hence the absolute value.
    EXPECT_GT(std::abs(glm::dot(rig.pickup->Place()->Rotation(), right.grip.rotation)), 0.999f);

    rig.Wait(0.5);
    rig.Grab(left);
    // Handing over ends the use and the hold of the old hand before the new one begins.
    EXPECT_EQ(TakeTrace(), "up release grab");
    EXPECT_TRUE(EntityAddonPickup::IsAnyHeldBy(HandType::Left));
    EXPECT_FALSE(EntityAddonPickup::IsAnyHeldBy(HandType::Right));

    // The right hand holds nothing any more, so none of its presses may show up. The left trigger
    // counts only until its grip opens.
    rig.Press(right.gripValue, 0);
    rig.Press(right.trigger, 0);
    rig.Press(right.trigger, 1);
    rig.Press(left.trigger, 1);
    rig.Press(left.trigger, 0);
    rig.Press(left.gripValue, 0);
    rig.Press(left.trigger, 1);
    EXPECT_EQ(TakeTrace(), "down up release");
}

TEST(EntityAddonPickup, StaysInTheHandThatTakesItOnItsWay) {
    BallRig rig;
    const auto slide = [&](float progress) {
        rig.pickup->Place()->SetPosition(BallRig::Spot + progress * Host::Axis::Up);
    };
    // This walk of three seconds is still under way when the ball is checked, so finding it in the
    // hand shows that the grab wins.
    rig.pickup->Entity()->WalkAsync(3, slide).Forget();
    rig.Grab(rig.headset->right);
    rig.Wait(1);
    EXPECT_TRUE(IsNear(rig.Position(), rig.headset->right.grip.position));
}

TEST(EntityAddonPickup, AmplifiesOnlyFastThrows) {
    BallRig rig;
    // Each pair is the speed of the hand and that expected of the ball: 0.8 stays as it is, while
    // 2 becomes 3, one and a half times as much.
    for (const auto [hand, ball] : {std::pair(0.8f, 0.8f), {2.0f, 3.0f}}) {
        // Without gravity the ball would still be drifting from the last throw.
        rig.body->SetVelocity(glm::vec3(0));
        rig.Grab(rig.headset->right);
        rig.Throw(hand);
        EXPECT_TRUE(IsNear(rig.body->Velocity(), {ball, 0, 0}, 0.05f)) << hand;
    }
}

TEST(EntityAddonPickup, ReturnsAtOnceInTheRespawnMode) {
    BallRig rig(R"("m_releaseMode": "Respawn")");
    for (const float speed : {0.5f, 2.0f}) {
        rig.Grab(rig.headset->right);
        rig.Throw(speed);
        rig.Wait(0.5);
        EXPECT_TRUE(IsNear(rig.Position(), BallRig::Spot)) << speed;
    }
}

TEST(EntityAddonPickup, ComesToRestAtItsPlaceOnlyAfterAGrabAndAnUnpausedDelay) {
    BallRig rig(R"("m_enableRespawn": true, "m_respawnDelaySeconds": 1)");
    rig.pickup->Place()->SetPosition({1, 1, 1});
    // Longer than the delay, yet the ball stays, because nobody has grabbed it so far.
    rig.Wait(1.5);
    EXPECT_TRUE(IsNear(rig.Position(), {1, 1, 1}));

    rig.Grab(rig.headset->right);
    rig.Throw(2);
    rig.pickup->SetIsPaused(true);
    rig.Wait(1);
    rig.pickup->SetIsPaused(false);
    {
        // Play time is held until the end of this block. Neither this second nor the paused one
        // before it counts towards the delay, so after another 0.9 the ball is still away, and 0.5
        // more brings it past the full second.
        const Host::Subscription menu = Host::HoldPlayTime();
        rig.Wait(1);
    }
    rig.Wait(0.9);
    EXPECT_GT(rig.Position().x, 2);
    rig.Wait(0.5);
    EXPECT_TRUE(IsNear(rig.Position(), BallRig::Spot));
}

TEST(EntityAddonPickup, SurvivesAFrameOfNoLengthAndALostHand) {
    BallRig rig;
    rig.Grab(rig.headset->right);
    rig.headset->right.grip.position.x += 0.1f;
    // Two frames of zero seconds: the hand has moved 0.1, and dividing that by the frame's length
    // would give an endless speed.
    rig.world.Run(2, 0);
    EXPECT_TRUE(IsNear(rig.body->Velocity(), glm::vec3(0), 1));

    // The hand vanishes while it holds the ball. That must give one release, and the later
    // CheckGrab() must not add another.
    Host::DestroyNow(rig.pickup->GrabSource()->Self());
    rig.Frames(1);
    rig.pickup->CheckGrab(HandType::Right);
    EXPECT_EQ(TakeTrace(), "grab release");
    EXPECT_FALSE(EntityAddonPickup::IsAnyHeldBy(HandType::Right));
    EXPECT_TRUE(IsNear(rig.Position(), BallRig::Spot, 0.5f));
}

TEST(EntityAddonPickup, MayBeReleasedOrDestroyedInsideItsOwnEvents) {
    BallRig rig;
    auto &left = rig.headset->left, &right = rig.headset->right;
    {
        const Host::Subscription refusal =
            rig.pickup->OnPickupGrabAsObservable().Subscribe([&] { rig.pickup->SetUngrab(); });
        rig.Press(right.trigger, 1);
        rig.Grab(right);
        rig.Press(right.gripValue, 0);
        EXPECT_EQ(TakeTrace(), "grab release");
    }
    rig.Grab(right);
    const Host::Subscription end =
        rig.pickup->OnPickupReleaseAsObservable().Subscribe([&] { Host::DestroyNow(rig.pickup->Self()); });
    // Taking the ball over first releases it from the right hand, and that event destroys it. The
    // left hand must then end up holding nothing.
    rig.Grab(left);
    EXPECT_FALSE(EntityAddonPickup::IsAnyHeldBy(HandType::Left));
    EXPECT_TRUE(rig.log.empty());
}

}  // namespace
}  // namespace Fennic::Velin
