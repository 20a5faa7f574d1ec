// Searches for the element whose whole-number key lies nearest to a target:
//
//     const auto preset = IEnumerableExtensions::FindNearestOrLess(presets, id, &Preset::id);
//
// Of several at the same distance, the first one is returned. `Nearest...` gives the key, `FindNearest...` the element.
// Without a selector the elements themselves are the keys. If there is no candidate, they throw a
// `NoElementsException`.
#pragma once

#include "host/base/Errors.h"

#include <cstdint>
#include <cstdlib>
#include <functional>
#include <limits>
#include <ranges>

namespace Fennic::Module::System::Extension::IEnumerableExtensions {

/// The nearest element whose key passes `test(key, target)`.
template <std::ranges::forward_range Range, class Selector, class Test>
auto FindNearestWhere(const Range& self, int target, Selector selector, Test test) {
    auto nearest = std::ranges::end(self);
    std::int64_t shortest = std::numeric_limits<std::int64_t>::max();
    for (auto each = std::ranges::begin(self); each != std::ranges::end(self); ++each) {
        const int key = std::invoke(selector, *each);
        const std::int64_t distance = std::abs(std::int64_t{key} - target);
        if (test(key, target) && distance < shortest) {
            nearest = each;
            shortest = distance;
        }
    }
    if (nearest == std::ranges::end(self)) {
        throw Host::NoElementsException();
    }
    return std::ranges::range_value_t<Range>(*nearest);
}

template <class Range, class Selector>
auto FindNearest(const Range& self, int target, Selector selector) {
    return FindNearestWhere(self, target, selector, [](int, int) { return true; });
}
template <class Range, class Selector>
auto FindNearestMoreThan(const Range& self, int target, Selector selector) {
    return FindNearestWhere(self, target, selector, std::greater());
}
template <class Range, class Selector>
auto FindNearestOrMore(const Range& self, int target, Selector selector) {
    return FindNearestWhere(self, target, selector, std::greater_equal());
}
template <class Range, class Selector>
auto FindNearestOrLess(const Range& self, int target, Selector selector) {
    return FindNearestWhere(self, target, selector, std::less_equal());
}
template <class Range, class Selector>
auto FindNearestMoreLess(const Range& self, int target, Selector selector) {
    return FindNearestWhere(self, target, selector, std::less());
}

template <class Range, class Selector = std::identity>
int Nearest(const Range& self, int target, Selector selector = {}) {
    return std::invoke(selector, FindNearest(self, target, selector));
}
template <class Range, class Selector = std::identity>
int NearestMoreThan(const Range& self, int target, Selector selector = {}) {
    return std::invoke(selector, FindNearestMoreThan(self, target, selector));
}
template <class Range, class Selector = std::identity>
int NearestOrMore(const Range& self, int target, Selector selector = {}) {
    return std::invoke(selector, FindNearestOrMore(self, target, selector));
}
template <class Range, class Selector = std::identity>
int NearestOrLess(const Range& self, int target, Selector selector = {}) {
    return std::invoke(selector, FindNearestOrLess(self, target, selector));
}
template <class Range, class Selector = std::identity>
int NearestMoreLess(const Range& self, int target, Selector selector = {}) {
    return std::invoke(selector, FindNearestMoreLess(self, target, selector));
}

}  // namespace Fennic::Module::System::Extension::IEnumerableExtensions
