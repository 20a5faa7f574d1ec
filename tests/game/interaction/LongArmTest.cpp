/*
 * These tests work controls from a distance with mouse and keyboard: a laser finds a thing, and
 * the simulated palm goes out to it to hover, press or hold. Scripts and raw input events drive
 * the player, and the events that controls send are recorded and compared as text. One group runs
 * the same script with mouse and headset and expects equal events. Others cover the handover
 * between the two, quick clicks, hidden or distant targets, things that vanish while in use, and
 * pauses.
 */
#include "CountAllocations.h"
#include "app/playthrough/SimulatedPlayer.h"
#include "game/interaction/ControlRig.h"
#include "game/interaction/controls/CircularInteractable.h"
#include "game/interaction/controls/ClankIndicator.h"
#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/interaction/controls/PushInteractable.h"
#include "game/menus/pause/PauseSystem.h"
#include "host/input/InputDevices.h"
#include "host/physics/Body.h"

namespace Fennic::Solvane::Interaction {
namespace {

using CustomDirect::CustomDirectInteractable;

// Events are recorded by field name without "m_" and "Event", so a full stroke reads "trigger
// untrigger". The argument type must be named because these events carry arguments.
void WatchPush(ControlRig& rig, std::string_view name) {
    rig.Watch<PushInteractable::InteractionArgs>(*rig.The<PushInteractable>(name),
                                                 {"m_triggerEvent", "m_untriggerEvent"});
}

// The prefix tells several watched things apart, as in "Key.selectEntered". InteractionSide fits
// both interactables and interactors, so sockets can be watched as well.
void WatchHolding(ControlRig& rig, std::string_view name) {
    const auto side = rig.The<Host::InteractionSide>(name);
    rig.Watch<Host::SelectEnterArgs>(*side, {"m_selectEntered"}, std::string(name) + ".");
    rig.Watch<Host::SelectExitArgs>(*side, {"m_selectExited"}, std::string(name) + ".");
}

/// Points at the thing for a moment, and clicks for a single frame.
void ClickBriefly(ControlRig& rig, std::string_view name) {
    // Forget starts the movement without waiting for it, and the frames below carry it out. The
    // aim may thus still be in progress when the next click comes, as the tests of quick clicks
    // need.
    SimulatedPlayer::PointAtAsync(rig.Named(name).Position()).Forget();
    rig.Frames(8);
    // Press and release are one frame apart, the shortest click that is still seen as two states.
    for (const bool isDown : {true, false}) {
        Host::InputDevices::Running().Receive(
            Host::MouseButtonEvent{.button = Host::MouseButton::Left, .isDown = isDown});
        rig.Frames(1);
    }
}

const Host::Transform& Head() {
    return *Platform::VRPlatformManager::Instance()->HeadObject()->Place();
}

// The parameter is the device, so the body below runs once with the mouse and once with the
// headset.
class EveryControl : public testing::TestWithParam<Device> {};
INSTANTIATE_TEST_SUITE_P(MouseAndHeadset, EveryControl, testing::Values(Device::Mouse, Device::Headset),
                         testing::PrintToStringParamName());

TEST_P(EveryControl, GivesTheSameEvents) {
    ControlRig rig(Listed(Control("TouchButton", "Touch", {-0.5f, 1.5f, 0.7f}, "CustomDirectInteractable",
                                  R"("m_isLongHoldable": true, "m_longHoldCompletionDuration": 1.5)"),
                          Control("PushButton", "Push", {-0.5f, 1.2f, 0.7f}),
                          Control("Dial", "Dial", {0, 1.5f, 0.7f}, "CircularInteractable", R"("m_division": 8)"),
                          Control("Crank", "Crank", {0, 1.1f, 0.7f}),
                          Thing("Key", {0.5f, 1.2f, 0.7f}, R"({"$type": "GrabInteractable"})"),
                          Control("Socket", "Socket", {0.5f, 1.5f, 0.7f}, "InteractionTagFilteredSocketInteractor",
                                  R"("m_tagLimited": false)")),
                   GetParam());
    rig.Watch(*rig.The<CustomDirectInteractable>(),
              {"m_pressEnteredEvent", "m_pressExitedEvent", "m_holdEnteredEvent", "m_holdExitedEvent",
               "m_longHoldCompletedEvent", "m_longHoldCancelledEvent"});
    WatchPush(rig, "Push");
    rig.Watch<int>(*rig.The<CircularInteractable>(), {"m_updateEvent"});
    // "Handle" is part of the crank, which is turned by holding that part.
    for (const char* name : {"Handle", "Key", "Socket"}) {
        WatchHolding(rig, name);
    }

    // "@" stands for bringing the hand to a thing.
    const std::pair<std::string, const char*> cases[] = {
        {"push: Touch", "pressEntered holdEntered pressExited holdExited longHoldCancelled"},
        {"keep pushed: Touch 2", "pressEntered holdEntered longHoldCompleted holdExited pressExited"},
        {"push: Push", "trigger untrigger"},
        {"@Mark\npress: right\ncircle: Dial -90\nrelease: right", "update update"},
        {"@Handle\npress: right\ncircle: Crank 450\nrelease: right", "Handle.selectEntered Handle.selectExited"},
        {"@Key\npress: right\n@Socket", "Key.selectEntered"},
        {"release: right", "Key.selectExited Socket.selectEntered Key.selectEntered"},
        {"@Key\npress: right", "Socket.selectExited Key.selectExited Key.selectEntered"},
    };
    // The cases are copied because the script is edited, and they build on each other. The key
    // gripped in one case is let go over the socket in the next, and taken out of it in the one
    // after.
    for (auto [script, events] : cases) {
        // The replacement contains no "@", so the search ends. "@Key" becomes "point at: Key" with
        // the mouse and "reach: right Key" with the headset.
        for (std::size_t at; (at = script.find('@')) != std::string::npos;) {
            script.replace(at, 1, GetParam() == Device::Mouse ? "point at: " : "reach: right ");
        }
        // The pause at the end lets late events, such as the release of a button, arrive before
        // they are compared.
        rig.Play(script + "\nwait: 0.2");
        EXPECT_EQ(rig.Heard(), events) << script;
    }
    // Eight divisions make steps of 45 degrees, so a quarter turn gives the two updates above and
    // a value of 90.
    EXPECT_EQ(rig.The<CircularInteractable>()->Value(), 90);
    // 450 degrees is a full turn and a quarter, so the crank must add up its turns and not start
    // again at 360.
    EXPECT_NEAR(rig.The<ClankIndicator>()->CurrentRotate(), 450, 3);
}

TEST(LongArm, TakesWhatIsGrippedInTheFrameInWhichHeTurnsToIt) {
    ControlRig rig(Thing("Key", {0, 1.4f, 0.9f}, R"({"$type": "GrabInteractable"})"), Device::Mouse);
    rig.Play("point at: Key");
    constexpr glm::vec2 Away{200, 0};
    auto& mouse = Host::InputDevices::Running();
    mouse.Receive(Host::MouseMoveEvent{.delta = Away});
    rig.Frames(5);
    EXPECT_FALSE(rig.Palm().HasHover());
    // Turning back and gripping arrive together, before another frame runs. The hand has to find
    // the key with the new direction before it handles the grip, or it would close on nothing.
    mouse.Receive(Host::MouseMoveEvent{.delta = -Away});
    mouse.Receive(Host::MouseButtonEvent{.button = Host::MouseButton::Right, .isDown = true});
    rig.Frames(5);
    rig.Play("holds: RightHand Key");
}

TEST(LongArm, StandsInForTheControllersOfAHeadsetWhileTheyAreOff) {
    ControlRig rig(Thing("Key", {0, 1.4f, 0.7f}, R"({"$type": "GrabInteractable"})"));
    auto& headset = *Host::SimulatedHeadset::Current();
    const auto click = [&](bool isDown) {
        Host::InputDevices::Running().Receive(
            Host::MouseButtonEvent{.button = Host::MouseButton::Right, .isDown = isDown});
        rig.Frames(10);
    };
    // The collider's size is noted before the mouse takes over, because the controllers must get
    // it back unchanged.
    const float radius = rig.Palm().Self()->Get<Host::Collider>()->Radius();
    // The second round shows that the exchange can be repeated and that the first one left nothing
    // behind.
    for (int round = 0; round < 2; ++round) {
        headset.left.isTracked = headset.right.isTracked = false;
        rig.Play(
            "look at: Key\nwait: 5.5\nreads: Please switch your controllers on. Until then, mouse and keyboard work.");
        click(true);
        rig.Play("holds: RightHand Key");
        // The mouse lets go before the controllers return, so the key is free for the grip that
        // follows.
        click(false);

        headset.left.isTracked = headset.right.isTracked = true;
        rig.Frames(5);
        EXPECT_EQ(rig.Palm().Self()->Get<Host::Collider>()->Radius(), radius);
        rig.PutHand(rig.Named("Key").Position());
        rig.Play("not finds: ControllersOff\ngrip: right\nholds: RightHand Key\nlet go: right");
        rig.PutHand(rig.Away);
    }
}

TEST(LongArm, GivesTheHandBackAsItWasThoughAPauseBeganBeforeItMoved) {
    ControlRig rig("{}");
    auto& headset = *Host::SimulatedHeadset::Current();
    const Host::Transform& palm = *rig.Palm().Place();
    // The local position is kept, since it is relative to the hand that carries the palm and is
    // what must be restored.
    const glm::vec3 place = palm.LocalPosition();
    headset.left.isTracked = headset.right.isTracked = false;
    // The pause has to begin right at the switch to the mouse, before the palm has moved for the
    // first time.
    rig.RunUntil([] { return Platform::VRPlatformManager::Platform()->IsHandInEye(); });
    for (const bool isPaused : {true, false}) {
        Pause::PauseSystem::Instance()->ChangePauseState(Pause::PauseType::System, isPaused);
        rig.Frames(5);
    }
    headset.left.isTracked = headset.right.isTracked = true;
    rig.Frames(5);
    // The comparison is exact: the saved place must be put back, not one calculated anew or never
    // saved because of the pause.
    EXPECT_EQ(palm.LocalPosition(), place);
}

TEST(LongArm, PointingNeverPresses) {
    // Behind the buttons lies a thing whose place is deep inside their strokes.
    ControlRig rig(
        Listed(Control("PushButton", "Push", {0, 1.5f, 1.5f}), Control("TouchButton", "Touch", {0.3f, 1.5f, 1.5f}),
               Thing("Far", {0.15f, 1.5f, 2.5f}, R"({"$type": "SimpleInteractable"})")),
        Device::Mouse);
    WatchPush(rig, "Push");
    // Only the start of a press is recorded, so the empty text below means that not one press
    // began.
    rig.Watch(*rig.The<CustomDirectInteractable>(), {"m_pressEnteredEvent"});
    rig.Play("point at: Push");
    EXPECT_TRUE(rig.The<PushInteractable>()->IsHovered());
    for (int sweep = 0; sweep < 6; ++sweep) {
        // The way out and the way back take different times, so frames fall on different points of
        // the buttons. Aiming at Far leads the palm between them to a depth beyond their strokes.
        rig.Play("turn: 14 0.1\nturn: -14 0.117\npoint at: Far\npoint at: Push");
    }
    // The right button grips and does not push, so walking towards a button with it held must not
    // press it either. The steps bring the buttons closer while the laser rests on them.
    rig.Play("point at: Touch\npress: right\nwalk: 0.8\nrelease: right\npoint at: Push\nwalk: 0.6\npoint at: Touch");
    EXPECT_TRUE(rig.The<CustomDirectInteractable>()->IsHovered());
    EXPECT_EQ(rig.Heard(), "");
    rig.Wait(0.3);  // until he has slid to a halt, and the beam with him
    // Resting on a button is a common state that lasts many frames, so it must not allocate
    // memory.
    EXPECT_EQ(AllocationsOf([&] { rig.Wait(0.5); }), 0);

    rig.Play("turn: 120 0.1\nwait: 0.1");
    // After a turn of 120 degrees the laser is far off, and the palm must not stay behind on the
    // button.
    EXPECT_FALSE(rig.Palm().HasHover());
}

TEST(LongArm, OnlyTheKeyThatIsAimedAtAnswers) {
    std::string keys;
    for (int key = 0; key < 3; ++key) {
        // The keys stand 4 cm apart, each zone is scaled to 3.6 cm, and the hover distance of 7.5
        // cm reaches over the neighbours. Distance alone would therefore touch several keys, and
        // the aim has to decide.
        keys += fmt::format(R"({}{{"$template": "Controls/TouchZones", "$name": "Key{}", "$position": [{}, 1.3, 0.8],
            "$components": [{{"$type": "CustomDirectInteractable", "$part": true, "m_hoverDistance": 0.075}}],
            "$children": [{{"$part": "Zones", "$scale": [0.036, 0.036, 1]}}]}})",
                            key ? "," : "", key, 0.6 + 0.04 * key);
    }
    ControlRig rig(keys, Device::Mouse);
    for (const std::string name : {"Key0", "Key1", "Key2"}) {
        rig.Watch(*rig.The<CustomDirectInteractable>(name), {"m_pressEnteredEvent"}, name + ".");
    }
    for (const std::string name : {"Key1", "Key2", "Key0"}) {
        rig.Play("push: " + name);
        EXPECT_EQ(rig.Heard(), name + ".pressEntered");
    }
    // The key that is aimed at refuses, and neither neighbour may answer in its place.
    rig.The<CustomDirectInteractable>("Key1")->UpdateInteractAbility(false);
    rig.Play("click: Key1");
    EXPECT_EQ(rig.Heard(), "");

    ClickBriefly(rig, "Key2");
    rig.Wait(0.4);
    EXPECT_EQ(rig.Heard(), "Key2.pressEntered") << "the shortest click finishes its stroke";
    // The stroke also has to come back by itself, though the button was released long before its
    // end.
    EXPECT_FALSE(rig.The<CustomDirectInteractable>("Key2")->IsPressed());

    rig.The<CustomDirectInteractable>("Key1")->UpdateInteractAbility(true);
    // No wait separates the three clicks, so later ones arrive while an earlier stroke is under
    // way. Each must be kept and carried out in order, on the key it was aimed at.
    for (const std::string name : {"Key2", "Key0", "Key1"}) {
        ClickBriefly(rig, name);
    }
    rig.Play("point at: Key2\nwait: 1");
    EXPECT_EQ(rig.Heard(), "Key2.pressEntered Key0.pressEntered Key1.pressEntered") << "each stroke outlasts a click";
}

