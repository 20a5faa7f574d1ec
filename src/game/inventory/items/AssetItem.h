// Items and their groups as content writes them, and the component that makes a scene object stand for an item:
//
//     {"$type": "AssetItem", "m_id": "110381", "m_index": 110381, "m_group": "Inventory/Groups/Key",
//      "m_assetReference": "Case/Models/Key", "m_name": {"table": "Items", "key": "NAME_110381"}, "m_text": {...}}
//
//     {"$type": "AssetItemHolder", "m_itemInfo": "Case/Items/Key"}
//
// The inventory knows only the items that carry the label "InventoryItems" in their catalogue.
#pragma once

#include "game/inventory/items/IItem.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::Item {

class AssetItemGroup final : public Host::Object, public IItemGroup {
    HOST_TYPE(AssetItemGroup, Host::Object, HOST_FIELD(m_label))

public:
    const std::string& Label() const override { return m_label; }

private:
    std::string m_label;
};

class AssetItem final : public Host::Object, public IItem {
    HOST_TYPE(AssetItem, Host::Object, HOST_FIELD(m_id), HOST_FIELD(m_index), HOST_FIELD(m_priority),
              HOST_FIELD(m_group), HOST_FIELD(m_assetReference), HOST_FIELD(m_name), HOST_FIELD(m_text))

public:
    int Index() const override { return m_index; }
    const std::string& Id() const override { return m_id; }
    int Priority() const override { return m_priority; }
    Host::Ref<IItemGroup> Group() const override { return m_group; }
    const Host::AssetRef<Host::SceneObject>& AssetKey() const override { return m_assetReference; }
    const Host::TextRef& Name() const override { return m_name; }
    const Host::TextRef& Text() const override { return m_text; }

private:
    std::string m_id;
    int m_index = 0;
    int m_priority = 0;
    Host::Ref<AssetItemGroup> m_group;
    Host::AssetRef<Host::SceneObject> m_assetReference;
    Host::TextRef m_name;
    Host::TextRef m_text;
};

class AssetItemHolder final : public Host::Component, public IItemHolder {
    HOST_TYPE(AssetItemHolder, Host::Component, HOST_FIELD(m_itemInfo))

public:
    /// The item that this object stands for. Empty when content names none.
    Host::Ref<IItem> Value() const override { return m_itemInfo; }

private:
    Host::Ref<AssetItem> m_itemInfo;
};

}  // namespace Fennic::Solvane::Item
