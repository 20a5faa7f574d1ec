/*
 * Resolves a state's plain or layer-qualified id to its index in the layer; the first match in
 * chart order wins.
 */
#include "host/animation/states/StateChart.h"

#include <algorithm>

namespace Host {

int StateChart::Layer::Find(std::uint32_t state) const {
    const auto found =
        std::ranges::find_if(states, [&](const State& each) { return each.id == state || each.pathId == state; });
    return found == states.end() ? None : static_cast<int>(found - states.begin());
}

}  // namespace Host
