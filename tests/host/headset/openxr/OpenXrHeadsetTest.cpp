/*
 * Runs a game world against a simulated OpenXR runtime and checks what the headset, the eye
 * pictures and the window make of it. The fixture owns the simulated computer and at most one
 * world. A test changes fields of `runtime` or queues session states, runs frames so that the game
 * notices, and then reads the host's interface or what the runtime has recorded. What the game
 * asks for at its start, such as the stage, has to be set before the world is made. At the end the
 * world is closed, and only then are the complaints counted.
 */
#include "TestComputer.h"
#include "TestContent.h"
#include "TestWorld.h"
#include "host/base/ReadText.h"
#include "host/headset/Headset.h"
#include "host/headset/HeadsetAchievements.h"
#include "host/picture/Picture.h"
#include "host/picture/PictureFixtures.h"
#include "host/picture/ScreenVolume.h"
#include "host/services/Application.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

/// In OpenXR's axes a turn to the right is a negative one about y.
constexpr XrQuaternionf TurnedRight{0, -0.70710678f, 0, 0.70710678f};

class OpenXr : public testing::Test {
protected:
    // The world goes first, so that a refused call or a complaint of the validation layer during
    // the shutdown still counts. Closing twice does no harm, since resetting an empty optional
    // does nothing.
    void TearDown() override {
        Close();
        EXPECT_EQ(computer.Complaints(), "");
    }

    // After these two frames the session has the focus and both frames were shown, so the counts
    // in the tests below start at 2. A test that needs other window options makes its world
    // itself.
    void Open() {
        world.emplace(WorldOptions{.picture = TestComputer::Window()});
        world->Run(2);
    }

    void Close() {
        world.reset();
        // The runtime sets these flags when it creates a session or an instance and clears them
        // when it destroys one, so this fails if the world leaves either behind.
        EXPECT_FALSE(runtime.hasSession || runtime.hasInstance);
    }

    // The order of these members matters. They are destroyed from the last to the first, so even a
    // world that is still open ends before the computer takes its display away.
    TestComputer computer;
    TestRuntime& runtime = computer.runtime;
    std::optional<TestWorld> world;
};

TEST_F(OpenXr, FollowsTheSessionFromItsStartToTheExit) {
    Open();
    EXPECT_TRUE(Headset::IsPresent() && Headset::IsRunning() && Headset::IsReady() && Application::HasFocus().Value());
    EXPECT_EQ(Headset::DeviceName(), "openxr Test headset");
    const auto reply = HeadsetAchievements::UnlockAsync("first");

    runtime.hands[0].inputs["trigger/value"] = 1;
    // A session that is visible but not focused still shows its frames, yet the runtime reports no
    // input for it. So the trigger that was pressed just before must not count as held.
    runtime.Enter({XR_SESSION_STATE_VISIBLE});
    world->Run();
    EXPECT_FALSE(Application::HasFocus().Value() || Headset::IsHeld(Hand::Left, HandControl::Trigger));
    EXPECT_FALSE(reply.Result());

    runtime.Enter({XR_SESSION_STATE_SYNCHRONIZED, XR_SESSION_STATE_STOPPING});  // he takes it off
    world->Run(2);
    EXPECT_TRUE(Application::IsRunning() && !Headset::IsRunning());
    // The runtime answers the new start of the session with the states up to FOCUSED, and one
    // frame is enough to take them in. The trigger, which is still at 1, therefore goes down
    // afresh.
    runtime.Enter({XR_SESSION_STATE_READY});
    world->Run();
    EXPECT_TRUE(Application::HasFocus().Value() && Headset::WentDown(Hand::Left, HandControl::Trigger));
    // Two frames from Open(), one while only visible, none while stopped, and one after the
    // return.
    EXPECT_EQ(runtime.shownFrames, 4);

    Headset::ShowQuitDialog();
    world->Run();
    EXPECT_FALSE(Application::IsRunning());
    EXPECT_EQ(runtime.endedFrames, runtime.begunFrames);
}

