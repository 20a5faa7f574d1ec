// Measures the velocity of its object, averaged over a few frames, and detects when the object reverses its direction:
//
//     estimator->BeginEstimatingVelocity();
//     ...
//     if (estimator->IsChangeDirection() && glm::length(estimator->GetVelocityEstimate()) > 1) { Swish(); }
#pragma once

#include "foundation/math/MotionSamples.h"
#include "host/frame/Subscription.h"
#include "host/objects/Component.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

namespace FNSound {

class VelocityEstimator final : public Host::Component {
    HOST_TYPE(VelocityEstimator, Host::Component, HOST_FIELD(velocityAverageFrames),
              HOST_FIELD(angularVelocityAverageFrames), HOST_FIELD(estimateOnAwake))

public:
    /// Sets the number of frames to average over. Takes effect with the next `BeginEstimatingVelocity`.
    void SetAverageFrames(int velocity, int angularVelocity);

    /// Starts taking one sample per frame, for as long as the object exists. Another call discards earlier samples.
    void BeginEstimatingVelocity();

    /// Returns the velocity in metres per second; zero before the first sample.
    glm::vec3 GetVelocityEstimate() const { return m_samples.Velocity(); }

    /// Returns the angular velocity about each axis in radians per second.
    glm::vec3 GetAngularVelocityEstimate() const { return m_samples.AngularVelocity(); }

    /// Returns the change of velocity over the averaged frames, divided by the duration of the current frame.
    glm::vec3 GetAccelerationEstimate() const;

    /// Whether the last noticeable movement went back, against the one before it.
    bool IsChangeDirection() const { return m_IsChangeDirection; }

    /// Returns the squared magnitude of the angular velocity.
    float AngularVelocityMagnitude() const { return m_angularVelocityMagnitude; }

protected:
    void OnStarted() override;

private:
    void EstimateVelocity();
    void TakeSamples(float seconds);
    void CheckDirection();

    int velocityAverageFrames = 5;
    int angularVelocityAverageFrames = 3;
    bool estimateOnAwake = false;

    Fennic::MotionSamples m_samples;
    glm::vec3 m_previousPosition{0};
    glm::quat m_previousRotation{1, 0, 0, 0};
    glm::vec3 m_delta{0};     // the last noticeable movement, in centimetres,
    glm::vec3 m_movement{0};  // and what has come since
    bool m_IsChangeDirection = false;
    float m_angularVelocityMagnitude = 0;
    Host::Subscription m_estimating;
};

}  // namespace FNSound
