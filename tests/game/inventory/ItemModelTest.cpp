/*
 * Checks the inventories, their sorting and the lookup by index on plain objects, without starting
 * the program or loading a scene. Small groups and items supply just the values that the model
 * reads, and a helper turns pairs of group and capacity into a bundle. The tests often pass a
 * newly made item or group instead of the one stored, which shows that equality rests on index or
 * label and not on the object's address.
 */
#include "game/inventory/items/IndexSolver.h"
#include "game/inventory/items/ItemComparers.h"
#include "game/inventory/items/ListInventoryBundle.h"

#include <gtest/gtest.h>

#include <climits>

namespace Fennic::Solvane::InventoryBundle::Impl {
namespace {

struct Group final : Item::IItemGroup {
    explicit Group(std::string label) : label(std::move(label)) {}
    const std::string& Label() const override { return label; }
    std::string label;
};

// The id is the index written as text, so ids sort as strings. The group is left empty, as the
// tests choose the inventory themselves.
struct Thing final : Item::IItem {
    Thing(int index, int priority) : index(index), priority(priority), id(std::to_string(index)) {}
    int Index() const override { return index; }
    const std::string& Id() const override { return id; }
    int Priority() const override { return priority; }
    Host::Ref<Item::IItemGroup> Group() const override { return {}; }
    const Host::AssetRef<Host::SceneObject>& AssetKey() const override { return key; }
    const Host::TextRef& Name() const override { return text; }
    const Host::TextRef& Text() const override { return text; }

    int index, priority;
    std::string id;
    Host::AssetRef<Host::SceneObject> key;
    Host::TextRef text;
};

Host::Ref<Item::IItem> ItemWith(int index, int priority = 0) {
    return std::make_shared<Thing>(index, priority);
}

// The number beside each group is the capacity of its inventory.
ListInventoryBundle BundleOf(const std::vector<InventoryFactoryParam>& params) {
    return {params, std::make_shared<InventoryFactory>(std::make_shared<InventoryStorageFactory>())};
}

TEST(Inventory, SortsByPriorityThenByIdEvenWhenPrioritiesLieFarApart) {
    const auto group = std::make_shared<Group>("Key");
    const auto inventory = BundleOf({{group, 8}}).Get(group);
    // Sorted, the lowest priority comes first and the highest last. Items 9 and 10 share priority
    // 0 and are ordered by id as text, so "10" precedes "9". Comparing INT_MIN and INT_MAX by
    // subtraction would overflow and could turn the order round.
    for (const auto& item : {ItemWith(1, INT_MAX), ItemWith(9), ItemWith(10), ItemWith(2, INT_MIN)}) {
        inventory->Add(item);
    }
    inventory->Sort();

    std::string order;
    for (int position = 0; position < inventory->Count(); ++position) {
        order += (*inventory)[position]->Id() + " ";
    }
    EXPECT_EQ(order, "2 10 9 1 ");
    // A null item sorts before a real one.
    EXPECT_EQ(Item::ItemComparer()(nullptr, ItemWith(1)), -1);
}

TEST(Inventory, IsBoundedAndKnowsItemsByIndexAndGroupsByLabel) {
    const ListInventoryBundle bundle =
        BundleOf({{std::make_shared<Group>("Event"), 1}, {std::make_shared<Group>("Key"), 2}});
    // Labels are case-sensitive, and an unknown group gives null.
    EXPECT_EQ(bundle.Get(std::make_shared<Group>("key")), nullptr);
    const auto keys = bundle.Get(std::make_shared<Group>("Key"));

    // The refused null takes up no room: two items still fit into the capacity of 2, even with the
    // same index, and the third is turned away.
    EXPECT_FALSE(keys->Add(nullptr));
    EXPECT_TRUE(keys->Add(ItemWith(5)));
    EXPECT_TRUE(keys->Add(ItemWith(5)));
    EXPECT_FALSE(keys->Add(ItemWith(6)));

    // One of the two equal items goes, so index 5 is still contained. The next call removes the
    // other through a new object with that index, and the last finds none left.
    EXPECT_TRUE(keys->Remove((*keys)[0]));
    EXPECT_TRUE(bundle.Contains(ItemWith(5)));
    EXPECT_TRUE(keys->Remove(ItemWith(5)));
    EXPECT_FALSE(keys->Remove(ItemWith(5)));
    EXPECT_FALSE(bundle.Contains(ItemWith(5)));
}

TEST(IndexSolver, RefusesAnIndexThatIsListedTwice) {
    using Solver = IndexSolver::Impl::DictionaryIndexSolver<std::string>;
    const Solver solver({{1, "one"}, {2, "two"}});
    EXPECT_EQ(solver.Solve(2), "two");
    EXPECT_EQ(solver.Solve(3), std::nullopt);
    // The repeated key 1 is refused during construction, although its value differs.
    EXPECT_THROW(Solver({{1, "one"}, {2, "two"}, {1, "again"}}), Host::DuplicateKeyException);
}

}  // namespace
}  // namespace Fennic::Solvane::InventoryBundle::Impl
