/*
 * Translates the configured parameters into the bindings of the inventory system. One pass over
 * them fills both the shared list of groups and the limits handed to the bundle.
 */
#include "game/inventory/items/InventoryBundleInstaller.h"

#include "game/inventory/items/DictionaryItemInstanceRepository.h"
#include "game/inventory/items/ItemLoaders.h"
#include "game/inventory/items/ListInventoryBundle.h"

namespace Fennic::Solvane::InventoryBundle::Infrastructure {

void InventoryBundleInstaller::InstallBindings() {
    namespace Models = ItemResourceLoader;

    const auto groups = std::make_shared<ItemGroups>();
    std::vector<Impl::InventoryFactoryParam> factoryParams;
    for (const InventoryParam& param : m_inventoryParameters) {
        groups->push_back(param.m_group);
        // With m_max 8, an entry adds its group to `groups` and {group, 8} here, so both lists
        // keep the configured order.
        factoryParams.push_back({param.m_group, param.m_max});
    }

    Bind<Impl::IStorageFactory>().To<Impl::InventoryStorageFactory>();
    Bind<Impl::IInventoryFactory>().To<Impl::InventoryFactory>();
    Bind<Models::IItemResourceLoader>().To<Models::Impl::AddressableItemResourceLoader>(Host::Ref(&Services()));
    // Those who fetch models and those who clean them up need the same repository, since the
    // stored models are its members.
    Bind<Models::IItemInstanceRepository, Models::IItemInstanceCleaner>()
        .To<Models::Impl::DictionaryItemInstanceRepository>();
    Bind<ItemGroups>().ToInstance(groups);
    Bind<IInventoryBundle>().To<Impl::ListInventoryBundle>(factoryParams);
}

}  // namespace Fennic::Solvane::InventoryBundle::Infrastructure
