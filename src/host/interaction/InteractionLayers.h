// Interaction layers decide which interactors can touch and hold which interactables: the two must have a layer in
// common.
//
//     m_interactable->SetInteractionLayers({"Socket"});       // from now on no hand can take it
//
// Each hand is on its own layer, "LeftHand" or "RightHand", but not on that of the other hand. No hand is on "Socket",
// or on "Hold", which is for the inner parts of touch buttons. These layers are independent of those of scene objects.
#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>
#include <vector>

namespace Host {

/// A set of layers; content lists their names.
struct InteractionLayers {
    std::uint32_t bits = 0;

    constexpr InteractionLayers() = default;
    constexpr explicit InteractionLayers(std::uint32_t allBits) : bits(allBits) {}

    /// Unknown names are ignored.
    InteractionLayers(std::initializer_list<std::string_view> names);

    static constexpr InteractionLayers All() { return InteractionLayers(0xffffffff); }

    /// Whether the two sets have a layer in common.
    constexpr bool Meet(InteractionLayers other) const { return (bits & other.bits) != 0; }

    /// Returns the bit number of the layer with this name, or -1.
    static int BitNamed(std::string_view name);
    static std::vector<std::string_view> Names();

    friend bool operator==(InteractionLayers, InteractionLayers) = default;
};

}  // namespace Host
