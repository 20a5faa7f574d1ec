// Compares items and their groups. All three comparers also accept empty references.
//
//     if (Item::ItemGroupEqualityComparer()(item->Group(), box->CurrentItemGroup())) { ... }
#pragma once

#include "game/inventory/items/IItem.h"

namespace Fennic::Solvane::Item {

/// The order of a tab: an absent item first, then by priority, then by id, byte by byte.
struct ItemComparer {
    /// Returns a negative number if `x` comes first, a positive one if `y` does, and 0 if their order does not matter.
    int operator()(const Host::Ref<IItem>& x, const Host::Ref<IItem>& y) const;
};

/// Equality and hash of items by their index.
using ItemEqualityComparer = Fennic::Module::Indexer::GenericIndexEntryEqualityComparer<IItem>;

/// Equality and hash of groups by their label. Two absent groups are equal.
struct ItemGroupEqualityComparer {
    bool operator()(const Host::Ref<IItemGroup>& x, const Host::Ref<IItemGroup>& y) const;
    std::size_t operator()(const Host::Ref<IItemGroup>& group) const;
};

}  // namespace Fennic::Solvane::Item
