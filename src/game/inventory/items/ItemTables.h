// Two kinds of authored lists of items by index. The inventory itself reads neither: it finds its items by label.
#pragma once

#include "game/inventory/items/AssetItem.h"
#include "game/inventory/items/IndexSolver.h"

namespace Fennic::Solvane::Inventory {

/// The items of one group, each with its index in the save slot.
class AssetSaveItemDataGroup final : public Host::Object {
    HOST_TYPE(AssetSaveItemDataGroup, Host::Object, HOST_FIELD(m_itemGroup), HOST_FIELD(m_listSaveItemData))

public:
    struct SaveItemData {
        HOST_TYPE(SaveItemData, void, HOST_FIELD(m_itemIndex), HOST_FIELD(Item))

        int ItemIndex() const { return m_itemIndex; }

        int m_itemIndex = 0;
        Host::Ref<Solvane::Item::AssetItem> Item;
    };

    const Host::Ref<Item::AssetItemGroup>& ItemGroup() const { return m_itemGroup; }
    const std::vector<SaveItemData>& ListSaveItemData() const { return m_listSaveItemData; }

private:
    Host::Ref<Item::AssetItemGroup> m_itemGroup;
    std::vector<SaveItemData> m_listSaveItemData;
};

/// The addresses of assets by index, in the form that a `DictionaryIndexSolver` takes.
class AssetItemSolverData final : public Host::Object {
    HOST_TYPE(AssetItemSolverData, Host::Object, HOST_FIELD(m_referenceDataList))

public:
    using ReferenceData = IndexSolver::IndexData<Host::AssetRef<Host::Object>>;

    const std::vector<ReferenceData>& ReferenceDataList() const { return m_referenceDataList; }

private:
    std::vector<ReferenceData> m_referenceDataList;
};

}  // namespace Fennic::Solvane::Inventory
