// Removes a thing from a list in which it is once. The search begins at the end: scenes end with their newest objects
// first, and those stand last in all lists.
#pragma once

#include <algorithm>
#include <ranges>

namespace Host {

template <class List, class T>
void EraseLast(List& list, const T& thing) {
    const auto found = std::ranges::find(list | std::views::reverse, thing);
    if (found != list.rend()) {
        list.erase(found.base() - 1);
    }
}

}  // namespace Host
