/*
 * Checks a box kept by its corners: how it grows, what it holds and where a ray enters it, with an
 * empty box as the neutral start.
 */
#include "host/base/Bounds.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

TEST(BoundsTest, EmptyOnesHoldNothingAndChangeNothing) {
    const Bounds empty;
    EXPECT_TRUE(empty.IsEmpty());
    EXPECT_EQ(empty.Centre(), glm::vec3(0));
    EXPECT_EQ(empty.Size(), glm::vec3(0));
    EXPECT_FALSE(empty.Contains({0, 0, 0}));
    EXPECT_FALSE(empty.Enter({{0, 0, 0}, {0, 0, 1}}));

    Bounds box = Bounds::Around({1, 2, 3}, {2, 2, 2});
    box.Include(empty);
    EXPECT_EQ(box.low, glm::vec3(0, 1, 2));
    // The box spans 0 to 2 in x, so taking in x = 5 stretches that side to 5 and leaves the
    // others.
    box.Include({5, 2, 3});
    EXPECT_EQ(box.Size(), glm::vec3(5, 2, 2));
}

TEST(BoundsTest, TellsWhereARayEnters) {
    const Bounds box = Bounds::Around({0, 0, 5}, {2, 2, 2});
    EXPECT_EQ(box.Enter({{0, 0, 0}, {0, 0, 1}}), 4.0f);
    EXPECT_EQ(box.Enter({{0, 0, 0}, {0, 0, 2}}), 2.0f);  // in lengths of the direction
    EXPECT_EQ(box.Enter({{0, 0, 5}, {1, 0, 0}}), 0.0f);
    EXPECT_FALSE(box.Enter({{0, 0, 0}, {0, 0, -1}}));
    EXPECT_FALSE(box.Enter({{3, 0, 0}, {0, 0, 1}}));
    // The ray leaves the box's x range at 1, before it reaches its z range at 4.
    EXPECT_FALSE(box.Enter({{0, 0, 0}, {1, 0, 1}}));
}

}  // namespace
}  // namespace Host
