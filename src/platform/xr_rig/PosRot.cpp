/*
 * Turns a scaled pose into one matrix. glm multiplies each step on the right, so the scale, though
 * written last, acts first on a point.
 */
#include "platform/xr_rig/PosRot.h"

#include <glm/gtc/matrix_transform.hpp>

namespace Fennic::Platform {

glm::mat4 ToMatrix4x4(const PosRotScale& data) {
    const glm::mat4 place = glm::translate(glm::mat4(1), data.position) * glm::mat4_cast(data.rotation);
    return glm::scale(place, data.scale);
}

}  // namespace Fennic::Platform
