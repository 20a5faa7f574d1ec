// The time of the running frame. It stands still within a frame, so that everything in it agrees:
//
//     m_angle += m_speed * Host::Clock::FrameTime();
//
// Between two frames it still shows the one just finished.
#pragma once

#include <cstdint>

namespace Host {

class Clock {
public:
    /// Seconds since the last frame, as fast as `TimeScale` lets them pass; and as they really passed.
    static float FrameTime();
    static float UnscaledFrameTime();

    /// Seconds since the start.
    static double Time();
    static double UnscaledTime();

    /// Scaled seconds since the level began: since the last load that replaced all other scenes.
    static double LevelTime();
    static void RestartLevel();

    /// Seconds of one fixed step, and the real time that passes meanwhile.
    static float FixedStep();
    static float UnscaledFixedStep();

    /// 1 in the first frame.
    static std::int64_t FrameCount();

    /// 1 is real time; at 0 time stands still and there are no fixed steps. A new value counts from the next frame on.
    static float TimeScale();
    static void SetTimeScale(float scale);

    /// What a wait measures itself by.
    struct Reading {
        std::int64_t count = 0;
        double time = 0;
        double unscaledTime = 0;
    };
    static const Reading& Frames();
    static const Reading& FixedSteps();

    /// Times are sums of fractions that no binary number holds: what is this close has been reached.
    static constexpr double Tolerance = 1e-6;

private:
    friend class FrameLoop;

    static void Reset();
    static void BeginFrame(double seconds);

    /// False when the frame has no time left for another one.
    static bool BeginFixedStep();
};

}  // namespace Host
