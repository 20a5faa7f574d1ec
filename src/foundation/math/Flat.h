#pragma once

#include <glm/vec3.hpp>

namespace Fennic {

/// Returns the vector without its vertical part.
constexpr glm::vec3 Flat(const glm::vec3& vector) {
    return {vector.x, 0, vector.z};
}

}  // namespace Fennic
