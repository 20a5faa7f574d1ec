// The last few samples of how something moved, and their averages. Whoever samples it calls `Add` once a step:
//
//     m_samples.Add((position - m_last) / seconds, MotionSamples::AngularVelocity(m_lastTurn, turn, seconds));
#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <vector>

namespace Fennic {

class MotionSamples {
public:
    MotionSamples() = default;

    /// How many samples to average. With none the averages are zero.
    MotionSamples(int velocities, int angularVelocities);

    void Add(const glm::vec3& velocity, const glm::vec3& angularVelocity);
    void Clear() { m_count = 0; }

    /// Zero before the first sample.
    glm::vec3 Velocity() const { return Average(m_velocities); }
    glm::vec3 AngularVelocity() const { return Average(m_angularVelocities); }

    /// How much the velocity has changed over the samples that are kept, but for the latest, in `seconds`. Zero when
    /// no time has passed.
    glm::vec3 Acceleration(float seconds) const;

    /// Radians per second about each axis, the short way.
    static glm::vec3 AngularVelocity(const glm::quat& from, const glm::quat& to, float seconds);

private:
    using Ring = std::vector<glm::vec3>;
    glm::vec3 Average(const Ring& ring) const;

    Ring m_velocities;
    Ring m_angularVelocities;
    std::size_t m_count = 0;  // of all samples since the beginning
};

}  // namespace Fennic
