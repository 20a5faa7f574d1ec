#include "sound/library/VelocityEstimator.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/objects/Transform.h"
#include "host/streams/TimeStreams.h"

#include <algorithm>
#include <numbers>
#include <numeric>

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
    const auto ring = [](int frames) { return Samples(static_cast<std::size_t>(std::max(1, frames)), glm::vec3(0)); };
    m_sampleCount = 0;
    m_velocitySamples = ring(velocityAverageFrames);
    m_angularVelocitySamples = ring(angularVelocityAverageFrames);
    m_previousPosition = Place()->Position();
    m_previousRotation = Place()->Rotation();
    m_estimating = Host::EveryUpdate().TakeUntilDestroyed(this).Subscribe([this] { EstimateVelocity(); });
}

void VelocityEstimator::EstimateVelocity() {
    if (const float seconds = Host::Clock::FrameTime(); seconds > 0) {
        TakeSamples(seconds);
        CheckDirection();
    }
    m_previousPosition = Place()->Position();
    m_previousRotation = Place()->Rotation();
}

void VelocityEstimator::TakeSamples(float seconds) {
    constexpr float HalfTurn = std::numbers::pi_v<float>;
    const glm::quat turn = Place()->Rotation() * glm::inverse(m_previousRotation);
    float angle = 2 * std::acos(Host::Clamp(turn.w, -1, 1));
    if (angle > HalfTurn) {
        angle -= 2 * HalfTurn;
    }
    const glm::vec3 axis = Host::Normalised({turn.x, turn.y, turn.z});
    m_velocitySamples[m_sampleCount % m_velocitySamples.size()] = (Place()->Position() - m_previousPosition) / seconds;
    m_angularVelocitySamples[m_sampleCount % m_angularVelocitySamples.size()] = axis * angle / seconds;
    ++m_sampleCount;
    const glm::vec3 average = GetAngularVelocityEstimate();
    m_angularVelocityMagnitude = glm::dot(average, average);
}

void VelocityEstimator::CheckDirection() {
    constexpr float SmallestStep = 10;   // squared: about 3 cm in one frame
    constexpr float LargestTurn = -100;  // what leaps back further has been put there
    const glm::vec3 delta = (m_previousPosition - Place()->Position()) * 100.0f;
    if (glm::dot(delta, delta) > SmallestStep) {
        const float dot = glm::dot(m_delta, delta);
        m_IsChangeDirection = dot < 0 && dot > LargestTurn;
        m_delta = delta;
    }
}

glm::vec3 VelocityEstimator::Average(const Samples& samples) const {
    const std::size_t count = std::min(m_sampleCount, samples.size());
    if (count == 0) {
        return glm::vec3(0);
    }
    const auto end = samples.begin() + static_cast<std::ptrdiff_t>(count);
    return std::accumulate(samples.begin(), end, glm::vec3(0)) / static_cast<float>(count);
}

glm::vec3 VelocityEstimator::GetAccelerationEstimate() const {
    const float seconds = Host::Clock::FrameTime();
    const std::size_t length = m_velocitySamples.size();
    if (seconds <= 0 || m_sampleCount < 3) {
        return glm::vec3(0);
    }
    const std::size_t oldest = m_sampleCount - std::min(m_sampleCount, length);
    return (m_velocitySamples[(m_sampleCount - 2) % length] - m_velocitySamples[oldest % length]) / seconds;
}

}  // namespace FNSound
