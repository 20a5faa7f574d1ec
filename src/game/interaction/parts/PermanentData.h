// Two components of the permanent scene that offer texts to things in any other scene.
#pragma once

#include "foundation/core/SingletonComponent.h"
#include "game/interaction/object/PickupReaction.h"
#include "game/inventory/item_info/IItemInfo.h"

#include <memory>
#include <vector>

namespace Fennic::Solvane {
namespace Data::PermanentData {

/// Lists the tables of pickup reactions, and makes the `PickupReactionData` in which things look them up.
class PermanentData final : public SingletonComponent<PermanentData> {
    HOST_TYPE(PermanentData, SingletonComponent, HOST_FIELD(m_pickupReactionTables))

protected:
    void OnAwakeSingleton() override {
        m_reactionData = std::make_unique<PickupReaction::PickupReactionData>();
        m_reactionData->Setup(m_pickupReactionTables);
    }

private:
    std::vector<Host::Ref<DataPickupReactionText>> m_pickupReactionTables;

    std::unique_ptr<PickupReaction::PickupReactionData> m_reactionData;
};

}  // namespace Data::PermanentData

namespace Interaction {

/// Gives the name and text of an item to code that has no injected dependencies.
class LocalizeTextResolver final : public Host::Component {
    HOST_TYPE(LocalizeTextResolver, Host::Component, HOST_INJECT(m_itemInfoGenerator))

public:
    /// Throws `EmptyReferenceException` when there is no resolver.
    static std::shared_ptr<ItemInfo::IItemInfo> Get(const Host::Ref<Item::IItem>& item) {
        return s_instance->m_itemInfoGenerator->Generate(item);
    }

protected:
    void OnCreated() override { s_instance = this; }

private:
    static inline Host::Ref<LocalizeTextResolver> s_instance;

    Host::Ref<ItemInfo::IItemInfoGenerator> m_itemInfoGenerator;
};

}  // namespace Interaction
}  // namespace Fennic::Solvane
