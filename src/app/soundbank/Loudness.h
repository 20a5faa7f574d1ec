// Measures how loud samples are, and changes it.
#pragma once

#include <cstddef>
#include <span>
#include <vector>

namespace SoundBank {

/// Returns the mean square of each stretch of `length` samples. What the last one lacks counts as silence.
std::vector<float> PowersOf(std::span<const float> samples, std::size_t length);

/// Makes the samples louder by `factor`, or by as much as their highest peak allows.
void Amplify(std::span<float> samples, float factor);

}  // namespace SoundBank
