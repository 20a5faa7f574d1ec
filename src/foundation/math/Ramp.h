// Tells where a value lies between two authored bounds, such as the distances or times of a fade:
//
//     const float alpha = 1 - Ramp(m_near, m_far, distance);
#pragma once

#include "host/base/Math.h"

namespace Fennic {

/// Returns a number that rises evenly from 0 at `from` to 1 at `to`, and stays within this range. Equal bounds make a
/// step, which is 1 from the bound on.
constexpr float Ramp(float from, float to, float value) {
    if (from == to) {
        return value >= to ? 1.0f : 0.0f;
    }
    return Host::Clamp((value - from) / (to - from), 0, 1);
}

}  // namespace Fennic
