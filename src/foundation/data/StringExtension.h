#pragma once

#include <string_view>

namespace Fennic::StringExtension {

/// Return whether one of the two texts begins, or ends, with the other.
constexpr bool FastStartsWith(std::string_view a, std::string_view b) {
    return a.starts_with(b) || b.starts_with(a);
}
constexpr bool FastEndsWith(std::string_view a, std::string_view b) {
    return a.ends_with(b) || b.ends_with(a);
}

}  // namespace Fennic::StringExtension
