// A small OpenXR runtime for tests, which the real loader finds and loads. The test is the player and his headset:
//
//     auto& runtime = TestRuntime::Current();
//     runtime.head.position.z = -1;                   // a step forward, in OpenXR's axes
//     runtime.hands[1].inputs["trigger/value"] = 1;
//
// It is strict where real runtimes are. Each call that it refuses is written into `refusals`.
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
    bool hasMemory = true;       // for further images
    bool hasPerformanceLevels = true;

    // ---- The player. Poses are on the stage; the local space begins 1.6 m above it ----

    struct Hand {
        bool isTracked = true;
        XrPosef grip{{0, 0, 0, 1}, {0, 1, 0}};
        XrQuaternionf aim{0, 0, 0, 1};
        std::map<std::string, float> inputs;  // by path, such as "thumbstick/x"

        XrHapticVibration vibration{};  // all zero while there is none
    };

    std::string profile = "oculus/touch_controller";
    XrPosef head{{0, 0, 0, 1}, {0, 1.6f, 0}};
    bool isHeadTracked = true;
    std::array<Hand, 2> hands;
    bool shouldRender = true;

    // ---- What happens to the session ----

    /// Queues the events of a change through these states.
    void Enter(std::initializer_list<XrSessionState> states);
    void AskToExit();
    void Recentre();

    /// The name of a call, such as "xrEndFrame", from which on the session is lost.
    std::string lostAt;

    // ---- What the game has done ----

    std::vector<std::string> refusals;
    std::vector<std::string> performanceLevels;  // as it chose them: "CPU 50"
    int begunFrames = 0;
    int endedFrames = 0;
    int shownFrames = 0;
    bool hasSession = false;
    bool hasInstance = false;

    struct Picture {
        int size = 0;
        std::vector<std::uint32_t> pixels;  // from the lower left corner, red in the lowest byte
    };

    /// Reads back what an eye was shown last.
    Picture PictureOf(int eye) const;
};
