// Sorts a short or nearly sorted list by a key. Equal elements keep their order, as with `std::ranges::stable_sort`,
// but nothing is allocated:
//
//     SortByInsertion(hits, &RayHit::distance);
#pragma once

#include <algorithm>
#include <functional>

namespace Host {

template <class List, class Key>
void SortByInsertion(List& list, Key key) {
    for (auto next = list.begin(); next != list.end(); ++next) {
        std::rotate(std::ranges::upper_bound(list.begin(), next, std::invoke(key, *next), {}, key), next, next + 1);
    }
}

}  // namespace Host
