// The unit vector for an enumeration that lists x, y and z, and then their negatives.
#pragma once

#include "host/base/Math.h"

#include <optional>

namespace Fennic::Solvane::Interaction {

/// Returns no vector for a value outside the six.
template <class Enum>
std::optional<glm::vec3> SignedAxis(Enum axis) {
    static constexpr glm::vec3 Axes[] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {-1, 0, 0}, {0, -1, 0}, {0, 0, -1}};
    const auto index = static_cast<std::size_t>(axis);
    return index < std::size(Axes) ? std::optional(Axes[index]) : std::nullopt;
}

}  // namespace Fennic::Solvane::Interaction
