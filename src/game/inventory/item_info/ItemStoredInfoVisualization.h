// Shows a notice with the name of each item that one hand puts into the inventory. The item's group chooses the first
// line; items of other groups are not announced.
#pragma once

#include "game/inventory/item_info/IItemInfo.h"
#include "game/inventory/items/InventoryItemChecker.h"

#include <string>

namespace Fennic::Solvane::ItemInfo::Impl {

class ItemStoredInfoVisualization final : public Host::Component {
    HOST_TYPE(ItemStoredInfoVisualization, Host::Component, HOST_FIELD(m_inventoryItemChecker),
              HOST_FIELD(m_localizedMessageItemGetEvent), HOST_FIELD(m_localizedMessageItemGetKey),
              HOST_FIELD(m_groupLabelEvent), HOST_FIELD(m_groupLabelKey), HOST_INJECT(m_generator))

protected:
    void OnCreated() override;

private:
    void Announce(const Host::Ref<Item::IItem>& item) const;

    Host::Ref<Item::InventoryItemChecker> m_inventoryItemChecker;
    Host::TextRef m_localizedMessageItemGetEvent;
    Host::TextRef m_localizedMessageItemGetKey;
    std::string m_groupLabelEvent;
    std::string m_groupLabelKey;

    Host::Ref<IItemInfoGenerator> m_generator;
};

}  // namespace Fennic::Solvane::ItemInfo::Impl
