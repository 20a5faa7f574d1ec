#include "game/inventory/InventoryTypes.h"

#include "game/inventory/item_info/ItemInfoServices.h"
#include "game/inventory/items/InventoryItemStateComponent.h"
#include "game/inventory/items/ItemTables.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Solvane {

void RegisterInventoryTypes(Host::TypeRegistry& types) {
    types.Add<Item::AssetItem, Item::AssetItemGroup, Item::AssetItemHolder, Velin::InventoryItemStateComponent>();
    types.Add<Inventory::AssetSaveItemDataGroup, Inventory::AssetItemSolverData>();
    types.Add<ItemInfo::Infrastructure::ItemInfoInstaller>();
}

}  // namespace Fennic::Solvane
