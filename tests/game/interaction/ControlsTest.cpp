/*
 * Puts a touch button, a push button, a dial and a crank into the rig's scene and operates them
 * with simulated hands, or with a mouse wheel. A test builds its control from JSON, moves a hand
 * to a place reckoned from one common point, lets frames run, and then compares the recorded
 * events and the position of the moving part. Reading the events also clears them, so an
 * expectation covers just what happened since the previous reading. Hands, time and events carry
 * over from step to step, so the order of steps in a table or loop matters. The last two tests
 * instead start controls with bad settings and count the error lines.
 */
#include "engine/player/avatar/EntityAvatarPart.h"
#include "game/interaction/ControlRig.h"
#include "game/interaction/controls/CircularInteractable.h"
#include "game/interaction/controls/ClankIndicator.h"
#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/interaction/controls/PushInteractable.h"
#include "game/interaction/controls/PushInteractionShape.h"
#include "host/input/InputDevices.h"

namespace Fennic::Solvane::Interaction {
namespace {

using CustomDirect::CustomDirectInteractable;
using Host::Hand;

// This is 20 cm below his eyes and 60 cm before them.
constexpr glm::vec3 Spot{0, 1.4f, 0.6f};

/// So many metres beyond the face of a button at `Spot`. A tracked hand is a ball of 5 cm radius.
glm::vec3 Deep(float depth) {
    // Positive depth leads away from the player, into the control. At -0.07 the front of the ball
    // ends 2 cm short of the plane through `Spot`; at -0.045 it is 5 mm past it, as -0.045 + 0.05
    // = 0.005.
    return Spot + Host::Axis::Forward * depth;
}

/// Round a control at `Spot`, counter-clockwise from the top as the player sees it.
glm::vec3 Around(float degrees, float radius, float z) {
    // The offset `z` lies along the axis of rotation, so it stays the same at any angle. A
    // negative one brings the hand nearer to the player.
    return Spot + Host::AxisRotation(degrees, Host::Axis::Forward) * glm::vec3(0, radius, z);
}

// ---- The touch button ----

struct TouchRig : ControlRig {
    // The base class opens the scene and waits first, then `button` is found by its initializer,
    // and only then does this body run. Events from the start of the scene are therefore not
    // recorded.
    explicit TouchRig(std::string_view fields = R"("m_isPressable": true)")
        : ControlRig(Control("TouchButton", "Touch", Spot, "CustomDirectInteractable", fields)) {
        Watch(*button, {"m_hoverEnteredEvent", "m_hoverExitedEvent", "m_pressEnteredEvent", "m_pressExitedEvent",
                        "m_holdEnteredEvent", "m_holdExitedEvent", "m_longHoldCompletedEvent",
                        "m_longHoldCancelledEvent", "m_focusEnteredEvent", "m_focusExitedEvent"});
    }

    // Stops before the face first and then goes in, and leaves the right hand there with its front
    // 1 cm past the plane. The hand must be outside and earlier events must have been read,
    // because the expectation compares everything recorded so far.
    void Press() {
        PutHand(Deep(-0.07f));
        PutHand(Deep(-0.04f), Hand::Right, 8);
        EXPECT_EQ(Heard(), "hoverEntered pressEntered holdEntered");
    }

    // The face rests at 0. Negative values are towards the player, where it comes to meet a hand;
    // positive ones are pushed in.
    static float Face() { return Named("Face").LocalPosition().z; }
    // The filled share of the long hold, from 0 to 1.
    static float Gauge() { return The<Host::SpriteVisual>("Gauge")->OwnMaterial()->GetFloat("_FillAmount"); }
    // The hand that the player sees. It can stay behind the tracked one, which `Palm()` follows.
    static float ShownHand() { return PlayerHands::SpawnedHand(PlayerHands::HandType::Right)->Place()->Position().z; }

