// Limits sums that are calculated in 64 bits, because values from content or a save file can add up to more than an
// int.
#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

namespace Host {

/// Returns the int that is nearest to `value`.
constexpr int ClampToInt(std::int64_t value) {
    using Limits = std::numeric_limits<int>;
    return static_cast<int>(std::clamp<std::int64_t>(value, Limits::min(), Limits::max()));
}

}  // namespace Host
