// A small OpenXR runtime for tests, which the real loader finds and loads. The test controls the headset through it:
//
//     auto& runtime = TestRuntime::Current();
//     runtime.head.position.z = -1;                   // a step forward, in OpenXR's axes
//     runtime.hands[1].inputs["trigger/value"] = 1;
//
// It is as strict as real runtimes are. Each call that it refuses is recorded in `refusals`.
#pragma once

#include <openxr/openxr.h>

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

struct TestRuntime {
    static TestRuntime& Current();

    // ---- What it offers. Set before the game starts ----

    bool hasOpenGl = true;
    bool hasHeadset = true;
    bool hasSrgb = true;
    bool hasStage = true;
    std::uint32_t eyeSize = 64;  // pixels, each way
    float eyeHeight = 2;         // how much an eye sees at a depth of 1; the width is always 2
    bool hasMemory = true;       // whether it can create further images
    bool hasPerformanceLevels = true;
    bool hasMotors = true;  // whether controllers can vibrate

    // ---- The player. Poses are on the stage; the local space begins 1.6 m above it ----

    struct Hand {
        bool isTracked = true;
        XrPosef grip{{0, 0, 0, 1}, {0, 1, 0}};
        XrQuaternionf aim{0, 0, 0, 1};
        std::map<std::string, float> inputs;  // the inputs by their paths, such as "thumbstick/x"

        XrHapticVibration vibration{};  // all values are zero while it does not vibrate
    };

    std::string profile = "oculus/touch_controller";
    XrPosef head{{0, 0, 0, 1}, {0, 1.6f, 0}};
    bool isHeadTracked = true;
    std::array<Hand, 2> hands;
    bool shouldRender = true;
    int periodsPerFrame = 1;  // of the display, which has 72 in a second

    // ---- What happens to the session ----

    /// Queues events that change the session to each of these states in turn.
    void Enter(std::initializer_list<XrSessionState> states);
    void AskToExit();
    void Recentre();

    /// The name of the call, such as "xrEndFrame", at which the session is lost.
    std::string lostAt;

    // ---- What the game has done ----

    std::vector<std::string> refusals;
    std::vector<std::string> performanceLevels;  // the levels that the game has set, such as "CPU 50"
    int begunFrames = 0;
    int endedFrames = 0;
    int shownFrames = 0;
    bool hasSession = false;
    bool hasInstance = false;

    struct Picture {
        int size = 0;
        std::vector<std::uint32_t> pixels;  // from the lower left corner, red in the lowest byte
    };

    /// Returns the picture that an eye was shown last.
    Picture PictureOf(int eye) const;

    /// Returns what the game's window shows on the monitor. It has to be square.
    static Picture PictureOfWindow();
};
