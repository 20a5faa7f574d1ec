// For sums that are worked out in 64 bits, because content or a save file may make them as large as it likes.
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
