/*
 * Evaluates a control's curve at a value, and finds buses by name.
 */
#include "host/sound/banks/SoundProject.h"

#include <algorithm>
#include <cmath>
#include <string_view>

namespace Host {

float ControlAct::At(float value) const {
    // The curve needs at least one point and ascending values. With points (0, 0) and (1, 10),
    // 0.25 gives 2.5. Values outside the curve take the nearest end's result.
    const auto after = std::ranges::upper_bound(curve, value, {}, &std::pair<float, float>::first);
    if (after == curve.begin()) {
        return curve.front().second;
    }
    if (after == curve.end()) {
        return curve.back().second;
    }
    // Of points with equal values the last is `before`, so the divisor is never 0.
    const auto before = std::prev(after);
    return std::lerp(before->second, after->second, (value - before->first) / (after->first - before->first));
}

int BusSetting::Find(std::string_view bus) const {
    const auto found = std::ranges::find(buses, bus, &BusPlan::name);
    return found == buses.end() ? -1 : static_cast<int>(found - buses.begin());
}

}  // namespace Host
