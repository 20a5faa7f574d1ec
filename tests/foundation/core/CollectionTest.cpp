/*
 * Pins the edge cases of small list, sequence and enum helpers: ties, empty input, extreme
 * integers, indexes past the end, null entries and repeated keys. The list tests change one list
 * step by step, so the order of their checks matters.
 */
#include "foundation/core/EnumExtension.h"
#include "foundation/core/GenericListExtention.h"
#include "foundation/core/IEnumerableExtensions.h"
#include "foundation/core/IIndexEntry.h"
#include "foundation/core/ListExtensions.h"

#include <gtest/gtest.h>

#include <limits>
#include <memory>

namespace Fennic {
namespace {

using namespace Module::System::Extension;
using Ints = std::vector<int>;

TEST(IEnumerableExtensions, FindTheNearestKey) {
    constexpr int Lowest = std::numeric_limits<int>::min();
    constexpr int Highest = std::numeric_limits<int>::max();
    const auto nearest = [](const Ints& list, int target) { return IEnumerableExtensions::Nearest(list, target); };
    const Ints list{5, 9, 1};

    EXPECT_EQ(nearest(list, 7), 5);  // the first of two
    EXPECT_EQ(IEnumerableExtensions::NearestOrMore(list, 7), 9);
    EXPECT_EQ(IEnumerableExtensions::NearestOrLess(list, 7), 5);
    // Strictly below 5, so the equal entry does not count; in the same way nothing in the list is
    // more than 9.
    EXPECT_EQ(IEnumerableExtensions::NearestMoreLess(list, 5), 1);
    EXPECT_THROW(IEnumerableExtensions::NearestMoreThan(list, 9), Host::NoElementsException);
    EXPECT_THROW(nearest({}, 0), Host::NoElementsException);

    // These distances do not fit an int: from Lowest to Highest it is 2 to the power of 32, minus
    // 1. An overflow could make the farther number look nearer.
    EXPECT_EQ(nearest({Highest, 0}, Lowest), 0);
    EXPECT_EQ(nearest({Lowest, -5}, Highest), -5);

    const std::vector<std::pair<int, std::string>> items{{3, "three"}, {8, "eight"}};
    // 8 is nearer to 7 but lies above it, so 3 is chosen. The whole item comes back and not just
    // its key.
    EXPECT_EQ(IEnumerableExtensions::FindNearestOrLess(items, 7, &std::pair<int, std::string>::first).second, "three");
}

TEST(GenericListExtention, GrowsListsToTheIndex) {
    Ints list;
    GenericListExtention::SetWithExpand(list, 3, 7);
    EXPECT_EQ(GenericListExtention::Dump(list), "[0, 0, 0, 7]");
    GenericListExtention::SetWithExpand(list, 0, 1);
    // The argument is an index and not a count: 4 makes the list five long.
    GenericListExtention::ExpandCountTo(list, 4);
    EXPECT_EQ(list, (Ints{1, 0, 0, 7, 0}));
    EXPECT_EQ(GenericListExtention::GetOrDefault(list, 3, -1), 7);
    EXPECT_EQ(GenericListExtention::GetOrDefault(list, 5, -1), -1);
    // The default covers indexes past the end; a negative one throws.
    EXPECT_THROW(GenericListExtention::GetOrDefault(list, -1, 0), Host::ArgumentOutOfRangeException);

    int sum = 0;
    for (const auto& [item, index] : GenericListExtention::Indexed(list)) {
        sum += item * index;
    }
    // Only two items count: 1 × 0 + 7 × 3.
    EXPECT_EQ(sum, 21);
}

TEST(GenericListExtention, TheLastItemOfAnIndexStays) {
    const std::vector<std::string> list{"3a", "1a", "3b"};
    const auto index = [](const std::string& text) { return text[0] - '0'; };
    // The later 3b takes the place of 3a at the front, so keys stay in the order of their first
    // appearance.
    EXPECT_EQ(GenericListExtention::FilterDuplicatedIndexes(list, index), (std::vector<std::string>{"3b", "1a"}));
}

TEST(GenericListExtention, ShufflingMakesAllOrders) {
    std::map<Ints, int> orders;
    for (int i = 0; i < 600; ++i) {
        ++orders[GenericListExtention::Shuffle(Ints{1, 2, 3})];
    }
    // Three items have 6 orders. An even shuffle misses a given one in all 600 tries with a chance
    // of 5/6 to the power of 600, which is far too small to fail the test by luck.
    EXPECT_EQ(orders.size(), 6u);
}

TEST(ListExtensions, CompareEntriesByTheirIndex) {
    struct Item : Module::Indexer::IIndexEntry {
        explicit Item(int number) : index(number) {}
        int Index() const override { return index; }
        int index;
    };
    const Module::Indexer::GenericIndexEntryEqualityComparer<Item> byIndex;
    const auto make = [](int index) { return std::make_shared<Item>(index); };
    std::vector<std::shared_ptr<Item>> items{make(1), nullptr, make(2), make(1), make(1)};

    // The search passes the null entry before it reaches 2, so the comparer has to cope with null.
    EXPECT_TRUE(ReadOnlyListExtensions::Contains(items, make(2), byIndex));
    // Without the comparer the pointers are compared, and make has just built a new item.
    EXPECT_FALSE(ReadOnlyListExtensions::Contains(items, make(2)));
    EXPECT_TRUE(ReadOnlyListExtensions::Contains(items, {}));
    EXPECT_TRUE(ListExtensions::Remove(items, make(1), byIndex));
    EXPECT_EQ(items[0], nullptr);
    // The list is now null, 2, 1, 1. The item to match is itself in the list and is removed along
    // the way, yet both ones have to go.
    EXPECT_EQ(ListExtensions::RemoveAll(items, items[2], byIndex), 2);
    EXPECT_EQ(items.size(), 2u);
    EXPECT_FALSE(ListExtensions::Remove(items, make(1), byIndex));
}

TEST(EnumExtension, AFlagNeedsAllItsBits) {
    enum class Bits { None = 0, One = 1, Two = 2, Both = 3 };
    EXPECT_TRUE(EnumExtension::HasFlagBit(Bits::Both, Bits::Two));
    // Two has only one of the two bits of Both.
    EXPECT_FALSE(EnumExtension::HasFlagBit(Bits::Two, Bits::Both));
    // None asks for no bits, so nothing can be lacking.
    EXPECT_TRUE(EnumExtension::HasFlagBit(Bits::One, Bits::None));
}

}  // namespace
}  // namespace Fennic
