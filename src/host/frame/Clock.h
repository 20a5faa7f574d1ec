// The clock of the running frame. Its times stay the same throughout a frame, so that all code in it agrees:
//
//     m_angle += m_speed * Host::Clock::FrameTime();
//
// Between two frames it still shows the times of the frame just finished. It goes on while a menu pauses the game: for
// seconds that count only in play, take a `PlayTime`.
#pragma once

#include <cstdint>

namespace Host {

class Clock {
public:
    /// Seconds since the last frame, multiplied by the time scale.
    static float FrameTime();
    /// Real seconds since the last frame, whatever the time scale.
    static float UnscaledFrameTime();

    /// The part of the remaining way that a follower goes in this frame, if it goes `share` of it in a sixtieth of a
    /// second. So it arrives as soon at any frame rate.
    static float FrameShare(float share);

    /// Scaled seconds since the start.
    static double Time();
    /// Real seconds since the start.
    static double UnscaledTime();

    /// Scaled seconds since the level began. A level begins with each scene load that replaces all other scenes.
    static double LevelTime();
    /// Begins a new level now.
    static void RestartLevel();

    /// Scaled seconds that one fixed step lasts.
    static float FixedStep();
    /// Real seconds that one fixed step lasts at the time scale of the running frame.
    static float UnscaledFixedStep();

    /// The number of the running frame, counted from 1.
    static std::int64_t FrameCount();

    /// How fast scaled time passes: 1 is real time; at 0 time stands still and there are no fixed steps. A new value
    /// applies from the next frame on.
    static float TimeScale();
    static void SetTimeScale(float scale);

    /// The number and the times, in seconds, of a frame or fixed step. Waits are measured by them.
    struct Reading {
        std::int64_t count = 0;
        double time = 0;
        double unscaledTime = 0;
    };
    static const Reading& Frames();
    static const Reading& FixedSteps();

    /// Tolerance in seconds for comparing times: sums of frame times are not exact, so a time this close counts as
    /// reached.
    static constexpr double Tolerance = 1e-6;

private:
    friend class FrameLoop;

    static void Reset();
    static void BeginFrame(double seconds);

    /// Begins the next fixed step. Returns false when the frame has no time left for one.
    static bool BeginFixedStep();
};

}  // namespace Host