TEST_F(OpenXr, EndsEachFrameAlsoWithoutAPicture) {
    Open();
    // Three ways to pass a frame: the runtime wants no picture, the game draws none, and both are
    // willing. Each frame must be ended, which gives 2 + 1 + 1 + 1 = 5, but only the last adds to
    // the 2 that were shown before.
    runtime.shouldRender = false;
    world->Run();
    runtime.shouldRender = true;
    Picture::SetDrawing(false);
    world->Run();
    Picture::SetDrawing(true);
    world->Run();
    EXPECT_EQ(runtime.endedFrames, 5);
    EXPECT_EQ(runtime.shownFrames, 3);
}

TEST_F(OpenXr, PosesArriveInTheHostsAxes) {
    for (const bool hasStage : {true, false}) {
        for (const TrackingOrigin origin : {TrackingOrigin::Floor, TrackingOrigin::Eye}) {
            SCOPED_TRACE(fmt::format("stage {}, origin {}", hasStage, static_cast<int>(origin)));
            // This resets what the test controls, including the refusals, which is why they are
            // checked within each pass. It comes before the new world, which learns at its start
            // whether there is a stage.
            runtime = {};
            runtime.hasStage = hasStage;
            runtime.head.position.y = 1.2f;  // he sits
            world.emplace(WorldOptions{.picture = TestComputer::Window()});
            Headset::SetOrigin(origin);  // before the head is known
            world->Run();
            // The height must not depend on the stage. Without one the runtime measures from 1.6
            // above the floor and reports the head at 1.2 - 1.6 = -0.4, but the host must still
            // say 1.2 for the floor, and 0 for the eyes.
            const float eyes = origin == TrackingOrigin::Floor ? 1.2f : 0;

            runtime.head = {TurnedRight, {0, 1.2f, -1}};
            // The hand is 1.9 - 1.2 = 0.7 above the eyes, and z changes its sign, from -1.5 to
            // 1.5. The runtime puts the aim pose 0.1 farther along -z, so a place taken from the
            // aim instead of the grip would show up as 1.6. The direction is expected from the
            // aim.
            runtime.hands[0].grip.position = {-0.3f, 1.9f, -1.5f};
            runtime.hands[0].aim = TurnedRight;
            world->Run();
            EXPECT_LT(glm::distance(Headset::Head().position, {0, eyes, 1}), 1e-4f);
            EXPECT_LT(glm::distance(Headset::Head().rotation * Axis::Forward, Axis::Right), 1e-4f);
            EXPECT_LT(glm::distance(Headset::Grip(Hand::Left).position, {-0.3f, eyes + 0.7f, 1.5f}), 1e-4f);
            EXPECT_LT(glm::distance(Headset::Grip(Hand::Left).rotation * Axis::Forward, Axis::Right), 1e-4f);

            runtime.Recentre();  // which takes effect in the second frame from now
            world->Run();
            EXPECT_EQ(Headset::RecentreCount(), 0);
            world->Run(2);
            // The runtime announces the change for two kinds of space, but it must count as one.
            EXPECT_EQ(Headset::RecentreCount(), 1);
            EXPECT_LT(glm::distance(Headset::Head().position, {0, eyes, 0}), 1e-4f);
            // Before, the hand was 0.3 to the left of the head and 0.5 ahead of it in the old
            // axes. The head looks to the old right, so the old x of -0.3 becomes z, and the old
            // 0.5 ahead now lies at -0.5 on x, to the left.
            EXPECT_LT(glm::distance(Headset::Grip(Hand::Left).position, {-0.5f, eyes + 0.7f, -0.3f}), 1e-4f);
            EXPECT_TRUE(runtime.refusals.empty());
            Close();
        }
    }
}

