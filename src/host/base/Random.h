// Chance:
//
//     const int face = Host::Random::Int(1, 7);       // 1 to 6
//     const float wait = Host::Random::Float(3, 10);
//
// `Random` is everybody's on the main thread. What must give the same series again, or runs on a worker, has a
// `RandomSource` of its own.
#pragma once

#include <glm/vec3.hpp>

#include <cstdint>
#include <random>

namespace Host {

class RandomSource {
public:
    explicit RandomSource(std::uint32_t seed = 0) : m_engine(seed) {}

    /// At least 0 and below 1.
    float Next();

    /// From `low` up to, but without, `high`, which may be one above the greatest int; `low` when they are equal.
    /// Reversed bounds are swapped.
    int Int(std::int64_t low, std::int64_t high);

    /// Both ends included.
    float Float(float low, float high);

    /// A unit vector; all directions are equally likely.
    glm::vec3 Direction();

private:
    std::mt19937 m_engine;
};

/// Every program run has another series.
class Random {
public:
    static int Int(std::int64_t low, std::int64_t high) { return Source().Int(low, high); }
    static float Float(float low, float high) { return Source().Float(low, high); }
    static glm::vec3 Direction() { return Source().Direction(); }

    /// For tests: the same seed gives the same series.
    static void Seed(std::uint32_t seed) { Source() = RandomSource(seed); }

private:
    static RandomSource& Source();
};

/// Gradient noise: a smooth landscape between 0 and 1, which is 0.5 wherever both coordinates are whole.
float Noise(float x, float y);

}  // namespace Host
