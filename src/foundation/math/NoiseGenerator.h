// Smooth noise over time, which is the sum of several layers:
//
//     FloatNoiseGenerator sway(0.1f, seed);
//     sway.AddNoiseLayer(1, 0.5f);                    // wide and slow
//     sway.AddNoiseLayer(0.2f, 3);                    // small and quick
//     const float offset = sway.GetNoise(seconds);    // about 0
//
// The same seed gives the same curve.
#pragma once

#include <glm/vec3.hpp>

#include <cstdint>
#include <vector>

namespace Solvane::Math::Noise {

struct NoiseLayer {
    float ratio;
    float frequencyRate;
};

class FloatNoiseGenerator final {
public:
    explicit FloatNoiseGenerator(float wholeScale, std::uint32_t randomSeed = 0);

    void AddNoiseLayer(float ratio, float frequencyRate) { m_noiseLayerList.push_back({ratio, frequencyRate}); }

    /// Returns the noise of one layer at the time `t`, without the scale of the whole.
    float CreateFloatNoise(float t, float ratio, float frequencyRate) const;

    float GetNoise(float t) const;

private:
    float m_seed;
    float m_wholeScale;
    std::vector<NoiseLayer> m_noiseLayerList;
};

class Vector3NoiseGenerator final {
public:
    Vector3NoiseGenerator(float wholeScale, const glm::vec3& xyzScale, std::uint32_t randomSeed = 0);

    void AddNoiseLayer(float ratio, float frequencyRate) { m_noiseLayerList.push_back({ratio, frequencyRate}); }

    /// Returns the noise of one layer at the time `t`, without the scale of the whole.
    glm::vec3 CreateVector3Noise(float t, float ratio, float frequencyRate) const;

    glm::vec3 GetNoise(float t) const;

private:
    glm::vec3 m_seed;
    float m_wholeScale;
    glm::vec3 m_xyzScale;
    std::vector<NoiseLayer> m_noiseLayerList;
};

}  // namespace Solvane::Math::Noise
