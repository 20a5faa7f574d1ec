// Something with a number of its own, such as an item of the inventory.
#pragma once

#include <cstddef>

namespace Fennic::Module::Indexer {

class IIndexEntry {
public:
    virtual ~IIndexEntry() = default;
    virtual int Index() const = 0;
};

/// Compares and hashes entries by their index, for any kind of pointer. Two empty pointers are equal.
///
///     std::unordered_set<Host::Ref<IItem>, ByIndex, ByIndex> items;      // ByIndex = this comparer of IItem
template <class T>
struct GenericIndexEntryEqualityComparer {
    template <class Held>
    bool operator()(const Held& x, const Held& y) const {
        return x && y ? x->Index() == y->Index() : !x && !y;
    }
    template <class Held>
    std::size_t operator()(const Held& obj) const {
        return obj ? static_cast<std::size_t>(obj->Index()) : 0;
    }
};

}  // namespace Fennic::Module::Indexer
