/*
 * Binds the info generator, and the finder for transforms together with the converter that leads
 * it from a transform to an item.
 */
#include "game/inventory/item_info/ItemInfoServices.h"

#include "game/interaction/sockets/HolderValueFinder.h"

namespace Fennic::Solvane::ItemInfo {

void Infrastructure::ItemInfoInstaller::InstallBindings() {
    using Finder = Impl::ItemInfoFinder<Host::Transform>;
    Bind<IItemInfoGenerator>().To<Data::ItemInfoGenerator>();
    Bind<Finder::ItemFinder>().To<Module::Component::HolderValueFinder<Host::Transform, Host::Ref<Item::IItem>>>();
    Bind<IItemInfoFinder<Host::Transform>>().To<Finder>();
}

}  // namespace Fennic::Solvane::ItemInfo
