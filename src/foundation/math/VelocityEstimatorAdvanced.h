// Measures the velocity of its object at each `EstimateTiming`, for throws and footsteps, and averages the last few
// samples. Each sample stands for a sixtieth of a second, at any frame rate.
#pragma once

#include "foundation/math/MotionSamples.h"
#include "host/frame/FramePoint.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

namespace Host {
class Body;
}

namespace Fennic {

class VelocityEstimatorAdvanced final : public Host::Component {
    HOST_TYPE(VelocityEstimatorAdvanced, Host::Component, HOST_FIELD(SampleCountVelocity), HOST_FIELD(SampleCountAngle),
              HOST_FIELD(EstimateTiming), HOST_FIELD(IgnoreTimeScale), HOST_FIELD(IgnoreRigidBody),
              HOST_FIELD(UseLocalSpace))

public:
    /// Metres per second; zero before the first sample.
    glm::vec3 GetVelocityEstimate() const { return m_samples.Velocity(); }

    /// Radians per second about each axis.
    glm::vec3 GetAngularVelocityEstimate() const { return m_samples.AngularVelocity(); }

    glm::vec3 GetAccelerationEstimate() const;

    void ClearSamples() { m_samples.Clear(); }

    /// The pose that is sampled: that of the body, if there is one, otherwise that of the object. With `UseLocalSpace`,
    /// the body's pose is relative to this object, and the object's pose to its parent.
    glm::vec3 Position() const;
    glm::quat Rotation() const;

    int SampleCountVelocity = 5;
    int SampleCountAngle = 11;
    int EstimateTiming = static_cast<int>(Host::FramePoint::Update);  // the `FramePoint` of the samples
    bool IgnoreTimeScale = false;
    bool IgnoreRigidBody = false;
    bool UseLocalSpace = false;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Host::Task<> EstimateRoutineAsync(Host::CancellationToken cancellationToken);
    float SecondsOfAStep() const;

    Host::Ref<Host::Body> m_rigidBody;
    MotionSamples m_samples;
    Host::CancellationSource m_ctsRoutine;
};

}  // namespace Fennic
