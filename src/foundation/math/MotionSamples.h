// Keeps the last few samples of an object's velocity, and returns their averages. Call `Add` once in each step:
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

    /// The parameters are the numbers of samples to average. With 0 samples, the average is zero.
    MotionSamples(int velocities, int angularVelocities);

    void Add(const glm::vec3& velocity, const glm::vec3& angularVelocity);
    void Clear() { m_count = 0; }

    /// Zero before the first sample.
    glm::vec3 Velocity() const { return Average(m_velocities); }
    glm::vec3 AngularVelocity() const { return Average(m_angularVelocities); }

    /// Returns the change of velocity from the oldest sample to the last but one, divided by `seconds`. Zero if there
    /// are fewer than three samples, or no time has passed.
    glm::vec3 Acceleration(float seconds) const;

    /// Returns the velocity of the shorter turn between two rotations, in radians per second about each axis.
    static glm::vec3 AngularVelocity(const glm::quat& from, const glm::quat& to, float seconds);

private:
    using Ring = std::vector<glm::vec3>;
    glm::vec3 Average(const Ring& ring) const;

    Ring m_velocities;
    Ring m_angularVelocities;
    std::size_t m_count = 0;  // of all samples since the beginning
};

}  // namespace Fennic
