/*
 * Stores velocities in two rings that may differ in size but share one counter. Add writes to the
 * slot given by the counter's remainder, so a full ring loses its oldest sample. Clear resets just
 * the counter; the old values stay but are not read.
 */
#include "foundation/math/MotionSamples.h"

#include "host/base/Math.h"

#include <numeric>

namespace Fennic {

MotionSamples::MotionSamples(int velocities, int angularVelocities)
    : m_velocities(static_cast<std::size_t>(std::max(0, velocities))),
      m_angularVelocities(static_cast<std::size_t>(std::max(0, angularVelocities))) {}

void MotionSamples::Add(const glm::vec3& velocity, const glm::vec3& angularVelocity) {
    const auto put = [this](Ring& ring, const glm::vec3& sample) {
        if (!ring.empty()) {
            ring[m_count % ring.size()] = sample;
        }
    };
    put(m_velocities, velocity);
    put(m_angularVelocities, angularVelocity);
    ++m_count;
}

glm::vec3 MotionSamples::Average(const Ring& ring) const {
    const std::size_t count = std::min(m_count, ring.size());
    if (count == 0) {
        return glm::vec3(0);
    }
    const auto end = ring.begin() + static_cast<std::ptrdiff_t>(count);
    return std::accumulate(ring.begin(), end, glm::vec3(0)) / static_cast<float>(count);
}

glm::vec3 MotionSamples::Acceleration(float seconds) const {
    const std::size_t length = m_velocities.size();
    if (seconds <= 0 || m_count < 3 || length < 3) {
        return glm::vec3(0);
    }
    // With 5 slots and 7 samples, numbered from 0, the oldest is sample 2 in slot 2, and the last
    // but one is sample 5 in slot 0.
    const std::size_t oldest = m_count - std::min(m_count, length);
    return (m_velocities[(m_count - 2) % length] - m_velocities[oldest % length]) / seconds;
}

glm::vec3 MotionSamples::AngularVelocity(const glm::quat& from, const glm::quat& to, float seconds) {
    const glm::quat turn = to * glm::inverse(from);
    const glm::vec3 axis(turn.x, turn.y, turn.z);
    const float length = glm::length(axis);
    const float speed = glm::radians(Host::Angle(from, to)) / seconds;
    // A negative w describes the long way round, so the sign of the speed reverses the axis.
    // Without a turn the axis is zero and must not be divided by its length.
    return length > 0 ? axis / length * std::copysign(speed, turn.w) : axis;
}

}  // namespace Fennic