TEST(LongArm, AClickDuringAStrokePushesAKeyThatIsSwitchedOffMeanwhile) {
    ControlRig rig(
        Listed(Control("PushButton", "One", {-0.4f, 1.4f, 0.8f}), Control("PushButton", "Two", {-0.6f, 1.4f, 0.8f})),
        Device::Mouse);
    const auto one = rig.The<PushInteractable>("One");
    const auto two = rig.The<PushInteractable>("Two");
    // While One is touched, Two is switched off, much as a menu locks its other buttons. The
    // subscriptions stay in variables so that both handlers last through the test.
    const Host::Subscription off = one->HoverEntered().Add([&] { two->SetEnabled(false); });
    const Host::Subscription on = one->HoverExited().Add([&] { two->SetEnabled(true); });
    WatchPush(rig, "Two");
    ClickBriefly(rig, "One");
    // This click falls into the stroke on One, when Two cannot be touched yet. It has to wait
    // until the hand leaves One and Two is switched on again.
    ClickBriefly(rig, "Two");
    // Turning away at once shows that the waiting click keeps its own target and does not follow
    // the laser.
    rig.Play("turn: 40 0.05\nwait: 0.6");
    EXPECT_EQ(rig.Heard(), "trigger untrigger");
}

TEST(LongArm, ReachesWhatIsNearTheLaserAndInSight) {
    const char* const plain = R"({"$type": "SimpleInteractable"})";
    ControlRig rig(
        Listed(Thing("Open", {0, 1.6f, 2}, plain), Thing("Small", {0.1f, 1.6f, 1.9f}, plain),
               Thing("Hidden", {-1, 1.6f, 2}, plain), Thing("Far", {2.5f, 1.6f, 2.5f}, plain),
               Thing("LeftOnly", {1, 1, 2}, R"({"$type": "SimpleInteractable", "m_InteractionLayers": ["LeftHand"]})"),
               R"({"$position": [-1, 1.6, 1.94], "$components": [{"$type": "Collider", "m_size": [0.6, 0.6, 0.02]}]},
                             {"$name": "Near", "$position": [-0.1, 1.6, 2]}, {"$name": "Beside", "$position": [-0.25, 1.6, 2]},
                             {"$template": "Controls/TouchButton", "$name": "Back", "$position": [0, 0.8, 2], "$rotation": [0, 180, 0]})"),
        Device::Mouse);
    // Each pair is an aim and the thing that should be touched. "Near" is 10 cm beside Open and
    // still finds it, but "Beside", at 25 cm, does not. The others fail because a panel stands in
    // front, the distance is about 3.5, the layer admits only left hands, or the button faces
    // away.
    const std::pair<std::string, const char*> cases[] = {{"Open", "Open"}, {"Small", "Small"}, {"Near", "Open"},
                                                         {"Beside", ""},   {"Hidden", ""},     {"Far", ""},
                                                         {"LeftOnly", ""}, {"Back", ""}};
    // The laser first turns aside, so no touch is left over from the start.
    rig.Play("turn: 30 0.1");
    for (const auto& [aim, touched] : cases) {
        rig.Play("point at: " + aim);
        EXPECT_EQ(rig.Palm().HasHover() ? rig.Palm().Hovered().front()->ObjectName() : "", touched) << aim;
        // An empty name means that nothing should be touched, and then there is no thing to
        // measure the dot against.
        if (*touched) {
            EXPECT_LT(glm::distance(rig.Dot().Position(), rig.Named(touched).Position()), 0.06f) << aim;
        }
    }

    // What stays in place keeps the palm out there on the laser.
    rig.Play("point at: Open\npress: right\nturn: 90 0.3\nwait: 0.1\nholds: RightHand Open");
    // The held thing cannot come along, so the palm keeps its distance of about 2 and swings with
    // the laser to the right, where x is 2.
    EXPECT_NEAR(rig.Palm().Place()->Position().x, 2, 0.1);
}

