/*
 * Turns the object's movement from frame to frame into velocity samples, and sums it separately
 * until there is enough of it to tell a reversal. BeginEstimatingVelocity subscribes
 * EstimateVelocity to the frame updates. Each run compares the present pose with the stored one
 * and stores the present one last, so that sampling and the direction check see the same step.
 */
#include "sound/library/VelocityEstimator.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/objects/Transform.h"
#include "host/streams/TimeStreams.h"

namespace FNSound {

void VelocityEstimator::SetAverageFrames(int velocity, int angularVelocity) {
    velocityAverageFrames = velocity;
    angularVelocityAverageFrames = angularVelocity;
}

void VelocityEstimator::OnStarted() {
    if (estimateOnAwake) {
        BeginEstimatingVelocity();
    }
}

void VelocityEstimator::BeginEstimatingVelocity() {
    m_samples = {velocityAverageFrames, angularVelocityAverageFrames};
    // The first sample would otherwise measure a leap from the origin or from an old pose.
    m_previousPosition = Place()->Position();
    m_previousRotation = Place()->Rotation();
    m_estimating = Host::EveryUpdate().TakeUntilDestroyed(this).Subscribe([this] { EstimateVelocity(); });
}

void VelocityEstimator::EstimateVelocity() {
    // A frame without duration would divide by zero. Its movement is left out, as the pose is
    // stored all the same.
    if (const float seconds = Host::Clock::FrameTime(); seconds > 0) {
        TakeSamples(seconds);
        CheckDirection();
    }
    m_previousPosition = Place()->Position();
    m_previousRotation = Place()->Rotation();
}

void VelocityEstimator::TakeSamples(float seconds) {
    m_samples.Add((Place()->Position() - m_previousPosition) / seconds,
                  Fennic::MotionSamples::AngularVelocity(m_previousRotation, Place()->Rotation(), seconds));
    const glm::vec3 average = GetAngularVelocityEstimate();
    m_angularVelocityMagnitude = glm::dot(average, average);
}

void VelocityEstimator::CheckDirection() {
    constexpr float SmallestStep = 10;   // squared: about 3 cm, in however many frames
    constexpr float LargestTurn = -100;  // what leaps back further has been put there
    // Previous minus present points against the motion, but so does m_delta, and the sign of their
    // product stays right.
    m_movement += (m_previousPosition - Place()->Position()) * 100.0f;
    if (glm::dot(m_movement, m_movement) > SmallestStep) {
        const float dot = glm::dot(m_delta, m_movement);
        // The first movement meets a zero m_delta and is no reversal. After 4 cm forth, 5 cm back
        // gives -20, a reversal; 20 forth and 10 back gives -200, which is ignored.
        m_IsChangeDirection = dot < 0 && dot > LargestTurn;
        m_delta = std::exchange(m_movement, glm::vec3(0));
    }
}

glm::vec3 VelocityEstimator::GetAccelerationEstimate() const {
    return m_samples.Acceleration(Host::Clock::FrameTime());
}

}  // namespace FNSound