    Host::Ref<CustomDirectInteractable> button = The<CustomDirectInteractable>();
};

// Leads one hand through approach, retreat, press, release and a touch from behind, and checks
// events and face after each step.
TEST(TouchButton, FollowsAWholePress) {
    TouchRig rig;
    struct Step {
        float depth;
        double seconds;
        const char* events;
        float face;
    };
    // The tracked hand takes four frames for a step, then `seconds` pass. After leaving, the face
    // still stands out at -0.008 when 0.1 s have gone by, but is back at 0 after 0.6 s. While
    // pressed it follows the finger up to 0.008, however deep that goes. A hand at 0.15 spans 0.10
    // to 0.20 and so lies wholly behind the button; it causes no pressEntered.
    const Step steps[] = {
        {-0.07f, 0.3, "hoverEntered", -0.008f},
        {-0.2f, 0.1, "hoverExited", -0.008f},
        {-0.07f, 0.6, "hoverEntered", -0.008f},  // back in time: it never went in
        {-0.045f, 0.1, "pressEntered holdEntered", -0.008f},
        {-0.035f, 0, "", 0.002f},
        {-0.035f, 0.02, "", 0.002f},  // a still finger, in an odd and an even frame
        {-0.035f, 0, "", 0.002f},
        {0.03f, 0, "", 0.008f},
        {-0.07f, 0, "pressExited holdExited", -0.008f},
        {-0.2f, 0.6, "hoverExited", 0},
        {0.15f, 0.1, "", 0},  // from behind
        {0.5f, 0.1, "pressExited", 0},
    };
    for (const Step& step : steps) {
        // Shows the index of the step when an expectation fails.
        SCOPED_TRACE(&step - steps);
        rig.PutHand(Deep(step.depth));
        rig.Wait(step.seconds);
        EXPECT_EQ(rig.Heard(), step.events);
        EXPECT_NEAR(rig.Face(), step.face, 0.0002);
    }
}

TEST(TouchButton, HoldsTheHandBackAndComesBackAfterAFingerThatWentThrough) {
    TouchRig rig;
    rig.Press();
    rig.PutHand(Deep(0.12f));
    // The tracked hand is 12 cm past the face, but the shown one has not gone through.
    EXPECT_LT(rig.ShownHand(), Spot.z);
    // Sideways at the same depth the button is no longer in the way, so the shown hand must return
    // to the tracked one, and the face to its rest.
    rig.PutHand(Deep(0.12f) + glm::vec3(0.3f, 0, 0));
    rig.Wait(0.6);
    EXPECT_NEAR(rig.ShownHand(), Spot.z + 0.12f, 0.001);
    EXPECT_EQ(rig.Face(), 0);
}

TEST(TouchButton, ALongHoldEndsOnceWhateverEndsIt) {
    TouchRig rig(R"("m_isLongHoldable": true, "m_longHoldCompletionDuration": 1)");
    // Each way to end a hold is paired with the exact events it causes, in their order. Only the
    // first lets the time run out; the others interrupt it about halfway.
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { rig.Wait(0.6); }, "longHoldCompleted holdExited"},
        {[&] { rig.PutHand(Deep(-0.07f)); }, "pressExited holdExited longHoldCancelled"},
        {[&] { rig.button->SetEnabled(false); }, "longHoldCancelled"},
        {[&] { rig.button->UpdateInteractAbility(false); }, "longHoldCancelled"},
        {[&] { rig.button->UpdatePressAbility(false); }, "longHoldCancelled"},
        {[&] { rig.button->ForceCancelInteract(); }, "holdExited pressExited hoverExited longHoldCancelled"},
    };
    for (const auto& [end, events] : cases) {
        SCOPED_TRACE(events);
        rig.Press();
        rig.Wait(0.4);
        // The frames that ran inside `Press` count towards the hold too, which is why 0.4 s of
        // waiting give about 0.5 of the one second.
        EXPECT_NEAR(rig.Gauge(), 0.5, 0.1);
        end();
        // This is longer than the rest of the hold. A hold that went on in secret would complete
        // here and add a second ending to the events.
        rig.Wait(1);
        EXPECT_EQ(rig.Heard(), events);
        EXPECT_EQ(rig.Gauge(), 0);
        // The hand is still where the case left it, yet the button no longer holds the shown one
        // back.
        EXPECT_NEAR(rig.ShownHand(), rig.Palm().Place()->Position().z, 0.001);

        // The hand leaves before the button is switched on again, so that the next round starts
        // with a fresh approach. All three settings are restored, whichever of them the case
        // changed.
        rig.PutHand(ControlRig::Away);
        rig.button->SetEnabled(true);
        rig.button->UpdatePressAbility(true);
        rig.button->UpdateInteractAbility(true);
        rig.Wait(0.6);
        EXPECT_EQ(rig.Face(), 0);
        // Drops the events of leaving and restoring, which would otherwise spoil the comparison in
        // `Press`.
        rig.Heard();
    }

    // Destroys the button from inside its own progress notification. The threshold of 0.3 lies
    // beyond what `Press` reaches, so the events of the press are read before that. No ending may
    // be heard afterwards. This has to come last, since the button is gone then.
    const auto destroying =
        rig.button->ReactiveLongHoldProgress().Where([](float progress) { return progress > 0.3f; }).Subscribe([&] {
            Host::DestroyNow(rig.button->Self());
        });
    rig.Press();
    rig.Wait(1.5);
    EXPECT_EQ(rig.Heard(), "");
}

