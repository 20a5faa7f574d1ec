// An item is something that the player can own. A scene object names its item with a holder:
//
//     if (const auto holder = object->Get<Item::IItemHolder>()) { Show(holder->Value()->Name()); }
//
// Two items are the same when their indices are. The index is also the file switch that is on while the item is owned.
#pragma once

#include "foundation/core/IHolder.h"
#include "foundation/core/IIndexEntry.h"
#include "host/objects/AssetRef.h"
#include "host/objects/Ref.h"
#include "host/services/TextRef.h"

#include <string>

namespace Host {
class SceneObject;
}

namespace Fennic::Solvane::Item {

/// A kind of item, and one tab of an inventory box. Two groups are the same when their labels are.
class IItemGroup {
public:
    virtual ~IItemGroup() = default;
    virtual const std::string& Label() const = 0;
};

class IItem : public Fennic::Module::Indexer::IIndexEntry {
public:
    /// The index in digits. Puzzles parse it, and it orders items of equal priority.
    virtual const std::string& Id() const = 0;

    /// Items with a lower priority come first in their tab.
    virtual int Priority() const = 0;

    virtual Host::Ref<IItemGroup> Group() const = 0;

    /// The template of the model that stands for the item inside a box.
    virtual const Host::AssetRef<Host::SceneObject>& AssetKey() const = 0;

    /// The item's name and its description, for the player.
    virtual const Host::TextRef& Name() const = 0;
    virtual const Host::TextRef& Text() const = 0;
};

using IItemHolder = Fennic::Module::Generic::IHolder<Host::Ref<IItem>>;

}  // namespace Fennic::Solvane::Item