TEST_F(OpenXr, ARecentringWaitsForAHeadThatIsLost) {
    Open();
    runtime.isHeadTracked = false;
    runtime.Recentre();
    // Three frames go beyond the two periods after which the change is due, so from here on only
    // the lost head holds it back. The frames are ended but not shown: 2 + 3 = 5 ended, 2 shown.
    world->Run(3);
    EXPECT_EQ(std::pair(runtime.endedFrames, runtime.shownFrames), std::pair(5, 2));

    runtime.head = {TurnedRight, {2, 1.6f, -1}};
    runtime.isHeadTracked = true;
    world->Run();
    EXPECT_EQ(Headset::RecentreCount(), 1);
    // The factor drops the height, which a recentring leaves alone. Only the place on the floor
    // and the direction have to start anew.
    EXPECT_LT(glm::length(Headset::Head().position * glm::vec3(1, 0, 1)), 1e-4f);
    EXPECT_LT(glm::distance(Headset::Head().rotation * Axis::Forward, Axis::Forward), 1e-4f);
}

TEST_F(OpenXr, QuittingWorksWhileTheHeadsetIsTakenOff) {
    Open();
    runtime.Enter({XR_SESSION_STATE_VISIBLE, XR_SESSION_STATE_SYNCHRONIZED, XR_SESSION_STATE_STOPPING});
    world->Run();
    Headset::ShowQuitDialog();
    world->Run();
    EXPECT_FALSE(Application::IsRunning());
}

TEST_F(OpenXr, EachControlOfEachProfileIsHeard) {
    using enum HandControl;
    using enum Hand;
    // One input at a time and the control that must answer to it. The value is -1 where a stick is
    // pushed down or to the left.
    struct Case {
        std::string input;
        Hand hand;
        HandControl control;
        float value = 1;
    };
    // These inputs lead to the same controls on both the Touch and the Index controllers, so the
    // list runs once under each of the two profiles.
    const std::vector<Case> common{{"trigger/value", Left, Trigger},    {"trigger/touch", Right, Trigger},
                                   {"a/click", Right, PrimaryButton},   {"a/touch", Right, PrimaryButton},
                                   {"b/click", Right, SecondaryButton}, {"b/touch", Right, SecondaryButton},
                                   {"thumbstick/click", Left, Stick},   {"thumbstick/touch", Right, Stick},
                                   {"thumbstick/y", Right, StickUp},    {"thumbstick/y", Left, StickDown, -1},
                                   {"thumbstick/x", Left, StickRight},  {"thumbstick/x", Right, StickLeft, -1}};
    const std::pair<std::string, std::vector<Case>> profiles[] = {
        {"oculus/touch_controller", common},
        {"oculus/touch_controller",
         {{"squeeze/value", Right, Grip},
          {"x/click", Left, PrimaryButton},
          {"x/touch", Left, PrimaryButton},
          {"y/click", Left, SecondaryButton},
          {"y/touch", Left, SecondaryButton},
          {"menu/click", Left, Menu}}},
        {"valve/index_controller", common},
        {"valve/index_controller",
         {{"a/click", Left, PrimaryButton}, {"b/click", Left, SecondaryButton}, {"trackpad/force", Left, Menu}}},
        {"khr/simple_controller",
         {{"select/click", Left, Trigger},
          {"select/click", Right, Trigger},
          {"menu/click", Left, Menu},
          {"menu/click", Right, Grip}}},
    };
    Open();
    for (const auto& [profile, cases] : profiles) {
        // The runtime sends no event for this change. It only gives the new profile as its answer
        // when it is asked the next time.
        runtime.profile = profile;
        for (const auto& [input, hand, control, value] : cases) {
            // Clearing both hands releases the input of the case before, so a control that is on
            // can only come from the one input set below. The index is 0 for the left hand and 1
            // for the right.
            runtime.hands = {};
            runtime.hands[hand == Right].inputs[input] = value;
            world->Run();
            // A path that ends in "touch" is checked as a touch, the others as a press. The same
            // control of the other hand has to stay off, which would reveal bindings with the
            // hands mixed up.
            const auto isOn = input.ends_with("touch") ? Headset::IsTouched : Headset::IsHeld;
            EXPECT_TRUE(Headset::IsTracked(hand) && isOn(hand, control) && !isOn(hand == Left ? Right : Left, control))
                << profile << " " << input;
        }
        const auto kind = profile.starts_with("oculus")  ? ControllerKind::Touch
                          : profile.starts_with("valve") ? ControllerKind::Index
                                                         : ControllerKind::Simple;
        EXPECT_EQ(Headset::Controllers(), kind);
    }
}

