// Functions that find and remove list items with a custom comparison:
//
//     ListExtensions::Remove(m_items, item, GenericIndexEntryEqualityComparer<IItem>());
#pragma once

#include <algorithm>
#include <functional>
#include <vector>

namespace Fennic::Module::System::Extension {

namespace ReadOnlyListExtensions {

/// Returns whether `comparer(item, entry)` is true for any entry. The default comparer is `==`, with which an empty
/// item finds an empty entry.
template <class T, class Comparer = std::equal_to<>>
bool Contains(const std::vector<T>& items, const T& item, Comparer comparer = {}) {
    return std::ranges::any_of(items, [&](const T& entry) { return comparer(item, entry); });
}

}  // namespace ReadOnlyListExtensions

namespace ListExtensions {

/// Removes the first match. Returns false if there is none.
template <class T, class Comparer>
bool Remove(std::vector<T>& items, const T& item, Comparer comparer) {
    const auto found = std::ranges::find_if(items, [&](const T& entry) { return comparer(item, entry); });
    if (found == items.end()) {
        return false;
    }
    items.erase(found);
    return true;
}

/// Removes all matches, and returns their number.
template <class T, class Comparer>
int RemoveAll(std::vector<T>& items, const T& item, Comparer comparer) {
    const T wanted = item;  // it may stand in the list
    return static_cast<int>(std::erase_if(items, [&](const T& entry) { return comparer(wanted, entry); }));
}

}  // namespace ListExtensions

}  // namespace Fennic::Module::System::Extension