TEST(TouchButton, IgnoresAHandAroundWhichItAppearsUntilThatPushes) {
    TouchRig rig;
    // In both ways the hand is already inside the button when it becomes usable again.
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"its object is switched on",
         [&] {
             rig.button->Self()->SetActive(false);
             rig.Frames(2);
             rig.button->Self()->SetActive(true);
         }},
        {"its zones are",
         [&] {
             rig.button->UpdateInteractAbility(false);
             // Called while interaction is off, so the hand is marked as present before the zones
             // return.
             rig.button->IgnorePresentHands();
             rig.button->UpdateInteractAbility(true);
         }},
    };
    for (const auto& [way, appear] : ways) {
        SCOPED_TRACE(way);
        rig.Press();
        appear();
        // What switching off and on caused is dropped; only the time after it counts.
        rig.Heard();
        rig.Wait(0.5);
        EXPECT_EQ(rig.Heard(), "");
        // Moving 3 cm further in is a push by the hand itself, and now the whole sequence of
        // events comes.
        rig.PutHand(Deep(-0.01f));
        EXPECT_EQ(rig.Heard(), "hoverEntered pressEntered holdEntered");
        rig.PutHand(rig.Away);
        rig.Heard();
    }
}

TEST(TouchButton, IsNotPressedByAHandToWhichItMoves) {
    TouchRig rig;
    Host::Transform& place = *rig.button->Place();
    // Slides the button sideways to the hand, 2 cm per frame, and stops within about 2 cm of
    // `Spot`.
    const auto slideFrom = [&](float side) {
        for (; side > 0; side -= 0.02f) {
            place.SetPosition(Spot + glm::vec3(side, 0, 0));
            rig.Frames(1);
        }
        rig.Wait(0.5);
    };
    place.SetPosition(Spot + glm::vec3(0.4f, 0, 0));
    // The front of the hand is 3 cm past the plane of the face, so the button would count as
    // pressed if depth alone decided.
    rig.PutHand(Deep(-0.02f));
    rig.Wait(0.6);
    slideFrom(0.4f);
    // Hovering is allowed here, hence the search for one event instead of a comparison of all.
    EXPECT_FALSE(rig.Heard().contains("pressEntered"));
    // The button now stands still and the hand moves 3 cm, which does count.
    rig.PutHand(Deep(0.01f));
    EXPECT_TRUE(rig.Heard().contains("pressEntered"));
}

// The button is before the hand again in every frame, as an answer is that follows his gaze.
TEST(TouchButton, IsNotPressedByAHandThatHangsWhateverHisBodyDoes) {
    TouchRig rig;
    auto& headset = *Host::SimulatedHeadset::Current();
    const Host::Pose head = headset.head;
    const glm::vec3 hand{0.15f, -0.35f, 0.35f};  // from his eyes
    rig.PutHand(rig.Eyes() + hand);
    rig.Wait(0.6);
    // The face is 2 cm beyond the middle of the hand, so the ball reaches 3 cm through it from the
    // start.
    rig.button->Place()->SetPosition(rig.Palm().Place()->Position() + glm::vec3(0, 0, 0.02f));
    rig.Heard();

    // Each makes the poses of head and hand from the progress of the movement.
    struct Poses {
        float turn;         // of the head, in degrees
        float turnOfHand;   // about him
        glm::vec3 move{0};  // of the head
        glm::vec3 moveOfHand{0};
    };
    // Progress runs from 0 to 1. Each function must give the resting pose at 0, because the way
    // back ends there and the next movement begins there. In the second one, at 0.5 the head has
    // turned by 60 degrees and the hand not at all; at 1 both have.
    const std::pair<const char*, std::function<Poses(float)>> movements[] = {
        {"turns", [](float t) { return Poses{60 * t, 60 * t}; }},
        {"turns, first the head and then the body",
         [](float t) { return Poses{60 * std::min(1.0f, 2 * t), 60 * std::max(0.0f, 2 * t - 1)}; }},
        {"steps forward", [](float t) { return Poses{0, 0, {0, 0, 0.5f * t}, {0, 0, 0.5f * t}}; }},
        {"kneels", [](float t) { return Poses{0, 0, {0, -0.6f * t, 0}, {0, -0.5f * t, 0}}; }},
        {"leans over", [](float t) { return Poses{0, 0, {0, -0.1f * t, 0.25f * t}, {0, -0.05f * t, 0.15f * t}}; }},
        {"sways", [](float t) { return Poses{0, 0, {}, glm::vec3(0.006f * std::sin(9 * t))}; }},
    };
    for (const auto& [name, posesAt] : movements) {
        SCOPED_TRACE(name);
        // The way back matters too: a hand that moves off on the way out comes nearer on the way
        // back.
        for (const bool isBack : {false, true}) {
            for (int frame = 1; frame <= 40; ++frame) {
                const float progress = static_cast<float>(frame) / 40;
                const Poses poses = posesAt(isBack ? 1 - progress : progress);
                headset.head = {head.position + poses.move, Host::AxisRotation(poses.turn, Host::Axis::Up)};
                // The hand turns about the place where the head was at first and has a shift of
                // its own, so it can lag behind the head. When he leans over, the head goes 25 cm
                // forward and the hand only 15 cm.
                headset.right.grip.position =
                    head.position + poses.moveOfHand + Host::AxisRotation(poses.turnOfHand, Host::Axis::Up) * hand;
                rig.Frames(1);
                // The button follows after the frame, so within a frame the hand does move against
                // it. During the step forward that is 0.5 m / 40 = 12.5 mm per frame towards the
                // face.
                rig.button->Place()->SetPosition(rig.Palm().Place()->Position() + glm::vec3(0, 0, 0.02f));
            }
            // Gives a press that is recognized late the time to show up.
            rig.Wait(0.6);
            EXPECT_FALSE(rig.Heard().contains("pressEntered"));
        }
    }
    // Now the button stays where it is and only the hand moves. This shows that the button was not
    // simply dead during the movements.
    headset.right.grip.position.z += 0.04f;
    rig.Frames(10);
    EXPECT_TRUE(rig.Heard().contains("pressEntered"));
}

