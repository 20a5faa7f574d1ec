// The names and values of an enumeration, both in ascending order of the values, with negative ones last.
#pragma once

#include "host/objects/types/Enum.h"

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

namespace Fennic {

template <Host::NamedEnum T>
class EnumHelper {
public:
    static const std::vector<std::string>& Names() { return Lists().names; }
    static const std::vector<T>& Values() { return Lists().values; }

private:
    struct Members {
        std::vector<std::string> names;
        std::vector<T> values;
    };

    static const Members& Lists() {
        // Built at the first call and once for each enumeration; later calls return the same
        // lists, so references to them stay valid.
        static const Members members = [] {
            auto entries = HostNamesOf(T()).Entries();
            // As an unsigned number -1 becomes the largest 64-bit value, so -1, 1, 0 sorts to 0,
            // 1, -1. The stable sort keeps names that share a value in their given order.
            std::ranges::stable_sort(entries, {},
                                     [](const auto& each) { return static_cast<std::uint64_t>(each.value); });
            Members result;
            for (const auto& [name, value] : entries) {
                // Name and value are appended together, so an index means the same member in both
                // lists.
                result.names.emplace_back(name);
                result.values.push_back(static_cast<T>(value));
            }
            return result;
        }();
        return members;
    }
};

}  // namespace Fennic
