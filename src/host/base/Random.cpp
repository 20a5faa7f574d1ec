/*
 * Derives numbers, directions and noise with its own arithmetic, which counts on 32 random bits
 * from each engine call. Changing the number or order of draws changes the series of a seed.
 */
#include "host/base/Random.h"

#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>
#include <glm/gtc/noise.hpp>

#include <algorithm>
#include <cmath>

namespace Host {

// The standard's distributions differ between libraries, a seed's series must not.

float RandomSource::Next() {
    constexpr float Step = 1.0f / (1 << 24);  // as fine as floats below 1 are everywhere
    return static_cast<float>(m_engine() >> 8) * Step;
}

int RandomSource::Int(std::int64_t low, std::int64_t high) {
    const std::int64_t first = std::min(low, high);
    // The higher bound is left out: from 1 to 7 the count is 6, giving 1 to 6. Equal bounds give
    // that bound.
    const std::uint64_t count = std::max(low, high) - first;
    return static_cast<int>(first + static_cast<std::int64_t>(m_engine() * count >> 32));
}

float RandomSource::Float(float low, float high) {
    // Dividing by the greatest draw lets `high` itself come out, whereas Next stays below 1.
    constexpr float Last = (1 << 24) - 1;
    return std::lerp(low, high, static_cast<float>(m_engine() >> 8) / Last);
}

glm::vec3 RandomSource::Direction() {
    // Even heights spread the directions evenly over the sphere.
    const float height = Float(-1, 1);
    const float angle = Next() * glm::two_pi<float>();
    const float radius = std::sqrt(1 - height * height);
    return {radius * std::cos(angle), height, radius * std::sin(angle)};
}

RandomSource& Random::Source() {
    static RandomSource source{std::random_device()()};
    return source;
}

float Noise(float x, float y) {
    constexpr float Highest = 2.3f * 0.70710678f;  // of that library's noise
    return std::clamp(0.5f + 0.5f / Highest * glm::perlin(glm::vec2(x, y)), 0.0f, 1.0f);
}

}  // namespace Host
