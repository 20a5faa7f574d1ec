/*
 * Checks that a scratch list hands its memory on to the next list but drops its elements, using a
 * shared pointer's count to see them go.
 */
#include "host/base/Scratch.h"

#include <gtest/gtest.h>

#include <memory>

namespace Host {
namespace {

TEST(Scratch, LeavesItsMemoryToTheNextButNothingInIt) {
    const auto item = std::make_shared<int>();
    const void* memory = nullptr;
    {
        ScratchList<std::shared_ptr<int>> first;
        first.assign(100, item);
        memory = first.data();
        const auto copy = first;
        EXPECT_NE(copy.data(), memory);
        // The item itself, 100 elements in the list and 100 in its copy.
        EXPECT_EQ(item.use_count(), 201);
    }
    EXPECT_EQ(item.use_count(), 1);
    const ScratchList<std::shared_ptr<int>> next;
    EXPECT_TRUE(next.empty());
    EXPECT_EQ(next.data(), memory);
}

}  // namespace
}  // namespace Host
