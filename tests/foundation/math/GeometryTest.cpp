/*
 * Tests wrapping of numbers and angles, rotations read from matrices or directions, vector helpers
 * and searches through a scene hierarchy. The cases lean towards the edges: the limits of int,
 * vectors without length, directions straight up and down, ties and inactive objects. Rotations
 * and computed vectors are compared with a tolerance, since rounding differs by path.
 */
#include "TestWorld.h"
#include "foundation/math/QuaternionExtension.h"
#include "foundation/math/Repeater.h"
#include "foundation/math/TransformExtension.h"
#include "foundation/math/Vector3Extension.h"
#include "host/base/Random.h"

#include <gtest/gtest.h>

#include <limits>

namespace Fennic {
namespace {

constexpr int Lowest = std::numeric_limits<int>::min();
constexpr int Highest = std::numeric_limits<int>::max();

TEST(Repeater, WrapsNumbersIntoTheirRange) {
    using namespace Module::Math;
    EXPECT_EQ(Repeater::Repeat(-1, 360), 359);
    // The range is 2 up to but not including 5, so 7 lies 5 above its start; 5 modulo 3 is 2,
    // which gives 4.
    EXPECT_EQ(Repeater::Repeat(7, 2, 5), 4);
    // The lowest int is -1 modulo the highest, and this wraps to one below the length. In the next
    // line neither the width of the range nor the distance from its start fits an int, so plain
    // int arithmetic would overflow.
    EXPECT_EQ(Repeater::Repeat(Lowest, Highest), Highest - 1);
    EXPECT_EQ(Repeater::Repeat(Highest, Lowest, 0), -1);
    EXPECT_FLOAT_EQ(Repeater::Repeat(-0.5f, 1.0f), 0.5f);
    // A length of zero and a range whose end lies before its start have no valid result and throw.
    EXPECT_THROW(Repeater::Repeat(3, 0), Host::ArgumentOutOfRangeException);
    EXPECT_THROW(Repeater::Repeat(3, 5, 2), Host::ArgumentOutOfRangeException);

    struct Case {
        int degree, isSigned, isUnsigned;
    };
    // The signed range includes -180 but not 180. The lowest int is -128 modulo 360, thus 232
    // unsigned, and the highest leaves 127.
    for (const auto& [degree, isSigned, isUnsigned] :
         {Case{180, -180, 180}, Case{-181, 179, 179}, Case{-1, -1, 359}, Case{720, 0, 0}, Case{Lowest, -128, 232},
          Case{Highest, 127, 127}}) {
        EXPECT_EQ(Degree::NormalizeSigned(degree), isSigned) << degree;
        EXPECT_EQ(Degree::NormalizeUnsigned(degree), isUnsigned) << degree;
    }
    // 15 lies halfway from 10 to 20, and halfway from 0 to -4 is -2; the target range may run
    // downwards.
    EXPECT_FLOAT_EQ(Remapper::Remap(15, 10, 20, 0, -4), -2);
}

TEST(QuaternionExtension, ReadsRotationsBackFromMatrices) {
    Host::RandomSource random(7);
    std::vector<glm::quat> rotations = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};  // one for each branch
    for (int i = 0; i < 100; ++i) {
        rotations.push_back(Host::AxisRotation(random.Float(-180, 180), random.Direction()));
    }
    for (const glm::quat& rotation : rotations) {
        const glm::quat read = QuaternionExtension::GetRotation(glm::mat4_cast(rotation));
        // A quaternion and its negative describe the same rotation, so the dot product may be 1 or
        // -1.
        EXPECT_NEAR(std::abs(glm::dot(read, rotation)), 1, 1e-5);
    }
}

TEST(QuaternionExtension, LooksAtAnythingAlsoStraightUpAndDown) {
    const glm::vec3 position(1, 2, 3);
    // Up and down are parallel to the usual up vector, where a plain cross product would vanish.
    // The third direction has length 1, so it can be compared directly with the resulting forward
    // vector.
    for (const glm::vec3& direction : {glm::vec3(0, 1, 0), glm::vec3(0, -1, 0), glm::vec3(0.6f, 0, 0.8f)}) {
        const glm::quat look = QuaternionExtension::GetLookAt(position, position + 4.0f * direction);
        EXPECT_NEAR(glm::length(look), 1, 1e-5);
        EXPECT_NEAR(glm::distance(QuaternionExtension::CreateForward(look), direction), 0, 1e-5);
    }
    // Two equal points give no direction, and the answer is no rotation instead of NaN.
    EXPECT_EQ(QuaternionExtension::GetLookAt(position, position), Host::NoRotation);
}

TEST(Vector3Extension, GuardsWhatItSays) {
    glm::vec3 tiny(1e-5f, 0, 0);
    // A vector this short becomes zero instead of being blown up to length 1.
    Vector3Extension::Normalize(tiny);
    EXPECT_EQ(tiny, glm::vec3(0));
    glm::vec3 sloping(3, 7, 4);
    // Returns the length before normalizing, the root of 9 + 16, and sets the height of 7 to zero.
    EXPECT_FLOAT_EQ(Vector3Extension::NormalizeXZ(sloping), 5);
    EXPECT_NEAR(glm::distance(sloping, glm::vec3(0.6f, 0, 0.8f)), 0, 1e-6);
    // A zero component stays zero; dividing by it would give infinity.
    EXPECT_EQ(Vector3Extension::Inverse({0, 2, -4}), glm::vec3(0, 0.5f, -0.25f));
    // The length of the axis cancels out: 8 / 4 * 2 gives 4. An axis of zero length gives zero.
    EXPECT_EQ(Vector3Extension::Project({3, 4, 5}, {0, 2, 0}), glm::vec3(0, 4, 0));
    EXPECT_EQ(Vector3Extension::Project({3, 4, 5}, {0, 0, 0}), glm::vec3(0));
    const std::vector<glm::vec3> places = {{9, 0, 0}, {0, 2, 0}, {2, 0, 0}};
    // Two places are equally near at distance 2, and the first in the list wins. An empty list
    // gives the origin.
    EXPECT_EQ(Vector3Extension::GetClosest({0, 0, 0}, places), glm::vec3(0, 2, 0));
    EXPECT_EQ(Vector3Extension::GetClosest({1, 1, 1}, {}), glm::vec3(0));
}

TEST(TransformExtension, FindsAndListsWhatLiesBelow) {
    const TestWorld world;
    const auto root = Host::SceneObject::Create("Root");
    const auto hidden = Host::SceneObject::Create("Hidden", root->Place());
    const auto deep = Host::SceneObject::Create("Handle", hidden->Place());
    const auto later = Host::SceneObject::Create("Handle", root->Place());
    hidden->SetActive(false);
    // The search goes depth first: the handle below Hidden is found before the one directly below
    // Root. Without inactive objects the whole hidden branch is skipped, although the handle in it
    // is not switched off itself.
    EXPECT_EQ(TransformExtension::FindDeep(*root, "Handle", true), deep->Place());
    EXPECT_EQ(TransformExtension::FindDeep(*root, "Handle", false), later->Place());
    EXPECT_EQ(TransformExtension::FindDeep(*root, "handle", true), nullptr);

    std::string names;
    for (const auto& each : TransformExtension::FindAllTransforms(*root->Place())) {
        names += each->ObjectName() + " ";
    }
    // Parents come before their children, and inactive ones are included.
    EXPECT_EQ(names, "Root Hidden Handle Handle ");
}

}  // namespace
}  // namespace Fennic