// After a press further up, his arm goes back to his side.
TEST(TouchButton, IsNotPressedByAHandThatSinksToIt) {
    TouchRig rig;
    rig.PutHand(Deep(-0.02f) + glm::vec3(0, 0.2f, 0));
    rig.Wait(0.6);
    // Sinks by 1 cm per frame at constant depth, with the front of the hand already 3 cm past the
    // plane of the face.
    for (float height = 0.2f; height >= 0; height -= 0.01f) {
        rig.PutHand(Deep(-0.02f) + glm::vec3(0, height, 0), Hand::Right, 1);
    }
    rig.Wait(0.6);
    EXPECT_EQ(rig.Heard(), "hoverEntered");
    rig.PutHand(Deep(0.02f));
    EXPECT_EQ(rig.Heard(), "pressEntered holdEntered");
}

TEST(TouchButton, IsPressedByTheHandThatCameFirstHoweverFastThatWas) {
    TouchRig rig(R"("m_isLongHoldable": true, "m_longHoldCompletionDuration": 1)");
    rig.PutHand(Deep(0.02f));  // in a single frame, from outside past the face
    EXPECT_EQ(rig.Heard(), "hoverEntered pressEntered holdEntered");
    // The second hand reaches 2 cm past the face and leaves again. Neither may cause an event or
    // cancel the hold of the first.
    rig.PutHand(Deep(-0.03f), Hand::Left);
    rig.PutHand(rig.Away, Hand::Left);
    EXPECT_EQ(rig.Heard(), "");
    rig.Wait(1);
    EXPECT_EQ(rig.Heard(), "longHoldCompleted holdExited");
}

TEST(TouchButton, StaysPressedUntilTheLastOfTwoHandsLeaves) {
    TouchRig rig(R"("m_isLongHoldable": true, "m_longHoldCompletionDuration": 1)");
    // The first case waits long enough for the second hand to finish the hold that the first
    // began. The second case lets go before that.
    for (const auto& [seconds, events] :
         {std::pair(0.7, "longHoldCompleted holdExited"), {0.1, "pressExited holdExited longHoldCancelled"}}) {
        SCOPED_TRACE(events);
        rig.Press();
        rig.PutHand(Deep(-0.07f), Hand::Left);
        rig.PutHand(Deep(0.02f), Hand::Left);
        rig.Wait(0.3);
        rig.PutHand(rig.Away);
        EXPECT_EQ(rig.Heard(), "");
        // The progress is kept when the first hand leaves; starting again would put the gauge near
        // 0.
        EXPECT_GT(rig.Gauge(), 0.3f);
        rig.Wait(seconds);
        rig.PutHand(Deep(-0.07f), Hand::Left);
        // Only the beginning is compared, because a press outlasts its completed hold and may
        // still report its own end after it.
        EXPECT_TRUE(rig.Heard().starts_with(events));
        rig.PutHand(rig.Away, Hand::Left);
        rig.Wait(0.6);
        rig.Heard();
    }
}

