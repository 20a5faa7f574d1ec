// Random numbers:
//
//     const int face = Host::Random::Int(1, 7);       // 1 to 6
//     const float wait = Host::Random::Float(3, 10);
//
// All code on the main thread shares `Random`. Workers, and code that needs a series it can repeat, use a
// `RandomSource` of their own.
#pragma once

#include <glm/vec3.hpp>

#include <cstdint>
#include <random>

namespace Host {

class RandomSource {
public:
    explicit RandomSource(std::uint32_t seed = 0) : m_engine(seed) {}

    /// Returns a number from 0 up to, but not including, 1.
    float Next();

    /// Returns a whole number from `low` up to, but not including, `high`, or `low` if they are equal. `high` may be
    /// one above the greatest int. Reversed bounds are swapped.
    int Int(std::int64_t low, std::int64_t high);

    /// Returns a number from `low` to `high`, both included.
    float Float(float low, float high);

    /// Returns a unit vector. All directions are equally likely.
    glm::vec3 Direction();

private:
    std::mt19937 m_engine;
};

/// The random numbers of the main thread. Every run of the program has another series.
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

/// Returns gradient noise: smooth values between 0 and 1, which are 0.5 wherever both coordinates are whole.
float Noise(float x, float y);

}  // namespace Host
