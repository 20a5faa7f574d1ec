/*
 * Splits samples into stretches to measure their power, and scales samples in place up to a
 * ceiling just below full scale.
 */
#include "app/soundbank/Loudness.h"

#include <algorithm>
#include <numeric>

namespace SoundBank {

std::vector<float> PowersOf(std::span<const float> samples, std::size_t length) {
    std::vector<float> powers;
    for (; !samples.empty(); samples = samples.subspan(std::min(length, samples.size()))) {
        const auto stretch = samples.first(std::min(length, samples.size()));
        powers.push_back(std::inner_product(stretch.begin(), stretch.end(), stretch.begin(), 0.0f) /
                         static_cast<float>(length));
    }
    return powers;
}

void Amplify(std::span<float> samples, float factor) {
    constexpr float HighestPeak = 0.95f;
    const auto [lowest, highest] = std::ranges::minmax(samples);
    // With a highest peak of 0.5, a factor of 3 is cut to 0.95 / 0.5 = 1.9. Negative peaks count
    // as much as positive ones.
    const float possible = std::min(factor, HighestPeak / std::max(-lowest, highest));
    std::ranges::for_each(samples, [&](float& sample) { sample *= possible; });
}

}  // namespace SoundBank