TEST(TouchButton, ComesOutAgainForTheHandThatStaysBeforeIt) {
    TouchRig rig;
    rig.PutHand(Deep(-0.07f), Hand::Left);
    for (const float depth : {-0.07f, -0.045f, 0.03f}) {
        rig.PutHand(Deep(depth));
    }
    EXPECT_NEAR(rig.Face(), 0.008, 0.0002);
    // The pressing hand goes aside, while the left one still waits before the face. So the face
    // comes out to -0.008 instead of resting at 0.
    rig.PutHand(Deep(0.03f) + glm::vec3(0.3f, 0, 0));
    rig.Wait(0.2);
    EXPECT_NEAR(rig.Face(), -0.008, 0.0002);
}

TEST(TouchButton, IsNotPressedFromBehindWhileTheOtherHandIsBeforeIt) {
    TouchRig rig;
    rig.PutHand(Deep(-0.07f), Hand::Left);
    // The right hand is wholly behind the button, and the single hoverEntered belongs to the left
    // one.
    rig.PutHand(Deep(0.15f));
    EXPECT_EQ(rig.Heard(), "hoverEntered");
    rig.PutHand(Deep(-0.04f), Hand::Left, 8);
    EXPECT_EQ(rig.Heard(), "pressEntered holdEntered");
}

TEST(TouchButton, HasFocusWhileTheHeadIsNearAlongTheFloor) {
    TouchRig rig(R"("m_isFocusable": true)");
    // Height does not count. The first place is 1.6 m away along the floor, the second only about
    // 1.41 m (1 m aside and 1 m ahead), although it is 3.4 m above his eyes. The focus from the
    // start was gained before the events were watched.
    for (const auto& [place, events] :
         {std::pair(glm::vec3(0, 1.4f, 1.6f), "focusExited"), {{1, 5, 1}, "focusEntered"}}) {
        rig.button->Place()->SetPosition(place);
        rig.Frames(2);
        EXPECT_EQ(rig.Heard(), events);
    }
}

// ---- The push button ----

TEST(PushButton, TriggersByDepthAndTime) {
    ControlRig rig(
        Control("PushButton", "Push", Spot, "PushInteractable", R"("m_reTriggerInterbal": 1, "m_popSpeed": 0.05)"));
    rig.Watch<PushInteractable::InteractionArgs>(*rig.The<PushInteractable>(), {"m_triggerEvent", "m_untriggerEvent"});
    struct Step {
        Hand hand;
        float depth;
        double seconds;
        const char* events;
        float cap;
    };
    // The cap follows the deepest hand between 0 and 0.03. It triggers near 0.02 but untriggers
    // only near 0.01, so a hand that trembles at one limit does not repeat the event. On the way
    // back it pops at 0.05 m/s: from 0.03, in 0.2 s, to 0.02. The interval of one second counts
    // from the untrigger: after 0.1 + 0.7 s the button is still silent, and in the next 0.4 s it
    // triggers without a new push.
    const Step steps[] = {
        {Hand::Right, 0.019f, 0.1, "", 0.019f},
        {Hand::Right, 0.021f, 0.1, "trigger", 0.021f},
        {Hand::Right, 0.06f, 0.1, "", 0.03f},
        {Hand::Right, 0, 0.2, "", 0.02f},  // no faster than it pops
        {Hand::Right, 0.011f, 0.4, "", 0.011f},
        {Hand::Right, 0.009f, 0.1, "untrigger", 0.009f},
        {Hand::Right, 0.025f, 0.7, "", 0.025f},  // too soon
        {Hand::Right, 0.025f, 0.4, "trigger", 0.025f},
        {Hand::Left, 0.005f, 0.1, "", 0.025f},  // another hand is in nobody's way
        {Hand::Left, 0.03f, 0.1, "", 0.03f},
        {Hand::Right, -0.3f, 0.1, "", 0.03f},
        {Hand::Left, -0.3f, 0.7, "untrigger", 0},
    };
    const auto& vibrations = Host::SimulatedHeadset::Current()->VibrationLog();
    for (const Step& step : steps) {
        SCOPED_TRACE(&step - steps);
        const std::size_t felt = vibrations.size();
        // The whole duration goes into `PutHand` here, with no further wait, so that a step lasts
        // just its `seconds` and the popped distance can be calculated.
        rig.PutHand(Deep(step.depth), step.hand, Host::Round(step.seconds / rig.ExactFrame));
        // The hand must feel a vibration in the steps that trigger, and in no others.
        EXPECT_EQ(vibrations.size() > felt, step.events == std::string_view("trigger"));
        EXPECT_EQ(rig.Heard(), step.events);
        EXPECT_NEAR(rig.Named("Cap").LocalPosition().z, step.cap, 0.001);
    }
}

