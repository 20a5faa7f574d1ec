// The 32 layers of scene objects, by the names of the project file:
//
//     camera.SetMask(Host::Layers::Mask({"Default", "Overlay"}));
#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace Host::Layers {

inline constexpr int Count = 32;
inline constexpr std::uint32_t Everything = 0xffffffff;

/// Returns the index of the layer with this name, or -1 if there is none.
int Index(std::string_view name);

/// Returns the name of a layer, which is empty if it has none.
const std::string& Name(int index);

/// Returns a mask with one bit for each named layer. Unknown names add none.
std::uint32_t Mask(std::initializer_list<std::string_view> names);

/// Returns the names of all layers that have one.
std::vector<std::string_view> Names();

/// Sets the names of the layers, which the project file lists. Until then layer 0 is "Default".
void SetNames(std::vector<std::string> names);

}  // namespace Host::Layers

namespace Host {

/// A set of layers as a field; content lists their names. By default it contains all layers.
struct LayerMask {
    std::uint32_t bits = Layers::Everything;

    constexpr operator std::uint32_t() const { return bits; }
    static int BitNamed(std::string_view name) { return Layers::Index(name); }
    static std::vector<std::string_view> Names() { return Layers::Names(); }
};

}  // namespace Host