TEST(LongArm, SendsHimNearerOnlyToWhatIsOutOfReach) {
    const char* const plain = R"({"$type": "SimpleInteractable"})";
    ControlRig rig(Listed(Thing("Near", {0, 1.6f, 2.8f}, plain), Thing("Far", {2.8f, 1.6f, 2.8f}, plain),
                          R"({"$name": "SignOfTheNear", "$position": [0, 1.33, 2.8]},
                             {"$name": "SignOfTheFar", "$position": [2.8, 1.33, 2.8]})"),
                   Device::Mouse);
    // Each sign hangs 0.27 below its thing. Near is 2.8 ahead and brings up no message, while Far
    // is about 4 away, and both a click on it and one on its sign bring the message up.
    for (const auto& [aim, isTooFar] : {std::pair("SignOfTheNear", false), {"SignOfTheFar", true}, {"Far", true}}) {
        rig.Play(fmt::format("point at: {}\npress: left\nrelease: left\nwait: 0.2", aim));
        EXPECT_EQ(static_cast<bool>(FindNamed("TooFar")), isTooFar) << aim;
    }
}

TEST(LongArm, AHeldThingGoesToTheSocketOverWhichItIsSeen) {
    constexpr glm::vec3 Carried{0.15f, -0.2f, 0.55f};  // where he sees the key, from his eyes
    const auto socket = [](std::string_view name, const glm::vec3& place) {
        return Control("Socket", name, place, "InteractionTagFilteredSocketInteractor", R"("m_tagLimited": false)");
    };
    ControlRig rig(Listed(Thing("Key", {0.5f, 1.2f, 0.7f}, R"({"$type": "GrabInteractable"})"),
                          socket("Near", {-0.5f, 1.2f, 1.5f}), socket("Far", {-3, 1, 7})),
                   Device::Mouse);
    for (const char* name : {"Near", "Far"}) {
        SCOPED_TRACE(name);
        rig.Play("point at: Key\npress: right");
        // Each glance finds the turn that would bring the carried key in line with the socket and
        // applies it to the view. The head's place and rotation are read again each time, so the
        // remaining error shrinks.
        for (int glance = 0; glance < 4; ++glance) {  // until the key covers the socket
            const glm::vec3 eyes = Head().Position();
            const glm::quat turn =
                Host::RotationBetween(Head().Rotation() * Carried, rig.Named(name).Position() - eyes);
            SimulatedPlayer::LookAtAsync(eyes + turn * Head().Forward()).Forget();
            rig.Frames(10);
        }
        rig.Wait(0.3);
        // The key is still held here. It must already lie at the socket, even at the one about 7
        // away, so that he sees where it will go.
        EXPECT_LT(glm::distance(rig.Named("Key").Position(), rig.Named(name).Position()), 0.15f);
        rig.Play("release: right\nwait: 0.3");
        EXPECT_TRUE(rig.The<Host::Interactor>(name)->HasSelection());
    }
}

