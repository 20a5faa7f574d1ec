/*
 * Wraps whole and fractional numbers around a range, and fills or shuffles lists of ints in place.
 */
#include "foundation/math/Repeater.h"

#include "host/base/Errors.h"
#include "host/base/Random.h"

#include <cmath>
#include <numeric>

namespace Fennic::Module::Math::Repeater {

int Repeat(int value, int length) {
    return Repeat(value, 0, length);
}

int Repeat(int value, int min, int max) {
    // The difference of two ints may not fit into an int, so it is taken in 64 bits.
    const std::int64_t length = std::int64_t{max} - min;
    if (length <= 0) {
        throw Host::ArgumentOutOfRangeException("length", length);
    }
    // A negative number has a negative remainder, so the length is added and the remainder taken
    // again: -1 in [0, 5) gives -1, then 4.
    return static_cast<int>(min + ((std::int64_t{value} - min) % length + length) % length);
}

float Repeat(float value, float length) {
    return value - std::floor(value / length) * length;
}

float Repeat(float value, float min, float max) {
    return Repeat(value - min, max - min) + min;
}

}  // namespace Fennic::Module::Math::Repeater

namespace Fennic::Algorithm {

void Iota(std::span<int> arr) {
    std::iota(arr.begin(), arr.end(), 0);
}

void Shuffle(std::span<int> arr) {
    for (int i = static_cast<int>(arr.size()) - 1; i > 0; --i) {
        std::swap(arr[static_cast<std::size_t>(i)], arr[static_cast<std::size_t>(Host::Random::Int(0, i + 1))]);
    }
}

}  // namespace Fennic::Algorithm
