// Measures how its object moves, averaged over a few frames, and notices when it turns back:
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
    /// Over how many frames to average. Counts from the next beginning on.
    void SetAverageFrames(int velocity, int angularVelocity);

    /// From here on one sample a frame, for as long as the object lives. Again, it starts afresh.
    void BeginEstimatingVelocity();

    /// Metres per second; zero before the first sample.
    glm::vec3 GetVelocityEstimate() const { return m_samples.Velocity(); }

    /// Radians per second about each axis.
    glm::vec3 GetAngularVelocityEstimate() const { return m_samples.AngularVelocity(); }

    /// How much the velocity changed over the frames that are averaged, in this frame's time.
    glm::vec3 GetAccelerationEstimate() const;

    /// Did the last clear step lead back?
    bool IsChangeDirection() const { return m_IsChangeDirection; }

    /// The square of the angular velocity.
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
    glm::vec3 m_delta{0};  // the last clear step, in centimetres
    bool m_IsChangeDirection = false;
    float m_angularVelocityMagnitude = 0;
    Host::Subscription m_estimating;
};

}  // namespace FNSound