TEST(LongArm, PointingAtAStandReachesWhatIsOnIt) {
    ControlRig rig(Listed(Thing("Key", {0.5f, 1.2f, 0.7f}, R"({"$type": "GrabInteractable"})"),
                          Control("Socket", "Socket", {0, 1.2f, 3}, "InteractionTagFilteredSocketInteractor",
                                  R"("m_tagLimited": false)"),
                          R"({"$name": "Stand", "$position": [0, 0.59, 3],
                              "$components": [{"$type": "Collider", "m_size": [0.2, 1.18, 0.2]}]},
                             {"$name": "BelowTheEdge", "$position": [0, 1.14, 2.9]})"),
                   Device::Mouse);
    // The stand is 1.18 high with the socket just above it. The aim is 4 cm below its top edge, on
    // the front face, so the laser meets the stand and has to pass on to the socket.
    rig.Play("point at: Key\npress: right\npoint at: BelowTheEdge\nwait: 0.3\nrelease: right\nholds: Socket Key");
    // The same aim must also find the key again once the socket holds it.
    rig.Play("wait: 1\npress: right\nholds: RightHand Key");
}

TEST(LongArm, AThingThatIsTakenAndDroppedAtOnceDoesNotFly) {
    ControlRig rig(
        Thing("Ball", {0, 1.6f, 2.5f}, R"({"$type": "Body", "m_usesGravity": false}, {"$type": "GrabInteractable"})"),
        Device::Mouse);
    rig.Play("point at: Ball\npress: right\nrelease: right");
    // The ball was 2.5 away and is now close to him, so the grab did pull it in before the
    // release.
    EXPECT_LT(rig.Named("Ball").Position().z, 1);
    // Without gravity or other forces the ball would keep any speed left from the pull, so it must
    // be let go at rest.
    EXPECT_LT(glm::length(rig.The<Host::Body>("Ball")->Velocity()), 0.01);
}

