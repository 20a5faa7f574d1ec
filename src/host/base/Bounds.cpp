#include "host/base/Bounds.h"

#include <algorithm>

namespace Host {

std::optional<float> Bounds::Enter(const Ray& ray) const {
    float enter = 0;
    float leave = std::numeric_limits<float>::max();
    for (int axis = 0; axis < 3; ++axis) {
        if (ray.direction[axis] == 0) {
            if (ray.origin[axis] < low[axis] || ray.origin[axis] > high[axis]) {
                return {};
            }
            continue;
        }
        const bool isForward = ray.direction[axis] > 0;
        enter = std::max(enter, ((isForward ? low : high)[axis] - ray.origin[axis]) / ray.direction[axis]);
        leave = std::min(leave, ((isForward ? high : low)[axis] - ray.origin[axis]) / ray.direction[axis]);
    }
    return enter <= leave ? std::optional(enter) : std::nullopt;
}

}  // namespace Host
