#pragma once

#include <type_traits>
#include <utility>

namespace Fennic::EnumExtension {

/// Returns whether all bits of `flag` are set in `target`. Always true for a flag of 0.
template <class E>
    requires std::is_enum_v<E>
constexpr bool HasFlagBit(E target, E flag) {
    return (std::to_underlying(flag) & ~std::to_underlying(target)) == 0;
}

}  // namespace Fennic::EnumExtension