TEST(PushButton, AShapePushesOverTheFaceAndAtItsRim) {
    ControlRig rig(R"({"$name": "Face"}, {"$name": "Tip", "$id": "tip", "$components": [
        {"$type": "PushInteractionShape", "m_elements": [{"BaseTransform": "#tip", "Radius": 0.05}]}]})");
    // The face has a radius of 0.1 and the ball one of 0.05. Over the face the depth is that of
    // the ball's foremost point, -0.02 + 0.05 = 0.03; a ball that falls short, at -0.08, gives 0.
    // With its middle 1.5 cm outside the rim it pushes less deep, and 10 cm outside not at all.
    const std::pair<glm::vec3, float> cases[] = {
        {{0.05f, 0, -0.02f}, 0.03f}, {{0.05f, 0, -0.08f}, 0}, {{0.115f, 0, -0.02f}, 0.02f}, {{0.2f, 0, 0.02f}, 0}};
    for (const auto& [tip, depth] : cases) {
        rig.Named("Tip").SetPosition(tip);
        const auto shape = rig.The<PushInteractionShape>("Tip");
        EXPECT_NEAR(shape->GetNearestInteractableLocalPosition(rig.Named("Face"), 0.1f).z, depth, 1e-4) << tip.x;
        for (const glm::vec3& axis : {glm::vec3(1, 0, 0), {0, 1, 0}, {-1, 0, 0}, {0, -1, 0}, {0, 0, -1}}) {
            // Turns the case so that its forward direction becomes `axis`; the depth along that
            // axis must stay the same. The slanted up vector is parallel to none of these axes,
            // which the rotation needs.
            rig.Named("Tip").SetPosition(Host::LookRotation(axis, {0.6f, 0.8f, 0}) * tip);
            const glm::vec3 point = shape->GetNearestInteractableLocalPosition(rig.Named("Face"), 0.1f, axis);
            EXPECT_NEAR(glm::dot(point, axis), depth, 1e-4) << tip.x;
        }
    }
}

// ---- Dial and crank ----

TEST(Dial, CountsWholeTurnsButNoJumps) {
    // A division of 36 makes steps of 10 degrees.
    ControlRig rig(Control("Dial", "Dial", Spot, "CircularInteractable", R"("m_division": 36, "m_initDegree": 20)"));
    const auto dial = rig.The<CircularInteractable>();
    const auto turnTo = [&](int degrees) {
        rig.PutHand(Around(static_cast<float>(degrees), 0.06f, -0.03f));
        return dial->Value();
    };
    // The hand is at 100 degrees when it grips, so the dial counts from there: its value is 20 +
    // degrees - 100, rounded to a step. At 104 that is 24 and stays 20, at 105 it is 25 and
    // becomes 30.
    turnTo(100);
    rig.Play("grip: right");
    EXPECT_EQ(dial->Value(), 20);
    EXPECT_EQ(turnTo(104), 20);
    EXPECT_EQ(turnTo(105), 30);
    // Steps of 40 degrees are small enough to be followed through whole turns, up to 820 - 80 =
    // 740.
    for (int degrees = 140; degrees <= 820; degrees += 40) {
        turnTo(degrees);
    }
    EXPECT_EQ(dial->Value(), 740);
    // A jump of 90 degrees is ignored and does not move the starting point either: the next
    // position is measured from 820 again and adds 50.
    EXPECT_EQ(turnTo(820 + 90), 740);
    EXPECT_EQ(turnTo(820 + 50), 790);
    rig.Play("let go: right\nwait: 0.5");
    EXPECT_EQ(turnTo(820), 790);
    // Two whole turns drop out of the shown angle: 790 - 720 = 70.
    EXPECT_NEAR(rig.Named("Knob").LocalEulerAngles().z, 70, 0.5);

    rig.Watch<int>(*dial, {"m_updateEvent", "m_resetEvent"});
    dial->SetEnabled(false);
    dial->SetEnabled(true);
    EXPECT_EQ(rig.Heard(), "reset");
}

