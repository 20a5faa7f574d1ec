// The name and description of an item, as the player reads them, and the services that create and find them. The
// project's container binds both services:
//
//     HOST_INJECT(m_generator)
//     m_title->SetReference(m_generator->Generate(item)->Title());
#pragma once

#include "host/base/Errors.h"
#include "host/objects/Ref.h"
#include "host/services/TextRef.h"

#include <memory>

namespace Fennic::Solvane::Item {
class IItem;
}

namespace Fennic::Solvane::ItemInfo {

class IItemInfo {
public:
    virtual ~IItemInfo() = default;
    virtual const Host::TextRef& Title() const = 0;
    virtual const Host::TextRef& Description() const = 0;
};

class IItemInfoGenerator {
public:
    virtual ~IItemInfoGenerator() = default;

    /// Returns a new info with the item's name and text. Throws if the item is empty.
    virtual std::shared_ptr<IItemInfo> Generate(const Host::Ref<Item::IItem>& item) = 0;
};

template <class TInteractable>
class IItemInfoFinder {
public:
    virtual ~IItemInfoFinder() = default;

    /// Returns the info of the item that `interactable` stands for. Null if it is empty or stands for no item.
    virtual std::shared_ptr<IItemInfo> Find(const Host::Ref<TInteractable>& interactable) = 0;
};

/// For generators and finders that cannot describe an item.
class ItemInfoException : public Host::Exception {
public:
    using Exception::Exception;
};

}  // namespace Fennic::Solvane::ItemInfo
