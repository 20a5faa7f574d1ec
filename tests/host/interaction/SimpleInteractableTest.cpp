/*
 * Checks the distance limit that a SimpleInteractable puts on hover and select alike: unlimited at
 * first, then 0.1 around its origin, then 0.1 around a line.
 */
#include "host/interaction/SimpleInteractable.h"

#include "InteractionFixture.h"
#include "host/base/Math.h"

namespace Host {
namespace {

TEST_F(InteractionTest, ThingsCanAskForHandsNearTheirOriginOrNearALine) {
    const auto thing = Make<SimpleInteractable>("thing", {1, 0, 0});
    thing->Place()->SetEulerAngles({0, 90, 0});
    const auto hand = MakeHand();
    const auto reaches = [&](float x, float y) {
        Move(hand, {1 + x, y, 0});
        EXPECT_EQ(thing->IsHoverableBy(hand), thing->IsSelectableBy(hand));
        return thing->IsHoverableBy(hand);
    };
    EXPECT_TRUE(reaches(5, 0));
    FieldOf<bool>(thing, "m_CheckInteractorDistance") = true;
    EXPECT_TRUE(thing->IsHoverableBy(nullptr));
    EXPECT_TRUE(reaches(0, 0.1f));
    EXPECT_FALSE(reaches(0, 0.1001f));

    FieldOf<bool>(thing, "m_InteractableDistanceCheckCapsuleMode") = true;
    EXPECT_TRUE(reaches(0, 0.1f));
    // The thing is turned by 90 degrees, so this offset points along world x. The line runs from 0
    // to 1 in the coordinates of reaches, and -0.11 and 1.11 lie just beyond its ends.
    FieldOf<glm::vec3>(thing, "m_InteractableDistanceOffset") = {0, 0, 1};
    EXPECT_TRUE(reaches(0.5f, 0.09f));
    EXPECT_FALSE(reaches(-0.11f, 0));
    EXPECT_FALSE(reaches(1.11f, 0));
}

}  // namespace
}  // namespace Host
