/*
 * Maps layer names to bits of a 32-bit mask through one table, so every number in it must lie
 * between 0 and 31.
 */
#include "host/interaction/InteractionLayers.h"

#include <algorithm>
#include <ranges>
#include <utility>

namespace Host {
namespace {

constexpr std::pair<std::string_view, int> NamedLayers[] = {
    {"Default", 0}, {"LeftHand", 3}, {"RightHand", 4}, {"Socket", 5}, {"Hold", 6}, {"Inventory", 16},
};

}  // namespace

InteractionLayers::InteractionLayers(std::initializer_list<std::string_view> names) {
    for (const std::string_view name : names) {
        if (const int bit = BitNamed(name); bit >= 0) {
            // Bits add up: {"LeftHand", "Hold"} gives 1u << 3 | 1u << 6, which is 0x48. A name
            // listed twice changes nothing.
            bits |= 1u << bit;
        }
    }
}

int InteractionLayers::BitNamed(std::string_view name) {
    const auto* const found = std::ranges::find(NamedLayers, name, &std::pair<std::string_view, int>::first);
    return found == std::end(NamedLayers) ? -1 : found->second;
}

std::vector<std::string_view> InteractionLayers::Names() {
    const auto names = NamedLayers | std::views::keys;
    return {names.begin(), names.end()};
}

}  // namespace Host