TEST(Dial, IsTurnedByTheFirstOfTwoHandsAlone) {
    ControlRig rig(Control("Dial", "Dial", Spot));
    const auto dial = rig.The<CircularInteractable>();
    const auto turnTo = [&](float degrees, Hand hand) {
        rig.PutHand(Around(degrees, 0.06f, -0.03f), hand);
        return dial->Value();
    };
    turnTo(0, Hand::Right);
    turnTo(180, Hand::Left);
    rig.Play("grip: right\ngrip: left");
    // The left hand grips second, so its movement has no effect.
    EXPECT_EQ(turnTo(210, Hand::Left), 0);
    EXPECT_EQ(turnTo(30, Hand::Right), 30);
    rig.Play("let go: left");
    EXPECT_EQ(turnTo(60, Hand::Right), 60);
    rig.Play("grip: left\nlet go: right");
    // The left hand does not take over when the right one lets go, though it still grips. It has
    // to grip anew, and then counts from where it is: 60 + 30 = 90.
    EXPECT_EQ(turnTo(180, Hand::Left), 60);
    rig.Play("let go: left\ngrip: left");
    EXPECT_EQ(turnTo(210, Hand::Left), 90);
}

TEST(Dial, TurnsAlsoByAWheelThatSendsLessThanAStepAtATime) {
    ControlRig rig(R"({"$template": "Controls/Dial", "$components": [{"$type": "MouseWheelTurner"}]})", Device::Mouse);
    // Fifty times 0.02 make one whole notch. The fractions must be added up across frames, since
    // each alone is too small to turn the dial.
    for (int frame = 0; frame < 50; ++frame) {
        Host::InputDevices::Running().Receive(Host::MouseWheelEvent{.notches = {0, 0.02f}});
        rig.Frames(1);
    }
    EXPECT_EQ(rig.The<CircularInteractable>()->Value(), 90);
}

TEST(Crank, FollowsAtItsSpeedWithinSwappedLimitsAndWindsBack) {
    // The limits are given in reverse, 720 as the lowest and -30 as the highest, and must work as
    // the range from -30 to 720.
    ControlRig rig(R"({"$name": "Wheel", "$id": "wheel"},
        {"$template": "Controls/Crank", "$position": [0, 1.4, 0.6], "$children": [{"$part": "Shaft", "$components": [
            {"$type": "ClankIndicator", "$part": true, "m_axis": "Z", "m_rotateMaxSpeed": 200, "m_minRotate": 720,
             "m_maxRotate": -30, "m_autoBackToDefaultSpeed": 360, "m_clankStartSE": "#sound", "m_clankEndSE": "#sound",
             "m_additionalHandles": [{"Axis": "Y", "Rate": 0.1, "Target": "#wheel"}]}]}]},
        {"$id": "sound", "$components": [{"$type": "FNSSource", "PlayCue": "SE_showroom_bell_low"}]})");
    const auto crank = rig.The<ClankIndicator>();
    const auto turnTo = [&](float degrees, int frames) {
        rig.PutHand(Around(degrees, 0.11f, -0.09f), Hand::Right, frames);
        return crank->CurrentRotate();
    };
    turnTo(0, 4);
    rig.Play("grip: right");
    EXPECT_NEAR(turnTo(1.5f, 4), 1.5, 0.1);
    rig.Play("not hears: SE_showroom_bell_low");
    // At 200 degrees per second the crank cannot reach the hand within 15 frames and gets to about
    // 50.
    EXPECT_NEAR(turnTo(90, 15), 50, 4);
    EXPECT_GT(Host::SimulatedHeadset::Current()->VibrationNow(Hand::Right).amplitude, 0);
    rig.Play("hears: SE_showroom_bell_low");
    EXPECT_NEAR(turnTo(-60, 90), -30, 0.01);
    // Quarter turns with 30 frames each give the crank time to catch up, so it follows more than
    // two turns and stops at the limit of 720.
    for (int degrees = 0; degrees <= 810; degrees += 90) {
        turnTo(static_cast<float>(degrees), 30);
    }
    EXPECT_EQ(crank->CurrentRotate(), 720);
    // The additional handle turns at a rate of 0.1: 720 * 0.1 = 72.
    EXPECT_NEAR(rig.Named("Wheel").LocalEulerAngles().y, 72, 0.01);

    rig.Play("let go: right\nwait: 0.7");
    // Winding back begins only after a pause. At 360 degrees per second the first turn takes one
    // second, so after 0.7 + 1.1 s about one turn remains. It unwinds both turns, although 720 and
    // 0 look alike.
    EXPECT_EQ(crank->CurrentRotate(), 720);
    rig.Wait(1.1);
    EXPECT_NEAR(crank->CurrentRotate(), 360, 20);
    rig.Wait(1.2);
    EXPECT_EQ(crank->CurrentRotate(), 0);
}

