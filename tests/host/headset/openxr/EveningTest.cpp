/*
 * Plays the game against a test double of an OpenXR runtime, so that the real headset driver runs
 * without a headset. In the first test a script moves a simulated headset, GameInRuntime copies
 * its state into the runtime before each frame, and the driver reads it back from there. The
 * second test uses the plain Program and changes how many display periods a frame takes, to check
 * the time that the game is told. Both close the game before they ask the runtime for complaints,
 * so that the shutdown is covered too.
 */
#include "TestComputer.h"
#include "TestContent.h"
#include "app/playthrough/Playthrough.h"
#include "app/program/Program.h"
#include "host/base/ReadText.h"
#include "host/frame/Clock.h"
#include "host/headset/SimulatedHeadset.h"
#include "host/picture/Picture.h"

#include <gtest/gtest.h>

namespace Fennic::Solvane {
namespace {

/// The game with a real headset's driver. What the script does with its simulated one, the runtime reports.
class GameInRuntime : public Program {
public:
    using Program::Program;

    void RunFrame() override {
        const Host::SimulatedHeadset& script = *Host::SimulatedHeadset::Current();
        TestRuntime& runtime = TestRuntime::Current();
        // Everything is handed over before Program::RunFrame, so the driver sees the script's
        // newest state in the same frame.
        runtime.head = InRuntimeAxes(script.head);
        Report(script.left, runtime.hands[0], "x/click", "y/click");
        Report(script.right, runtime.hands[1], "a/click", "b/click");
        // Draws at 0, 200, 400 and so on. The frames in between are still begun and ended with the
        // runtime.
        Host::Picture::SetDrawing(runtime.begunFrames % FramesPerPicture == 0);
        Program::RunFrame();
    }

    bool ShowsOneColour() override { return false; }  // most frames are not drawn

private:
    static constexpr int FramesPerPicture = 200;  // without a graphics card, drawing them all takes minutes

    // OpenXR looks along -z and the game along +z. Mirroring z changes the sign of that coordinate
    // and of the x and y parts of the quaternion: the place (1, 2, 3) becomes (1, 2, -3), and a
    // turn about y goes the other way. XrPosef has the orientation first, Pose the position.
    static XrPosef InRuntimeAxes(const Host::Pose& pose) {
        const auto& [place, turn] = pose;
        return {{-turn.x, -turn.y, turn.z, turn.w}, {place.x, place.y, -place.z}};
    }

    static void Report(const Host::HeadsetDevice::Controller& controller, TestRuntime::Hand& hand, const char* primary,
                       const char* secondary) {
        // The script keeps buttons as bits in one mask, the runtime takes each as a number.
        const auto button = [&](Host::HandControl control) {
            return controller.pressed & controller.Bit(control) ? 1.0f : 0.0f;
        };
        hand.grip = InRuntimeAxes(controller.grip);
        hand.aim = hand.grip.orientation;
        // The whole list is replaced each frame, so a released button is reported as 0 and does
        // not stay down. The two face buttons have other names on each hand, hence the parameters.
        hand.inputs = {{"trigger/value", controller.trigger},
                       {"squeeze/value", controller.gripValue},
                       {"thumbstick/x", controller.stick.x},
                       {"thumbstick/y", controller.stick.y},
                       {"thumbstick/click", button(Host::HandControl::Stick)},
                       {"menu/click", button(Host::HandControl::Menu)},
                       {primary, button(Host::HandControl::PrimaryButton)},
                       {secondary, button(Host::HandControl::SecondaryButton)}};
    }
};

TEST(OpenXrEvening, IsPlayedToItsEnd) {
    TestComputer computer;
    // Tiny pictures keep the few drawn frames cheap. The size is set before the game opens.
    computer.runtime.eyeSize = 16;
    const TestContent saves{};
    GameInRuntime game({.application = {.userFolder = saves.Folder(), .contentFolder = ShippedContent()},
                        .device = Host::PictureDevice::Window,
                        .wantsHeadset = true,
                        .isExact = true});
    Playthrough playthrough(game);
    playthrough.Play(Host::ReadText(ShippedContent() + "/story/in_a_headset.txt"));
    // Asked before Close, while the device is there. It proves that the OpenXR driver was at work
    // and not the simulated headset.
    EXPECT_TRUE(Host::Headset::DeviceName().starts_with("openxr"));
    game.Close();
    playthrough.CheckLog();
    // A frame that was begun but not ended would show here, even one cut off by closing.
    EXPECT_EQ(computer.runtime.endedFrames, computer.runtime.begunFrames);
    EXPECT_GT(computer.runtime.shownFrames, 3);
    EXPECT_EQ(computer.Complaints(), "");
    EXPECT_FALSE(std::filesystem::exists(saves.Folder() + "/programs.list")) << "shader programs were compiled late";
}

/// The player walks and turns by the time that the game says has passed. It must be the time between what he sees.
TEST(OpenXrEvening, TimePassesAsOnTheDisplay) {
    TestComputer computer;
    const TestContent saves{};
    Program game({.application = {.userFolder = saves.Folder(), .contentFolder = ShippedContent()},
                  .device = Host::PictureDevice::Window,
                  .wantsHeadset = true});
    game.Open({});
    const auto secondsOfFrame = [&](int periods) {
        // Set before the frame runs, so the time returned already includes it.
        computer.runtime.periodsPerFrame = periods;
        game.RunFrame();
        return Host::Clock::UnscaledFrameTime();
    };
    constexpr float Period = 1.0f / 72;
    constexpr int Minute = 60 * 72;
    for (const int periods : {1, 1, 3, 1}) {
        // The frame of three periods must report 3/72 of a second, about 0.042, and the one after
        // it a single period again.
        EXPECT_NEAR(secondsOfFrame(periods), periods * Period, 1e-6f);
    }
    computer.runtime.Enter({XR_SESSION_STATE_VISIBLE, XR_SESSION_STATE_SYNCHRONIZED, XR_SESSION_STATE_STOPPING});
    game.RunFrame();  // he takes it off
    computer.runtime.Enter({XR_SESSION_STATE_READY});
    // A minute went by while the session was stopped. The first frame after the return counts as
    // one period, so the pause does not move the player.
    EXPECT_NEAR(secondsOfFrame(Minute), Period, 1e-6f);
    // This time the session was running throughout, so the gap looks like one very long frame. The
    // game's time is limited, or a minute of walking would happen in one step.
    EXPECT_LT(secondsOfFrame(Minute), 0.5f);  // the whole computer has slept
    game.Close();
    EXPECT_EQ(computer.Complaints(), "");
}

}  // namespace
}  // namespace Fennic::Solvane
