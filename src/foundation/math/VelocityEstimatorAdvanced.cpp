/*
 * Turns the change of a pose from one step to the next into samples of velocity and turning speed,
 * from which the estimates are read. Enabling the component empties the samples and starts a loop,
 * which disabling cancels. In each round the loop waits for its frame point, reads the pose and
 * adds as many samples as the elapsed time is worth.
 */
#include "foundation/math/VelocityEstimatorAdvanced.h"

#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Body.h"

namespace Fennic {
namespace {

constexpr float SamplesPerSecond = 60;

}  // namespace

using Host::Clock;
using Host::FramePoint;

void VelocityEstimatorAdvanced::OnCreated() {
    m_rigidBody = Self()->Get<Host::Body>();
    m_samples = MotionSamples(SampleCountVelocity, SampleCountAngle);
}

void VelocityEstimatorAdvanced::OnEnabled() {
    m_samples.Clear();
    // `OnDisabled` has cancelled the source of the last run, so each run gets a fresh one.
    m_ctsRoutine = {};
    EstimateRoutineAsync(m_ctsRoutine.Token()).Forget();
}

void VelocityEstimatorAdvanced::OnDisabled() {
    m_ctsRoutine.Cancel();
}

Host::Task<> VelocityEstimatorAdvanced::EstimateRoutineAsync(Host::CancellationToken cancellationToken) {
    glm::vec3 previousPosition = Position();
    glm::quat previousRotation = Rotation();
    float due = 0;  // the samples that are still to be added; their number does not depend on the frame rate
    while (true) {
        co_await Host::NextFrame(static_cast<FramePoint>(EstimateTiming), cancellationToken);
        const glm::vec3 position = Position();
        const glm::quat rotation = Rotation();
        // While time stands still nothing has a speed.
        const float seconds = SecondsOfAStep();
        // At 30 frames per second a step adds 2 to `due`, and the same velocity goes in twice. At
        // 120 it adds 0.5: one frame gives a sample and leaves -0.5, the next reaches 0 and gives
        // none. The loop leaves `due` below 0.5, so a step of zero seconds adds no sample and
        // never divides by zero.
        for (due += SamplesPerSecond * seconds; due >= 0.5f; --due) {
            m_samples.Add((position - previousPosition) / seconds,
                          MotionSamples::AngularVelocity(previousRotation, rotation, seconds));
        }
        // Moves on even if no sample was due, because the distance must belong to the single step
        // that `seconds` measures.
        previousPosition = position;
        previousRotation = rotation;
    }
}

float VelocityEstimatorAdvanced::SecondsOfAStep() const {
    const auto timing = static_cast<FramePoint>(EstimateTiming);
    if (timing == FramePoint::Fixed || timing == FramePoint::FixedLast) {
        return IgnoreTimeScale ? Clock::UnscaledFixedStep() : Clock::FixedStep();
    }
    return IgnoreTimeScale ? Clock::UnscaledFrameTime() : Clock::FrameTime();
}

glm::vec3 VelocityEstimatorAdvanced::GetAccelerationEstimate() const {
    // The argument is the time between two samples, not between two frames.
    return m_samples.Acceleration(1 / SamplesPerSecond);
}

glm::vec3 VelocityEstimatorAdvanced::Position() const {
    if (!m_rigidBody || IgnoreRigidBody) {
        return UseLocalSpace ? Place()->LocalPosition() : Place()->Position();
    }
    return UseLocalSpace ? Place()->PointToLocal(m_rigidBody->Position()) : m_rigidBody->Position();
}

glm::quat VelocityEstimatorAdvanced::Rotation() const {
    if (!m_rigidBody || IgnoreRigidBody) {
        return UseLocalSpace ? Place()->LocalRotation() : Place()->Rotation();
    }
    return UseLocalSpace ? m_rigidBody->Rotation() * glm::inverse(Place()->Rotation()) : m_rigidBody->Rotation();
}

}  // namespace Fennic