TEST(Crank, StaysInOneHandWhenTheOtherLetsGo) {
    ControlRig rig(R"({"$template": "Controls/Crank", "$position": [0, 1.4, 0.6]})");
    const auto crank = rig.The<ClankIndicator>();
    const auto turnTo = [&](float degrees, Hand hand) {
        rig.PutHand(Around(degrees, 0.11f, -0.09f), hand, 30);
        // With the template's own settings the crank counts the other way round than in the test
        // above.
        return -crank->CurrentRotate();
    };
    // The right hand always grips first, so the two rounds release once the earlier and once the
    // later hand.
    for (const auto& [first, second] : {std::pair("right", "left"), {"left", "right"}}) {
        SCOPED_TRACE(first);
        turnTo(0, Hand::Left);
        turnTo(0, Hand::Right);
        rig.Play("grip: right\ngrip: left");
        rig.Play(fmt::format("let go: {}", first));
        const Hand hand = std::string_view(second) == "left" ? Hand::Left : Hand::Right;
        EXPECT_NEAR(turnTo(-40, hand), -40, 1);
        EXPECT_NEAR(turnTo(0, hand), 0, 1);
        rig.Play(fmt::format("let go: {}", second));
        EXPECT_FALSE(crank->IsGrab());
    }
}

TEST(Controls, ThatCannotStartSaySoOnceAndStayDead) {
    // Each of the four has a different fault: 7 does not divide 360, 0 is out of range, the moving
    // part has no parent, and a renderer is null.
    ControlRig rig(
        Listed(Control("Dial", "Seventh", Spot, "CircularInteractable", R"("m_division": 7)"),
               Control("Dial", "None", Spot, "CircularInteractable", R"("m_division": 0)"),
               Thing("Loose", Spot, R"({"$type": "PushInteractable", "m_movingPart": "#Loose"})"),
               Control("TouchButton", "Bare", Spot, "CustomDirectInteractable", R"("m_gageRenderer": null)")));
    // All four are at this place, so a hand that touches and grips there would make them report
    // again if they were still running.
    rig.PutHand(Spot);
    Host::SimulatedHeadset::Current()->right.gripValue = 1;
    rig.Wait(0.3);
    EXPECT_EQ(std::ranges::count(rig.errors, '\n'), 4) << rig.errors;
    for (const char* message :
         {R"("Seventh" cannot start. "division" is not a divisor of 360)",
          R"("None" cannot start. "division" requires [1, 360])",
          R"("Loose" cannot start. "Loose" does not have the parent)", R"("Bare" cannot start.)"}) {
        EXPECT_NE(rig.errors.find(message), std::string::npos) << rig.errors;
    }
    // The rig's destructor expects no errors, so those that were provoked must be removed.
    rig.errors.clear();
}

TEST(Controls, NameTheReferenceThatIsMissingOnce) {
    const std::pair<const char*, const char*> cases[] = {
        {"InteractableEventProxy", "m_interactable"},
        {"InteractorEventProxy", "m_interactor"},
        {"TagDetectionInteractableEvent", "m_interactable"},
        {"DelayInteractableSelectedChecker", "m_interactable"},
        {"HapticEventSource", "m_interactable"},
        {"SocketSimpleAnimation", "m_Collider"},
        {"AvatarHandVisibleController", "m_Interactor"},
        {"InteractionCanceller", "m_Interactable"},
        {"PushInteractable", "m_movingPart"},
        {"MemoryDiveAnimationController", "m_Animator"},
        {"LaserHandPoseChanger", "m_laserController"},
    };
    // An empty object comes first so that each further one can be appended with a leading comma.
    std::string objects = "{}";
    for (const auto& [type, field] : cases) {
        objects += fmt::format(R"(, {{"$components": [{{"$type": "{}"}}]}})", type);
    }
    ControlRig rig(objects);
    EXPECT_EQ(std::ranges::count(rig.errors, '\n'), std::ssize(cases)) << rig.errors;
    for (const auto& [type, field] : cases) {
        // The message says that the field of this type is not specified.
        EXPECT_NE(rig.errors.find(fmt::format("{}の{}が指定されていません", type, field)), std::string::npos) << type;
    }
    rig.errors.clear();
}

}  // namespace
}  // namespace Fennic::Solvane::Interaction