TEST(LongArm, IsFreeAgainWhenWhatItWorksGoesAway) {
    constexpr glm::vec3 Spot{0, 1.5f, 0.7f};
    const std::pair<std::string, const char*> cases[] = {
        {Control("TouchButton", "It", Spot, "CustomDirectInteractable", R"("m_isLongHoldable": true)"),
         "point at: It\npress: left"},
        {Control("PushButton", "It", Spot), "point at: It\npress: left"},
        {Control("Dial", "It", Spot), "point at: Mark\npress: right\ncircle: It 45"},
        {Control("Crank", "It", Spot), "point at: Handle\npress: right\ncircle: It 45"},
        {Thing("It", Spot, R"({"$type": "GrabInteractable"})"), "point at: It\npress: right"},
    };
    // Each control runs through two rounds in one rig: first it is switched off while in use, then
    // destroyed. Destruction comes last because the control cannot return from it.
    for (const auto& [control, work] : cases) {
        SCOPED_TRACE(control);
        ControlRig rig(Listed(control, Control("PushButton", "Next", {0.6f, 1.5f, 0.7f})), Device::Mouse);
        WatchPush(rig, "Next");
        // The object is kept here because the second round has to switch on again what the first
        // switched off.
        const auto it = rig.Named("It").Self();
        for (const bool isForGood : {false, true}) {
            it->SetActive(true);
            rig.Play(fmt::format("wait: 0.1\n{}\nwait: 0.2", work));
            // Without this check the test could pass with a hand that had never reached the
            // control.
            EXPECT_TRUE(rig.Palm().HasHover() || rig.Palm().HasSelection());
            if (isForGood) {
                Host::DestroyNow(it);
            } else {
                it->SetActive(false);
            }
            rig.Frames(3);
            EXPECT_FALSE(rig.Palm().HasHover() || rig.Palm().HasSelection());
            // The buttons are let go only after the control has gone, so the release finds nothing
            // to act on. A full stroke on Next then shows that the hand is not stuck.
            rig.Play("release: left\nrelease: right\npush: Next\nwait: 0.2");
            EXPECT_EQ(rig.Heard(), "trigger untrigger");
        }
    }
}

