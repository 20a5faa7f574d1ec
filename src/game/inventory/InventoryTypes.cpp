/*
 * Adds the inventory's types to the host's registry. RegisterInventoryTypes is the one entry
 * point: it calls three local helpers for items, the inventory menu and item info, then the
 * functions that the info menu and the archive provide for their own types. A new type needs both
 * its header among the includes and an entry in the fitting helper.
 */
#include "game/inventory/InventoryTypes.h"

#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/inventory/archive/ArchiveTypes.h"
#include "game/inventory/info_menu/InfoMenuTypes.h"
#include "game/inventory/inventory_menu/InventoryItemGetEffectController.h"
#include "game/inventory/inventory_menu/InventoryItemSlot.h"
#include "game/inventory/inventory_menu/InventoryItemSlotAnimController.h"
#include "game/inventory/inventory_menu/InventoryMenuController.h"
#include "game/inventory/inventory_menu/InventoryMenuDataManager.h"
#include "game/inventory/inventory_menu/InventoryMenuObjectController.h"
#include "game/inventory/inventory_menu/InventoryMenuTabPanelSwitcher.h"
#include "game/inventory/inventory_menu/InventoryMenuUIAnimController.h"
#include "game/inventory/item_info/IItemInfo.h"
#include "game/inventory/item_info/ItemInfoPlacement.h"
#include "game/inventory/item_info/ItemInfoServices.h"
#include "game/inventory/item_info/ItemInfoVisualizationProcessor.h"
#include "game/inventory/item_info/ItemInfoVisualizers.h"
#include "game/inventory/item_info/ItemStoredInfoVisualization.h"
#include "game/inventory/items/InventoryBundleInstaller.h"
#include "game/inventory/items/InventoryItemChecker.h"
#include "game/inventory/items/InventoryItemCollector.h"
#include "game/inventory/items/InventoryItemStateComponent.h"
#include "game/inventory/items/ItemTables.h"
#include "game/inventory/items/JumpOutInteractable.h"
#include "game/memory_room/progress/IMemoryRoomSceneJudger.h"
#include "game/menus/MenuStopper.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/services/ITextTarget.h"
#include "host/services/TextBinder.h"
#include "platform/devices/ButtonInputs.h"

namespace Fennic::Solvane {
namespace {

// These types come from several namespaces, so each is written with its own, as seen from
// Fennic::Solvane.
void RegisterItems(Host::TypeRegistry& types) {
    types.Add<Item::AssetItem, Item::AssetItemGroup, Item::AssetItemHolder, Item::InventoryItemChecker>();
    types.Add<Velin::InventoryItemStateComponent, Velin::InventoryItemCollector, Interaction::JumpOutInteractable>();
    types.Add<Inventory::AssetSaveItemDataGroup, Inventory::AssetItemSolverData>();
    types.Add<InventoryBundle::Infrastructure::InventoryBundleInstaller>();
}

// The using directive stays inside the function, so the short names of Inventory do not reach the
// other helpers.
void RegisterInventoryMenu(Host::TypeRegistry& types) {
    using namespace Inventory;
    types.Add<InventoryMenuController, InventoryMenuDataManager, InventoryItemGetEffectController>();
    types.Add<InventoryMenuObjectController, InventoryMenuUIAnimController, InventoryMenuTabPanelSwitcher>();
    types.Add<InventoryItemSlot, InventoryItemSlotsHolder, InventoryItemSlotAnimController,
              InventoryItemSlotSelectReceiver>();
}

// Both plain Impl and ItemInfo::UI resolve here, since the using directive adds the names inside
// ItemInfo without hiding ItemInfo itself.
void RegisterItemInfo(Host::TypeRegistry& types) {
    using namespace ItemInfo;
    types.Add<ItemInfo::Infrastructure::ItemInfoInstaller>();
    types.Add<Impl::ItemInfoVisualizationProcessor, Impl::ItemInfoAttacher, Impl::ItemInfoFetcher,
              Impl::ItemStoredInfoVisualization>();
    types.Add<ItemInfo::UI::AnimatorItemInfoVisualizer, ItemInfo::UI::CycleItemInfoVisualizer,
              ItemInfo::UI::DistanceScaler>();
}

}  // namespace

void RegisterInventoryTypes(Host::TypeRegistry& types) {
    RegisterItems(types);
    RegisterInventoryMenu(types);
    RegisterItemInfo(types);
    // The info menu and the archive keep their lists in their own folders, so a new type of theirs
    // is added there, not here.
    RegisterInfoMenuTypes(types);
    RegisterArchiveTypes(types);
}

}  // namespace Fennic::Solvane