TEST_F(OpenXr, FingersThatLieOnAnIndexControllerDoNotGrip) {
    runtime.profile = "valve/index_controller";
    Open();
    struct Moment {
        float value;
        float force;
        bool isHeld;
    };
    // The moments build on one another. Closed fingers without force do not grip, a force of 0.3
    // starts the grip, and it then lasts without force while the value stays at 1. At 0.2 it ends,
    // and a value of 1 alone does not bring it back.
    for (const auto& [value, force, isHeld] : {Moment{1, 0, false}, Moment{1, 0.3f, true}, Moment{1, 0, true},
                                               Moment{0.2f, 0, false}, Moment{1, 0, false}}) {
        runtime.hands[1].inputs = {{"squeeze/value", value}, {"squeeze/force", force}};
        world->Run();
        EXPECT_EQ(Headset::IsHeld(Hand::Right, HandControl::Grip), isHeld) << value << " " << force;
    }
}

TEST_F(OpenXr, AControllerIsLostAndFound) {
    Open();
    runtime.hands[1].inputs["squeeze/value"] = 0.75f;
    for (const bool isTracked : {true, false, true}) {
        runtime.hands[1].isTracked = isTracked;
        world->Run();
        EXPECT_EQ(Headset::IsTracked(Hand::Right), isTracked);
        EXPECT_EQ(Headset::GripValue(Hand::Right), isTracked ? 0.75f : 0);
        EXPECT_EQ(Headset::Grip(Hand::Right).position.y, 1);  // it stays where it was seen last
    }
}

