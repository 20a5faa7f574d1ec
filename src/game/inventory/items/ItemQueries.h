// The most common questions about items:
//
//     if (const auto item = Item::ItemOf(held->Self()); item && !Item::IsOwned(*item)) { ... }
#pragma once

#include "game/inventory/items/IItem.h"

namespace Fennic::Solvane::Item {

/// Returns the item that the holder on this object names. Empty if there is no object, no holder or no item.
Host::Ref<IItem> ItemOf(const Host::Ref<Host::SceneObject>& object);

/// Whether a save slot is loaded, so that ownership can be read and written.
bool IsOwnershipKnown();

/// Whether the item's file switch is on. False while no slot is loaded.
bool IsOwned(const IItem& item);

/// Whether the object stands for an item that he owns. Only what can be collected does: a thing that merely has an info
/// shares its switch by chance.
bool IsOwnedThing(const Host::Ref<Host::SceneObject>& object);

}  // namespace Fennic::Solvane::Item
