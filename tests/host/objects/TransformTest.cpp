/*
 * Checks places in a tree of transforms: world and local values, changes of parent, change notes,
 * rotation, and lookup by path. The fixture gives each test an Arm with a Hand below it. Positions
 * are compared with a small tolerance where rotation brings in rounding.
 */
#include "host/objects/Transform.h"

#include "TestWorld.h"
#include "host/base/Errors.h"
#include "host/base/Math.h"
#include "host/objects/Destruction.h"
#include "host/objects/PoseWatch.h"
#include "host/objects/SceneObject.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

void ExpectNear(const glm::vec3& value, const glm::vec3& expected) {
    EXPECT_LT(glm::distance(value, expected), 1e-4f) << value.x << ", " << value.y << ", " << value.z << " instead of "
                                                     << expected.x << ", " << expected.y << ", " << expected.z;
}

class Places : public testing::Test {
protected:
    TestWorld world;
    Ref<SceneObject> parent = SceneObject::Create("Arm");
    Ref<SceneObject> child = SceneObject::Create("Hand", parent->Place());
};

TEST_F(Places, FollowTheirParents) {
    Transform& above = *parent->Place();
    Transform& below = *child->Place();
    above.SetPose({{1, 0, 0}, EulerRotation({0, 90, 0})});
    above.SetLocalScale({2, 2, 2});
    below.SetLocalPosition({0, 0, 1});
    // Local (0, 0, 1) is scaled to (0, 0, 2), turned by 90 degrees to (2, 0, 0) and moved by (1,
    // 0, 0).
    ExpectNear(below.Position(), {3, 0, 0});
    ExpectNear(below.PointToLocal({3, 0, -2}), {1, 0, 0});
    ExpectNear(below.WorldScale(), {2, 2, 2});

    EXPECT_TRUE(below.TakeChanged());
    EXPECT_FALSE(below.TakeChanged());
    above.SetPosition({0, 5, 0});
    // Two moves of the parent before the child is asked count as one change.
    above.SetPosition({0, 6, 0});
    EXPECT_TRUE(below.TakeChanged());
    EXPECT_FALSE(below.TakeChanged());

    // Keeps the world pose by default, so the parent's scale of 2 becomes the child's own.
    below.SetParent(nullptr);
    ExpectNear(below.Position(), {2, 6, 0});
    ExpectNear(below.LocalScale(), {2, 2, 2});
    // With false the local values stay: (2, 6, 0) is scaled to (4, 12, 0), turned to (0, 12, -4)
    // and moved by (0, 6, 0).
    below.SetParent(&above, false);
    ExpectNear(below.Position(), {0, 18, -4});
    // A transform can't go below its own child, which would close a ring.
    EXPECT_THROW(above.SetParent(&below), ArgumentException);
}

TEST_F(Places, RefuseWhatIsNotANumber) {
    const auto place = SceneObject::Create("Cart")->Place();
    place->SetPosition({1, 2, 3});
    const float nothing = std::nanf("");
    // One bad number refuses the whole value, so x and z keep their old numbers as well.
    place->SetPosition({1, nothing, 3});
    place->SetRotation({1, nothing, 0, 0});
    place->SetLocalScale({1, nothing, 1});
    EXPECT_EQ(place->Position(), glm::vec3(1, 2, 3));
    EXPECT_EQ(place->Rotation(), glm::quat(1, 0, 0, 0));
    EXPECT_EQ(place->LocalScale(), glm::vec3(1));
}

TEST_F(Places, NoteThatTheyMoved) {
    PoseWatch::List moved;
    // Takes the note from each listed watch, empties the list and gives how many were in it.
    const auto take = [&] {
        for (PoseWatch* const watch : moved) {
            watch->Take();
            child->Place()->Position();
        }
        return std::exchange(moved, {}).All().size();
    };
    // On the heap, so that it can end before the test does.
    auto one = std::make_unique<PoseWatch>(*child->Place(), moved);
    const PoseWatch other(*child->Place(), moved);
    // A new watch is listed from the start, before anything has moved.
    EXPECT_EQ(take(), 2u);
    EXPECT_EQ(take(), 0u);
    parent->Place()->SetPosition({1, 0, 0});
    parent->Place()->SetPosition({2, 0, 0});
    EXPECT_EQ(take(), 2u);
    child->Place()->SetLocalScale({2, 2, 2});
    one.reset();
    // The scale change listed both watches. The one that ended has taken itself off the list.
    EXPECT_EQ(take(), 1u);
}

TEST_F(Places, TurnWithEulerAngles) {
    Transform& place = *parent->Place();
    place.SetEulerAngles({30, 90, 0});
    // A pitch of 30 degrees lowers forward to (0, -0.5, 0.866), and the turn of 90 then carries z
    // over to x.
    ExpectNear(place.Forward(), {0.8660f, -0.5f, 0});
    ExpectNear(place.EulerAngles(), {30, 90, 0});
    // A quaternion of length zero names no rotation and ends up as none.
    place.SetRotation(glm::quat(0, 0, 0, 0));
    ExpectNear(place.Forward(), {0, 0, 1});
    place.TurnAbout({0, 0, 1}, {0, 1, 0}, 90);
    // Seen from the pivot the place is at (0, 0, -1), which the turn carries to (-1, 0, 0).
    ExpectNear(place.Position(), {-1, 0, 1});
    // Straight down, where the view direction is parallel to the vertical axis.
    place.LookAt({-1, -4, 1});
    ExpectNear(place.Forward(), {0, -1, 0});
}

TEST_F(Places, AreFoundByPathAndKeepTheirOrder) {
    const auto finger = SceneObject::Create("Finger", child->Place());
    const auto ring = SceneObject::Create("Ring", child->Place());
    EXPECT_EQ(parent->Place()->Child("Hand/Ring"), ring->Place());
    EXPECT_EQ(parent->Place()->Child("Ring"), nullptr);
    const auto nail = SceneObject::Create("Nail", SceneObject::Create("Finger", child->Place())->Place());
    // The first Finger has no Nail, so the search must go on to the next child of the same name.
    EXPECT_EQ(child->Place()->Child("Finger/Nail"), nail->Place()) << "below the second Finger";
    DestroyNow(nail->Place()->Parent()->Self());
    // An index past the end is cut to the last place, 1 with two children left.
    finger->Place()->SetSiblingIndex(9);
    EXPECT_EQ(finger->Place()->SiblingIndex(), 1);
    EXPECT_EQ(child->Place()->Children()[0], ring->Place());

    const auto thumb = SceneObject::Create("Thumb", child->Place());
    thumb->Place()->SetSiblingIndex(0);
    // The order was Thumb, Ring, Finger. Removing Ring closes the gap, so Finger goes from 2 to 1.
    DestroyNow(ring);
    EXPECT_EQ(thumb->Place()->SiblingIndex(), 0);
    EXPECT_EQ(finger->Place()->SiblingIndex(), 1);
    EXPECT_EQ(child->Place()->Children()[1], finger->Place());
}

}  // namespace
}  // namespace Host