TEST_F(OpenXr, VibrationsArriveAndStop) {
    Open();
    // These are references into the runtime, so they show each later change without being fetched
    // again.
    const auto& [left, right] = runtime.hands;
    Headset::SendImpulse(Hand::Left, 0.5f, 0.5f);
    Headset::SetVibration(Hand::Right, 0.5f, 0.25f);
    // The runtime gets nanoseconds, so half a second becomes 500'000'000. For the lasting
    // vibration of the right hand, a frequency of 0.5 arrives as 160.
    EXPECT_EQ(std::pair(left.vibration.amplitude, left.vibration.duration), std::pair(0.5f, XrDuration{500'000'000}));
    EXPECT_EQ(std::pair(right.vibration.amplitude, right.vibration.frequency), std::pair(0.25f, 160.0f));
    EXPECT_EQ(right.vibration.duration, XrDuration{3'000'000'000});  // an endless one overflows some clocks
    // The runtime does not count down a vibration by itself. A zero on the left therefore means
    // that the host has ended the impulse, while the right one goes on.
    world->Run(2);
    EXPECT_EQ(std::pair(left.vibration.amplitude, right.vibration.amplitude), std::pair(0.0f, 0.25f));

    runtime.Enter({XR_SESSION_STATE_VISIBLE});
    // Wipes the record while the session is out of focus, when the runtime ignores new vibrations.
    // So the 0.25 below proves that the host has sent the lasting vibration again after the focus
    // came back.
    runtime.hands[1].vibration = {};
    world->Run();
    runtime.Enter({XR_SESSION_STATE_FOCUSED});
    world->Run();
    EXPECT_EQ(std::pair(left.vibration.amplitude, right.vibration.amplitude), std::pair(0.0f, 0.25f));

    Headset::SetVibration(Hand::Both, 0, 0);
    EXPECT_EQ(right.vibration.amplitude, 0);

    // From here on the runtime answers a vibration with an error, which must neither end the
    // program nor lose the controller.
    runtime.hasMotors = false;
    Headset::SendImpulse(Hand::Left, 0.5f, 0.5f);
    world->Run();
    EXPECT_TRUE(Application::IsRunning() && Headset::IsTracked(Hand::Left));
}

/// Returns the middle of the pixels of a colour, as the point at a depth of 1 that the eye sees there.
glm::vec2 DirectionOf(const Color& color, const TestRuntime::Picture& picture, int eye) {
    glm::vec3 sum(0);
    // Adds up the centres of the matching pixels, with their number in z. Without a match the
    // division by zero gives NaN, and the comparisons in the tests then fail.
    for (int i = 0; i < std::ssize(picture.pixels); ++i) {
        const bool isOfColor = glm::distance(glm::vec4(FromBytes(picture.pixels[i])), glm::vec4(color)) < 0.01f;
        sum += isOfColor ? glm::vec3(i % picture.size + 0.5f, i / picture.size + 0.5f, 1) : glm::vec3(0);
    }
    // The left eye sees from -1.25 to 0.75 across, the right eye from -0.75 to 1.25, and both from
    // -1.25 to 0.75 upwards. In a left picture of 128 pixels, straight ahead is at 80, since 80 /
    // 128 * 2 - 1.25 = 0.
    const glm::vec2 lowerLeft{eye == 0 ? -1.25f : -0.75f, -1.25f};
    return lowerLeft + 2.0f * glm::vec2(sum) / sum.z / static_cast<float>(picture.size);
}

TEST_F(OpenXr, EachEyeSeesFromItsOwnPlace) {
    Open();
    Headset::Picture().eyeTextureScale = 2;
    AddCamera();
    const auto addBox = [](const glm::vec3& place, float size, const Color& color) {
        const auto material = std::make_shared<Material>(Shader::Find("Unlit"));
        material->SetColor("_Color", color);
        AddBox(place, material, size);
        return material;
    };
    // Each eye is 0.032 from the middle, so at a distance of 0.32 this box appears 0.1 to the
    // right for the left eye and 0.1 to the left for the right eye. The far box is at 25 / 50 =
    // 0.5 for both, as the distance of the eyes hardly matters there.
    const auto nearPaint = addBox({0, 0, 0.32f}, 0.03f, {0.6f, 0.2f, 0.4f});
    const auto farPaint = addBox({25, 25, 50}, 4, {0, 1, 0});
    int frameCount = 0;
    const auto counting = Picture::BeforeFrameAsObservable().Subscribe([&] { ++frameCount; });
    world->Run();

    // A frame counts once although it is drawn for two eyes, and a capture of the picture gives
    // what the right eye saw.
    EXPECT_EQ(frameCount, 1);
    EXPECT_EQ(runtime.PictureOf(1).pixels, Picture::Capture().pixels);
    for (const int eye : {0, 1}) {
        const auto picture = runtime.PictureOf(eye);
        EXPECT_EQ(picture.size, 128);
        EXPECT_LT(glm::distance(DirectionOf({0.6f, 0.2f, 0.4f}, picture, eye), {eye == 0 ? 0.1f : -0.1f, 0}), 0.02f)
            << eye;
        EXPECT_LT(glm::distance(DirectionOf({0, 1, 0}, picture, eye), {0.5f, 0.5f}), 0.02f) << eye;
    }

    SceneObject::Create("Fade")->Add<ScreenVolume>()->Add<ColorFade>()->color.Override({0, 0, 0, 1});
    world->Run();
    for (const int eye : {0, 1}) {
        EXPECT_EQ(runtime.PictureOf(eye).pixels, std::vector<std::uint32_t>(128 * 128, 0xFF000000));
    }
}

TEST_F(OpenXr, BothEyesSeeAHandBeforeATextThatHidesAWall) {
    constexpr Color Text(0, 1, 0);
    constexpr Color Wall(1, 0, 0);
    constexpr Color Hand(0, 0, 1);
    const TestContent content{
        {"text.json",
         R"({"m_look": "Unlit", "m_isInFront": true, "m_queue": 3000, "m_colors": {"_Color": "#00FF00"}})"},
        {"catalogue.json", R"([{"address": "Text", "file": "text.json", "type": "Material"}])"}};
    world.emplace(WorldOptions{.application = {.contentFolder = content.Folder()}, .picture = TestComputer::Window()});
    world->Run(2);
    AddCamera();
    std::vector<std::shared_ptr<Material>> paints;
    const auto addBox = [&](const glm::vec3& place, float size, const Color& color) {
        paints.push_back(std::make_shared<Material>(Shader::Find("Unlit")));
        paints.back()->SetColor("_Color", color);
        return AddBox(place, paints.back(), size);
    };
    // The text is the farthest of these things, but its material draws it in front. So it has to
    // hide the wall at 1, and also the piece at 0.35 that is nearer than the hand. Only the hand,
    // which is kept in sight, may cover the text.
    AddBox({0, 0, 1.8f}, Assets::BuiltIn<Material>("Text"));
    addBox({0.2f, 0, 1}, 0.1f, Wall);
    const auto hand = addBox({-0.1f, 0, 0.5f}, 0.15f, Hand);
    addBox({-0.1f, 0, 0.35f}, 0.02f, Wall);  // covers a part of the hand
    Picture::KeepInSight(hand->Self());
    world->Run();
    for (const int eye : {0, 1}) {
        const auto pixels = runtime.PictureOf(eye).pixels;
        EXPECT_GT(std::ranges::count(pixels, ToBytes(Text)), 0) << eye;
        EXPECT_GT(std::ranges::count(pixels, ToBytes(Hand)), 0) << eye;
        EXPECT_EQ(std::ranges::count(pixels, ToBytes(Wall)), 0) << eye;
    }
}

TEST_F(OpenXr, AVignetteIsCentredOnWhatLiesAheadOfEachEye) {
    Open();
    AddCamera();
    const auto paint = std::make_shared<Material>(Shader::Find("Unlit"));
    paint->SetColor("_Color", {1, 1, 1});
    AddBox({0, 0, 60}, paint, 100);
    SceneObject::Create("Vignette")->Add<ScreenVolume>()->Add<Vignette>()->intensity.Override(1);
    world->Run();
    for (const int eye : {0, 1}) {
        const auto picture = runtime.PictureOf(eye);
        // An eye's picture is lopsided: its middle lies 0.25 to one side of straight ahead and
        // 0.25 below it. A vignette around the middle of the picture would miss this limit of
        // 0.05. The first pixel is a corner, which must have become darker.
        EXPECT_LT(glm::length(DirectionOf({1, 1, 1}, picture, eye)), 0.05f) << eye;
        EXPECT_NE(picture.pixels.front(), 0xFFFFFFFF) << eye;
    }
}

TEST_F(OpenXr, WhatIsAsWideAsHighIsSoInTheWindow) {
    constexpr int Side = 100;  // pixels of the window
    runtime.eyeSize = 256;
    // The eye now sees 2 across but only 1 upwards on a picture with as many rows as columns.
    // Copied to the window without a correction, the box would come out twice as high as wide.
    runtime.eyeHeight = 1;  // half of the width, on square pictures
    world.emplace(WorldOptions{.picture = TestComputer::Window(Side)});
    AddCamera();
    const auto paint = std::make_shared<Material>(Shader::Find("Unlit"));
    paint->SetColor("_Color", {0, 1, 0});
    AddBox({0, 0, 1}, paint, 0.3f);
    world->Run(3);

    const auto pixels = TestRuntime::PictureOfWindow().pixels;
    std::set<int> columns;
    std::set<int> rows;
    for (int i = 0; i < Side * Side; ++i) {
        if (pixels.at(i) == 0xFF00FF00) {
            columns.insert(i % Side);
            rows.insert(i / Side);
        }
    }
    EXPECT_GT(columns.size(), 10);
    EXPECT_NEAR(static_cast<double>(columns.size()), static_cast<double>(rows.size()), 3);
}

TEST_F(OpenXr, TheWindowAsksForItUntilItIsWornAndTracked) {
    // The green box fills the view, so a corner of another colour means that the window shows its
    // request.
    const auto isAsking = [&] {
        world->Run(4, 1);
        return TestRuntime::PictureOfWindow().pixels.front() != 0xFF00FF00;
    };
    runtime.isHeadTracked = false;
    PictureOptions window = TestComputer::Window();
    window.textWhileNotWorn = {"Player", "PUT_ON_HEADSET"};
    world.emplace(WorldOptions{.picture = window});
    AddCamera();
    const auto green = std::make_shared<Material>(Shader::Find("Unlit"));
    green->SetColor("_Color", {0, 1, 0});
    AddBox({0, 0, 60}, green, 100);
    EXPECT_TRUE(isAsking());
    runtime.isHeadTracked = true;
    EXPECT_FALSE(isAsking());
    runtime.Enter({XR_SESSION_STATE_VISIBLE, XR_SESSION_STATE_SYNCHRONIZED});
    EXPECT_TRUE(isAsking());
}

TEST_F(OpenXr, TheSplashFallsStraightAheadOfEachEye) {
    Open();
    for (const int eye : {0, 1}) {
        const auto picture = runtime.PictureOf(eye);
        // Takes the pixel with the highest number as the drop. Blue is in a higher byte than green
        // and red, so it weighs the most among pixels of equal opacity.
        const Color drop = FromBytes(std::ranges::max(picture.pixels));
        EXPECT_NEAR(DirectionOf(drop, picture, eye).x, 0, 0.02f) << eye;
    }
}

TEST_F(OpenXr, PicturesKeepTheirSizeWhenLargerOnesAreRefused) {
    Open();
    // The pictures of 64 pixels exist by now, so only the creation of the larger ones fails. The
    // host has to go on with the old ones and still show both frames, which makes 4.
    runtime.hasMemory = false;
    Headset::Picture().eyeTextureScale = 2;
    world->Run(2);
    EXPECT_TRUE(Application::IsRunning());
    EXPECT_EQ(std::pair(runtime.shownFrames, runtime.PictureOf(0).size), std::pair(4, 64));
}

TEST_F(OpenXr, TheProcessorsRunAsFastAsTheGameSays) {
    using Levels = std::vector<std::string>;
    Headset::Picture().cpuLevel = 4;
    Open();
    EXPECT_EQ(runtime.performanceLevels, Levels({"CPU 75", "GPU 50"}));
    Headset::Picture().gpuLevel = 1;
    world->Run(2);
    // The list grows only by the level that changed. A host that set the levels anew in each frame
    // would fill it with repetitions.
    EXPECT_EQ(runtime.performanceLevels, Levels({"CPU 75", "GPU 50", "GPU 25"}));
}

TEST_F(OpenXr, TheDesktopOptionSkipsTheQuestion) {
    // The program started below inherits these variables. It finds no runtime, so it mentions
    // OpenXR on its error stream if it looks for one, and the option must keep it from looking.
    setenv("XR_RUNTIME_JSON", "/nowhere/runtime.json", 1);
    setenv("LSAN_OPTIONS", "detect_leaks=0", 1);  // the program does not excuse what OutsideLeaks.cpp does
    for (const std::string option : {"", "--desktop"}) {
        const TestContent user{{"output", ""}};
        const auto command = fmt::format("'{0}/../bin/solvane' --frames 1 --user '{1}' {2} 2>'{1}/output'",
                                         ShippedContent(), user.Folder(), option);
        EXPECT_EQ(std::system(command.c_str()), 0);
        EXPECT_EQ(ReadText(user.Folder() + "/output").contains("OpenXR"), option.empty());
    }
}

TEST_F(OpenXr, WithoutWhatItNeedsTheGameGoesOnWithMouseAndKeyboard) {
    struct Case {
        std::string manifest;
        bool TestRuntime::* lacking;
        std::string cause;
    };
    const TestContent files{{"torn.json", "{"}};
    const std::string torn = files.Folder() + "/torn.json";
    // In this order, since the loader keeps a runtime and its list of extensions until an instance of it is destroyed.
    const Case cases[] = {
        {"", nullptr, "There is no OpenXR runtime."},
        {torn, nullptr, "The OpenXR runtime cannot be used: \"failed to parse " + torn},
        {computer.Manifest(), &TestRuntime::hasHeadset, "could not find a headset"},
        {computer.Manifest(), &TestRuntime::hasSrgb, "has no sRGB images"},
        {computer.Manifest(), &TestRuntime::hasOpenGl, "cannot draw with OpenGL"},
    };
    setenv("XDG_CONFIG_HOME", "/nowhere", 1);  // nor is one of this computer found
    setenv("XDG_CONFIG_DIRS", "/nowhere", 1);
    unsetenv("XR_ENABLE_API_LAYERS");  // the layer greets on the error stream
    for (const auto& [manifest, lacking, cause] : cases) {
        runtime = {};
        setenv("XR_RUNTIME_JSON", manifest.c_str(), 1);
        if (lacking) {
            // Takes away the one thing named by the case. It has to happen before Open(), because
            // the game asks for it while it starts.
            runtime.*lacking = false;
        }
        testing::internal::CaptureStderr();
        Open();
        const std::string told = testing::internal::GetCapturedStderr();
        EXPECT_TRUE(told.contains(cause) && std::ranges::count(told, '\n') == 1) << cause << ": " << told;
        // A game that gives up on the headset after it has made an instance must also destroy that
        // instance.
        EXPECT_TRUE(Application::IsRunning() && !Headset::IsPresent() && !runtime.hasInstance) << cause;
        Close();
    }

    // So that the next test has a new one.
    XrInstanceCreateInfo wish{};
    wish.type = XR_TYPE_INSTANCE_CREATE_INFO;
    wish.applicationInfo = {"Test", 1, "", 0, XR_MAKE_VERSION(1, 0, 0)};
    XrInstance instance = XR_NULL_HANDLE;
    // The wish names no extension, so it succeeds although the last case has left the runtime
    // without OpenGL.
    EXPECT_EQ(xrCreateInstance(&wish, &instance), XR_SUCCESS);
    xrDestroyInstance(instance);
}

TEST_F(OpenXr, ALostSessionEndsTheProgramInOrder) {
    for (const char* const call : {"xrWaitFrame", "xrWaitSwapchainImage", "xrEndFrame"}) {
        runtime = {};
        Open();
        // From this call on the session stays lost for all three calls. The checks come before
        // Close() and the next reset, which clears the refusals.
        runtime.lostAt = call;
        world->Run(2);
        EXPECT_TRUE(Application::Failure().contains("XR_ERROR_SESSION_LOST")) << call;
        EXPECT_TRUE(runtime.refusals.empty()) << call;
        Close();
    }
    runtime = {};
    Open();
    // Here the runtime announces the loss by an event instead of a failing call, and the game
    // gives another reason for its end.
    runtime.Enter({XR_SESSION_STATE_LOSS_PENDING});
    world->Run();
    EXPECT_TRUE(Application::Failure().contains("has lost the headset"));
}

}  // namespace
}  // namespace Host
