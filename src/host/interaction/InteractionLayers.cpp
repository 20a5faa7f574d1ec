#include "host/interaction/InteractionLayers.h"

#include <utility>

namespace Host {

InteractionLayers::InteractionLayers(std::initializer_list<std::string_view> names) {
    for (const std::string_view name : names) {
        if (const int bit = BitNamed(name); bit >= 0) {
            bits |= 1u << bit;
        }
    }
}

int InteractionLayers::BitNamed(std::string_view name) {
    static constexpr std::pair<std::string_view, int> layers[] = {
        {"Default", 0}, {"LeftHand", 3}, {"RightHand", 4}, {"Socket", 5}, {"Hold", 6}, {"Inventory", 16},
    };
    for (const auto& [layer, bit] : layers) {
        if (layer == name) {
            return bit;
        }
    }
    return -1;
}

}  // namespace Host
