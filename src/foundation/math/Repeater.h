// Numbers wrapped into a range, angles in whole degrees, and numbers carried from one range to another:
//
//     const int next = Module::Math::Repeater::Repeat(page + 1, pageCount);        // after the last comes the first
#pragma once

#include <cstdint>
#include <span>

namespace Fennic::Module::Math {

namespace Repeater {

/// In [0, length); a length that is not above 0 is an argument-out-of-range error.
int Repeat(int value, int length);

/// In [min, max).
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

/// In [-180, 180), right for every int.
constexpr int NormalizeSigned(int degree) {
    return NormalizeInternal(degree, MIN_NORMALIZED_SIGNED, UNSIGNED_LENGTH_DEGREE);
}

/// In [0, 360).
constexpr int NormalizeUnsigned(int degree) {
    return NormalizeInternal(degree, MIN_NORMALIZED_UNSIGNED, UNSIGNED_LENGTH_DEGREE);
}

}  // namespace Degree

namespace Remapper {

/// Where `value` stands between the first two, carried over to the other two; also beyond their ends.
constexpr float Remap(float value, float fromMin, float fromMax, float toMin, float toMax) {
    return (value - fromMin) * (toMax - toMin) / (fromMax - fromMin) + toMin;
}

}  // namespace Remapper

}  // namespace Fennic::Module::Math

namespace Fennic::Algorithm {

/// 0, 1, 2, ...
void Iota(std::span<int> arr);

/// In place; every order is equally likely.
void Shuffle(std::span<int> arr);

}  // namespace Fennic::Algorithm
