// How items and their groups are compared. All three comparers take absent ones, too.
//
//     if (Item::ItemGroupEqualityComparer()(item->Group(), box->CurrentItemGroup())) { ... }
#pragma once

#include "game/inventory/items/IItem.h"

namespace Fennic::Solvane::Item {

/// The order of a tab: an absent item first, then by priority, then by id, byte by byte.
struct ItemComparer {
    /// Negative when `x` comes first, positive when `y` does, 0 when they are level.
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
