/*
 * Turns a time into a smooth pseudo-random offset by summing the layers that were added. The
 * constructors draw the seeds once from the given number, and GetNoise then changes no state, so
 * layers can be added at any point and count from the next call on. Without layers the result is
 * zero.
 */
#include "foundation/math/NoiseGenerator.h"

#include "host/base/Random.h"

namespace Solvane::Math::Noise {
namespace {

/// The seed is the second coordinate: each one is another way through the same landscape.
float Layer(float t, float seed, float ratio, float frequencyRate) {
    // Taking off 0.5 centres the noise on zero: with a ratio of 0.2, a noise value of 0.75 gives
    // 0.05.
    return (Host::Noise(t * frequencyRate, seed) - 0.5f) * ratio;
}

glm::vec3 ThreeSeeds(std::uint32_t randomSeed) {
    // x takes the first draw, so it equals the seed of a float generator with the same
    // `randomSeed`.
    Host::RandomSource random(randomSeed);
    const float x = random.Next();
    const float y = random.Next();
    return {x, y, random.Next()};
}

}  // namespace

FloatNoiseGenerator::FloatNoiseGenerator(float wholeScale, std::uint32_t randomSeed)
    : m_seed(Host::RandomSource(randomSeed).Next()), m_wholeScale(wholeScale) {}

float FloatNoiseGenerator::CreateFloatNoise(float t, float ratio, float frequencyRate) const {
    return Layer(t, m_seed, ratio, frequencyRate);
}

float FloatNoiseGenerator::GetNoise(float t) const {
    float sum = 0;
    for (const auto& [ratio, frequencyRate] : m_noiseLayerList) {
        sum += CreateFloatNoise(t, ratio, frequencyRate);
    }
    return m_wholeScale * sum;
}

Vector3NoiseGenerator::Vector3NoiseGenerator(float wholeScale, const glm::vec3& xyzScale, std::uint32_t randomSeed)
    : m_seed(ThreeSeeds(randomSeed)), m_wholeScale(wholeScale), m_xyzScale(xyzScale) {}

glm::vec3 Vector3NoiseGenerator::CreateVector3Noise(float t, float ratio, float frequencyRate) const {
    // The product is taken per axis, so a 0 in `m_xyzScale` keeps that axis still.
    return m_xyzScale * glm::vec3(Layer(t, m_seed.x, ratio, frequencyRate), Layer(t, m_seed.y, ratio, frequencyRate),
                                  Layer(t, m_seed.z, ratio, frequencyRate));
}

glm::vec3 Vector3NoiseGenerator::GetNoise(float t) const {
    glm::vec3 sum(0);
    for (const auto& [ratio, frequencyRate] : m_noiseLayerList) {
        sum += CreateVector3Noise(t, ratio, frequencyRate);
    }
    return m_wholeScale * sum;
}

}  // namespace Solvane::Math::Noise
