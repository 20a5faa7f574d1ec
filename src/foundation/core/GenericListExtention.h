// Helpers for lists that the game needs again and again. Indices are those of `std::vector`, as `int`.
#pragma once

#include "host/base/Errors.h"
#include "host/base/Random.h"

#include <fmt/format.h>

#include <functional>
#include <map>
#include <ranges>
#include <string>
#include <utility>
#include <vector>

namespace Fennic::GenericListExtention {

/// "[one, two]"
template <class T>
std::string Dump(const std::vector<T>& list) {
    return fmt::format("[{}]", fmt::join(list, ", "));
}

/// Appends default items until there is one at the index `count`.
template <class T>
void ExpandCountTo(std::vector<T>& list, int count) {
    if (count >= 0 && std::cmp_less_equal(list.size(), count)) {
        list.resize(static_cast<std::size_t>(count) + 1);
    }
}

/// Sets the item at index `i`. A list that is too short is extended with default items.
template <class T>
void SetWithExpand(std::vector<T>& list, int i, T value) {
    if (i < 0) {
        throw Host::ArgumentOutOfRangeException("i", i);
    }
    ExpandCountTo(list, i);
    list[static_cast<std::size_t>(i)] = std::move(value);
}

/// Returns the item at index `i`. Throws an `ArgumentOutOfRangeException` for an index outside the list.
template <class T>
const T& At(const std::vector<T>& list, int i) {
    if (i < 0 || i >= std::ssize(list)) {
        throw Host::ArgumentOutOfRangeException("i", i);
    }
    return list[static_cast<std::size_t>(i)];
}

/// Returns the item at index `i`, or `defaultValue` if the list is too short.
template <class T>
T GetOrDefault(const std::vector<T>& list, int i, T defaultValue) {
    if (i < 0) {
        throw Host::ArgumentOutOfRangeException("i", i);
    }
    return std::cmp_less(i, list.size()) ? list[static_cast<std::size_t>(i)] : std::move(defaultValue);
}

/// for (const auto& [item, index] : Indexed(list)) { ... }
template <class T>
auto Indexed(const std::vector<T>& source) {
    return std::views::iota(0, static_cast<int>(source.size())) | std::views::transform([&source](int index) {
               return std::pair<const T&, int>(source[static_cast<std::size_t>(index)], index);
           });
}

/// Returns the last item of each index, in the order in which the indices first appear.
template <class T, class IndexSelector>
std::vector<T> FilterDuplicatedIndexes(const std::vector<T>& source, IndexSelector indexSelector) {
    std::vector<T> items;
    std::map<int, std::size_t> places;
    for (const T& item : source) {
        const auto [place, isNew] = places.emplace(std::invoke(indexSelector, item), items.size());
        if (isNew) {
            items.push_back(item);
        } else {
            items[place->second] = item;
        }
    }
    return items;
}

/// Returns the items in random order. All orders are equally likely.
template <class T>
std::vector<T> Shuffle(std::vector<T> source) {
    for (std::size_t left = source.size(); left > 1; --left) {
        std::swap(source[left - 1], source[static_cast<std::size_t>(Host::Random::Int(0, static_cast<int>(left)))]);
    }
    return source;
}

}  // namespace Fennic::GenericListExtention
