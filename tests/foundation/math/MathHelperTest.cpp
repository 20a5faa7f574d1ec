/*
 * Checks angle wrapping, digit counts and the points where a line from outside touches a circle.
 * The contact points are verified by geometry rather than by fixed coordinates, so the same two
 * conditions serve both planes and both sides.
 */
#include "foundation/math/MathHelper.h"

#include "TestWorld.h"

#include <gtest/gtest.h>

namespace Fennic::MathHelper {
namespace {

TEST(MathHelper, WrapsAngles) {
    // The upper end is excluded, so 180 becomes -180.
    EXPECT_FLOAT_EQ(NormalizeAngleDegreeSigned(180), -180);
    EXPECT_FLOAT_EQ(NormalizeAngleDegreeSigned(350), -10);
    EXPECT_FLOAT_EQ(NormalizeAngleDegreeUnsigned(-90), 270);
    EXPECT_FLOAT_EQ(NormalizeAngle(370, -180, 180), 10);
    EXPECT_FLOAT_EQ(NormalizeAngleRadianSigned(PI * 1.5f), -PI / 2);
}

TEST(MathHelper, CountsDigits) {
    // Zero is written with one digit, though dividing by ten until nothing is left would count
    // none.
    EXPECT_EQ(CountDigit(0), 1);
    EXPECT_EQ(CountDigit(7), 1);
    EXPECT_EQ(CountDigit(42), 2);
    EXPECT_EQ(CountDigit(1000), 4);
}

TEST(MathHelper, FindsWhereALineTouchesACircle) {
    const TestWorld world;
    const auto local = Host::SceneObject::Create("Local");
    // Moved and turned by 90 degrees, so that the local planes differ from those of the world and
    // a mix-up of the two would show.
    local->Place()->SetPose({{0, 0, 5}, Host::EulerRotation({0, 90, 0})});
    const auto toCentre = [&](const glm::vec3& point) { return glm::distance(point, local->Place()->Position()); };
    const glm::vec3 from{0, 3, 5};
    const glm::vec3 centre = local->Place()->Position();
    for (const auto contact : {ContactPointLeftXY, ContactPointRightXY, ContactPointLeftYZ, ContactPointRightYZ}) {
        const glm::vec3 point = contact(from, 1, centre, *local->Place());
        // A touching point lies on the circle, at radius 1 from the centre, and the radius to it
        // is perpendicular to the line from the starting point, so their dot product is 0.
        EXPECT_NEAR(toCentre(point), 1, 1e-5);
        EXPECT_NEAR(glm::dot(point - centre, point - from), 0, 1e-5);
    }
    // Seen from below the circle and looking up, left is towards negative x.
    EXPECT_LT(ContactPointLeft({0, -3}, 1, {0, 0}).x, 0);  // as seen from there
    EXPECT_GT(ContactPointRight({0, -3}, 1, {0, 0}).x, 0);
}

}  // namespace
}  // namespace Fennic::MathHelper
