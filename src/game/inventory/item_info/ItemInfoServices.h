// The generator and the finder of item infos, and the installer that binds them for the project.
#pragma once

#include "foundation/core/IConverter.h"
#include "game/inventory/item_info/IItemInfo.h"
#include "game/inventory/items/IItem.h"
#include "host/injection/Installer.h"

namespace Fennic::Solvane::ItemInfo {

namespace Data {

// Keeps its own text references, made from the item at construction, and no link to the item
// itself. What `Title` and `Description` return is valid only as long as this object lives.
class ItemInfoData final : public IItemInfo {
public:
    explicit ItemInfoData(const Item::IItem& item) : m_title(item.Name()), m_description(item.Text()) {}

    const Host::TextRef& Title() const override { return m_title; }
    const Host::TextRef& Description() const override { return m_description; }

private:
    Host::TextRef m_title;
    Host::TextRef m_description;
};

class ItemInfoGenerator final : public IItemInfoGenerator {
public:
    std::shared_ptr<IItemInfo> Generate(const Host::Ref<Item::IItem>& item) override {
        // The item is dereferenced without a check, so a caller that may have none has to test
        // first, as `ItemInfoFinder` does.
        return std::make_shared<ItemInfoData>(*item);
    }
};

}  // namespace Data

namespace Impl {

// Works in two steps: the converter leads from the interactable to an item, and the generator
// makes a new info from that item at each call.
template <class TInteractable>
class ItemInfoFinder final : public IItemInfoFinder<TInteractable> {
public:
    using ItemFinder = Fennic::Module::Generic::IConverter<Host::Ref<TInteractable>, Host::Ref<Item::IItem>>;

    ItemInfoFinder(Host::Ref<ItemFinder> finder, Host::Ref<IItemInfoGenerator> generator)
        : m_finder(std::move(finder)), m_generator(std::move(generator)) {}

    std::shared_ptr<IItemInfo> Find(const Host::Ref<TInteractable>& interactable) override {
        // An empty interactable does not reach the converter, and an empty item does not reach the
        // generator. Both give null, so the caller cannot tell them apart.
        const auto item = interactable ? m_finder->Convert(interactable) : nullptr;
        return item ? m_generator->Generate(item) : nullptr;
    }

private:
    Host::Ref<ItemFinder> m_finder;
    Host::Ref<IItemInfoGenerator> m_generator;
};

}  // namespace Impl

namespace Infrastructure {

/// Binds `IItemInfoGenerator` and `IItemInfoFinder<Host::Transform>`.
class ItemInfoInstaller final : public Host::InstallerAsset {
    HOST_TYPE(ItemInfoInstaller, Host::InstallerAsset)

protected:
    void InstallBindings() override;
};

}  // namespace Infrastructure
}  // namespace Fennic::Solvane::ItemInfo
