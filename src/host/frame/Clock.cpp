/*
 * Keeps all times in one static state that the getters read. Each frame advances the scaled and
 * the real time once, then fixed steps of 0.02 seconds follow until they have caught up with the
 * scaled time. A new time scale waits in `scaleFromNext` until the next frame begins.
 */
#include "host/frame/Clock.h"

#include <algorithm>

namespace Host {
namespace {

constexpr double StepSeconds = 0.02;

struct State {
    Clock::Reading frames;
    Clock::Reading fixedSteps;
    double frameTime = 0;
    double unscaledFrameTime = 0;
    double levelBegin = 0;
    float scale = 1;          // of the running frame
    float scaleFromNext = 1;  // as it was set
};

State s_state;

}  // namespace

float Clock::FrameTime() {
    return static_cast<float>(s_state.frameTime);
}

float Clock::UnscaledFrameTime() {
    return static_cast<float>(s_state.unscaledFrameTime);
}

float Clock::FrameShare(float share) {
    // A share of 0.1 gives 0.1 in a frame of 1/60 second and 1 - 0.9² = 0.19 in one of 1/30, as
    // much as two short frames together.
    return 1 - std::pow(1 - std::clamp(share, 0.0f, 1.0f), 60 * FrameTime());
}

double Clock::Time() {
    return s_state.frames.time;
}

double Clock::UnscaledTime() {
    return s_state.frames.unscaledTime;
}

double Clock::LevelTime() {
    return s_state.frames.time - s_state.levelBegin;
}

void Clock::RestartLevel() {
    s_state.levelBegin = s_state.frames.time;
}

float Clock::FixedStep() {
    return static_cast<float>(StepSeconds);
}

float Clock::UnscaledFixedStep() {
    // At scale 0.5 a step lasts 0.04 real seconds. Scale 0 would divide by zero, so it gives the
    // plain step.
    return static_cast<float>(s_state.scale > 0 ? StepSeconds / s_state.scale : StepSeconds);
}

std::int64_t Clock::FrameCount() {
    return s_state.frames.count;
}

float Clock::TimeScale() {
    return s_state.scaleFromNext;
}

void Clock::SetTimeScale(float scale) {
    // Negative values become 0, so scaled time never runs backwards through the scale.
    s_state.scaleFromNext = std::max(scale, 0.0f);
}

const Clock::Reading& Clock::Frames() {
    return s_state.frames;
}

const Clock::Reading& Clock::FixedSteps() {
    return s_state.fixedSteps;
}

void Clock::Reset() {
    s_state = {};
}

void Clock::BeginFrame(double seconds) {
    s_state.scale = s_state.scaleFromNext;
    s_state.unscaledFrameTime = seconds;
    s_state.frameTime = seconds * s_state.scale;
    ++s_state.frames.count;
    s_state.frames.time += s_state.frameTime;
    s_state.frames.unscaledTime += s_state.unscaledFrameTime;
}

bool Clock::BeginFixedStep() {
    auto& steps = s_state.fixedSteps;
    // Computed from the count rather than summed, so rounding errors do not pile up. After a first
    // frame of 0.05 seconds, the steps ending at 0.02 and 0.04 run, and the one ending at 0.06
    // waits.
    const double end = static_cast<double>(steps.count + 1) * StepSeconds;
    if (end > s_state.frames.time + Tolerance) {
        return false;
    }
    ++steps.count;
    steps.time = end;
    steps.unscaledTime += UnscaledFixedStep();
    return true;
}

}  // namespace Host