TEST(LongArm, APauseInMidStrokeLeavesNothingPressed) {
    using enum Pause::PauseType;
    ControlRig rig(
        Listed(Control("PushButton", "Push", {0, 1.5f, 1.5f}), Control("TouchButton", "Touch", {0.3f, 1.5f, 1.5f})),
        Device::Mouse);
    WatchPush(rig, "Push");
    const auto touch = rig.The<CustomDirectInteractable>();
    const auto pauseBriefly = [&](Pause::PauseType reason) {
        for (const bool isPaused : {true, false}) {
            Pause::PauseSystem::Instance()->ChangePauseState(reason, isPaused);
            rig.Wait(0.3);
        }
    };
    // Each reason must end the stroke in the same way, so one that is handled apart from the
    // others would show up by name.
    for (const auto reason : {System, SystemMenu, Fade}) {
        SCOPED_TRACE(Host::EnumText(reason));
        rig.Play("point at: Push\npress: left");
        pauseBriefly(reason);
        // The button stays down through the whole pause, so the untrigger can only come from the
        // pause. Exactly one pair also means that the stroke did not begin again afterwards.
        EXPECT_EQ(rig.Heard(), "trigger untrigger");

        rig.Play("release: left\npoint at: Touch\npress: left");
        EXPECT_TRUE(touch->IsHeld());
        pauseBriefly(reason);
        EXPECT_TRUE(touch->IsHovered());
        // The hand still touches the button and the mouse is still down, but the old press must
        // not carry on after the pause.
        EXPECT_FALSE(touch->IsPressed());
        // Letting go gives the next reason a fresh press to interrupt.
        rig.Play("release: left");
    }
}

}  // namespace
}  // namespace Fennic::Solvane::Interaction
