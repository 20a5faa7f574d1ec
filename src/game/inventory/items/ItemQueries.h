// What everybody who deals with items asks:
//
//     if (const auto item = Item::ItemOf(held->Self()); item && !Item::IsOwned(*item)) { ... }
#pragma once

#include "game/inventory/items/IItem.h"

namespace Fennic::Solvane::Item {

/// The item that the object's own holder names. Empty without an object, a holder or an item.
Host::Ref<IItem> ItemOf(const Host::Ref<Host::SceneObject>& object);

/// Whether a save slot is loaded, so that ownership can be read and written.
bool IsOwnershipKnown();

/// Whether the item's file switch is on. False while no slot is loaded.
bool IsOwned(const IItem& item);

}  // namespace Fennic::Solvane::Item
