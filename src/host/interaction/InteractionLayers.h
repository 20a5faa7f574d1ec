// Who may meet whom: a hand and a thing only while their masks have a layer in common.
//
//     m_interactable->SetInteractionLayers({"Socket"});       // from now on no hand can take it
//
// "LeftHand" and "RightHand" tell the hands apart: a hand's mask leaves out the layer of the other one. No hand is on
// "Socket" or on "Hold", which is for the inner parts of touch buttons. These layers have nothing to do with those of
// scene objects.
#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

namespace Host {

/// A set of layers; content lists their names.
struct InteractionLayers {
    std::uint32_t bits = 0;

    constexpr InteractionLayers() = default;
    constexpr explicit InteractionLayers(std::uint32_t allBits) : bits(allBits) {}

    /// Unknown names add none.
    InteractionLayers(std::initializer_list<std::string_view> names);

    static constexpr InteractionLayers All() { return InteractionLayers(0xffffffff); }

    constexpr bool Meet(InteractionLayers other) const { return (bits & other.bits) != 0; }

    /// -1 when there is no such layer.
    static int BitNamed(std::string_view name);

    friend bool operator==(InteractionLayers, InteractionLayers) = default;
};

}  // namespace Host
