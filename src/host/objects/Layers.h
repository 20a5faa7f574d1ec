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

/// -1 when there is no such layer.
int Index(std::string_view name);

/// Empty for a layer without a name.
const std::string& Name(int index);

/// One bit for each layer; unknown names add none.
std::uint32_t Mask(std::initializer_list<std::string_view> names);

/// From the project file. Layer 0 is "Default" until then.
void SetNames(std::vector<std::string> names);

}  // namespace Host::Layers

namespace Host {

/// A set of layers as a field; content lists their names.
struct LayerMask {
    std::uint32_t bits = Layers::Everything;

    constexpr operator std::uint32_t() const { return bits; }
    static int BitNamed(std::string_view name) { return Layers::Index(name); }
};

}  // namespace Host
