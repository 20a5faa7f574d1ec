// The one place where items are given, taken and remembered. An item is owned exactly while the file switch of its
// index is on. The inventories, the models and the slots of the boxes follow from that, and are rebuilt from the
// switches at the start of each storyline node.
//
// It stands on the object of the inventory menu, where hands and scenes find it: see IInventoryMenu.h.
#pragma once

#include "game/inventory/inventory_menu/ModelParking.h"
#include "game/inventory/items/IInventoryBundle.h"
#include "game/inventory/items/IInventoryMenu.h"
#include "host/frame/RunSlot.h"

namespace Fennic::Solvane::Inventory {

class InventoryMenuObjectController;

class InventoryMenuDataManager final : public Host::Component,
                                       public IInventoryMenuSetter,
                                       public IInventorySceneItemNotifier {
    HOST_TYPE(InventoryMenuDataManager, Host::Component, HOST_FIELD(m_parentLoadedItems),
              HOST_FIELD(m_menuObjectControllerList), HOST_INJECT(m_inventoryBundle),
              HOST_INJECT(m_itemInstanceRepository), HOST_INJECT(m_itemInstanceCleaner))

    using ItemRef = Host::Ref<Item::IItem>;
    using Group = Host::Ref<Item::IItemGroup>;
    using Box = Host::Ref<InventoryMenuObjectController>;

public:
    /// The label of all items in the catalogues of the content.
    static constexpr std::string_view ItemLabel = "InventoryItems";

    /// Rebuilds the inventories from the file switches: destroys all models, lists the owned items, closes the boxes
    /// and refills them. Cancels a rebuild that is still running. An item without a group or a model is not listed, and
    /// its switch stays as it is.
    Host::Task<> InitInventoryAsync();

    Host::Task<bool> AddInventoryMenuItemAsync(ItemRef item, Host::Ref<Host::SceneObject> itemObject,
                                               Host::Ref<IInventoryItemGetEffectController> itemGetEffecter) override;
    Host::Task<bool> RemoveInventoryMenuItemAsync(ItemRef item, Host::Ref<Host::SceneObject> itemObject,
                                                  Host::Ref<Host::SceneObject> sceneObject) override;

    void OnSceneLoadInitInventoryData(std::vector<ItemRef> sceneItems) override;
    void OnUnloadSceneInventoryData() override { m_itemInstanceCleaner->Release(); }
    Host::Task<> OnSceneLoadGetItemCommandAsync(ItemRef item) override;
    Host::Task<> OnSceneLoadRemoveItemCommandAsync(ItemRef item) override;

protected:
    void OnStarted() override;
    void OnDestroyed() override;

private:
    Host::Task<> InitInventoryFromSaveAsync(std::vector<ItemRef> itemList, Host::CancellationToken token);

    /// Change the item's file switch and its inventory, and return whether the ownership has changed. Both do nothing
    /// for an item whose group has no inventory.
    bool AddInventoryItem(const ItemRef& item);
    bool RemoveInventoryItem(const ItemRef& item);

    /// Lists an owned item unless it is listed. Warns when its group is full.
    void ListItem(const ItemRef& item);
    std::shared_ptr<InventoryBundle::ItemInventory> InventoryOf(const ItemRef& item) const;

    Host::Task<Model> GetModelAsync(const ItemRef& item);
    Host::Task<> LoadSceneItems(std::vector<ItemRef> sceneItems);
    Host::Task<> ClearInventoryItemSlots(Group group);

    /// The first box that has a tab for the group. Empty when none has.
    Box GetSupportInventoryMenuController(const Group& group) const;

    /// Refills the group's box if it shows that group.
    Host::Task<> SetCurrentInventoryItemSlotAsync(const Group& group) const;

    /// Parks the models of the box's other tabs, refills it, and lets its tab change finish.
    Host::Task<> InitInventoryFromChangeTabs(Box box);

    Host::Ref<Host::SceneObject> m_parentLoadedItems;  // where models are parked; active, so that new ones get created
    std::vector<Box> m_menuObjectControllerList;

    Host::Ref<InventoryBundle::IInventoryBundle> m_inventoryBundle;
    Host::Ref<ItemResourceLoader::IItemInstanceRepository> m_itemInstanceRepository;
    Host::Ref<ItemResourceLoader::IItemInstanceCleaner> m_itemInstanceCleaner;

    std::vector<ItemRef> m_inventoryItemsList;  // all items of the game; keeps them loaded between rebuilds
    Host::RunSlot m_rebuild;
};

}  // namespace Fennic::Solvane::Inventory
