// Functions that wrap numbers into a range, normalize angles in whole degrees, and map numbers from one range to
// another:
//
//     const int next = Module::Math::Repeater::Repeat(page + 1, pageCount);        // after the last comes the first
#pragma once

#include <cstdint>
#include <span>

namespace Fennic::Module::Math {

namespace Repeater {

/// Wraps `value` into [0, length). Throws an `ArgumentOutOfRangeException` if the length is not above 0.
int Repeat(int value, int length);

/// Wraps `value` into [min, max).
int Repeat(int value, int min, int max);

float Repeat(float value, float length);
float Repeat(float value, float min, float max);

}  // namespace Repeater

namespace Degree {

inline constexpr std::int32_t UNSIGNED_LENGTH_DEGREE = 360;
inline constexpr std::int32_t MIN_NORMALIZED_SIGNED = -180;
inline constexpr std::int32_t MIN_NORMALIZED_UNSIGNED = 0;

/// The first multiple of 360 below the smallest int: what is counted from there is never negative.
inline constexpr std::int64_t INTEGER_DEGREE_BASE = -2147483880;

constexpr int NormalizeInternal(int degree, int min, int lengthDegree) {
    return static_cast<int>(min + (std::int64_t{degree} - min - INTEGER_DEGREE_BASE) % lengthDegree);
}

/// Returns the same angle in [-180, 180). This is correct for every `int`.
constexpr int NormalizeSigned(int degree) {
    return NormalizeInternal(degree, MIN_NORMALIZED_SIGNED, UNSIGNED_LENGTH_DEGREE);
}

/// Returns the same angle in [0, 360).
constexpr int NormalizeUnsigned(int degree) {
    return NormalizeInternal(degree, MIN_NORMALIZED_UNSIGNED, UNSIGNED_LENGTH_DEGREE);
}

}  // namespace Degree

namespace Remapper {

/// Maps `value` from the first range to the second. A value outside the first range ends up outside the second.
constexpr float Remap(float value, float fromMin, float fromMax, float toMin, float toMax) {
    return (value - fromMin) * (toMax - toMin) / (fromMax - fromMin) + toMin;
}

}  // namespace Remapper

}  // namespace Fennic::Module::Math

namespace Fennic::Algorithm {

/// Fills the list with 0, 1, 2 and so on.
void Iota(std::span<int> arr);

/// Shuffles the list in place. Every order is equally likely.
void Shuffle(std::span<int> arr);

}  // namespace Fennic::Algorithm
