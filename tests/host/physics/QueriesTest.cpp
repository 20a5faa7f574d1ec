/*
 * Places colliders in a world and checks what ray, sphere and box queries find among them. Tests
 * make their colliders through one helper, then move, scale, reshape or disable them and ask again
 * at once. No frame runs in between, so an answer must follow from the state at the moment of the
 * call. The expected distances come from plain geometry: a unit box at z = 5 has its front at 5 -
 * 0.5 = 4.5.
 */
#include "host/physics/Queries.h"

#include "TestWorld.h"
#include "host/base/Errors.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"
#include "host/picture/meshes/Mesh.h"

#include <gtest/gtest.h>

#include <numbers>

namespace Host {
namespace {

using Physics::Cast;
using Physics::Filter;
using Physics::Triggers;

class Queries : public testing::Test {
protected:
    // The size is set while the collider still has its first shape. A test that wants another
    // shape must choose it afterwards, because SetSize throws on a sphere.
    static Ref<Collider> Box(const glm::vec3& position, const glm::vec3& size = {1, 1, 1}) {
        const auto box = SceneObject::Create("Box")->Add<Collider>();
        box->Place()->SetPosition(position);
        box->SetSize(size);
        return box;
    }

    TestWorld world;
    const Ray forward{{0, 0, 0}, {0, 0, 1}};
};

TEST_F(Queries, CastRaysAtWhatStandsThereNow) {
    const auto box = Box({0, 0, 5});
    const auto hit = Cast(forward, 10);
    ASSERT_TRUE(hit);
    EXPECT_NEAR(hit->distance, 4.5f, 1e-4f);
    EXPECT_NEAR(hit->point.z, 4.5f, 1e-4f);
    EXPECT_EQ(hit->normal, glm::vec3(0, 0, -1));
    EXPECT_EQ(hit->collider, box);

    // The ray ends 0.1 before the front at 4.5. The next lines pin down the edge cases: no length
    // and no direction both give a miss, and a ray that starts within a collider does not hit it.
    // An infinite length is allowed.
    EXPECT_FALSE(Cast(forward, 4.4f));
    EXPECT_FALSE(Cast(forward, 0));
    EXPECT_FALSE(Cast({{0, 0, 0}, {0, 0, 0}}, 10));
    EXPECT_FALSE(Cast({{0, 0, 5}, {0, 0, 1}}, 10)) << "from inside";
    EXPECT_TRUE(Cast(forward, std::numeric_limits<float>::infinity()));

    // Scale 2 doubles the half extent to 1, so the front moves to 5 - 1 = 4.
    box->Place()->SetLocalScale({2, 2, 2});
    EXPECT_NEAR(Cast(forward, 10)->distance, 4, 1e-4f);
    box->Self()->SetActive(false);
    EXPECT_FALSE(Cast(forward, 10));
}

TEST_F(Queries, HeedLayersAndTriggers) {
    const auto box = Box({0, 0, 5});
    box->Self()->SetLayer(3);
    // The mask has one bit for each layer. With bit 3 cleared the box is left out; with nothing
    // but bit 3 set it is found.
    EXPECT_FALSE(Cast(forward, 10, {.layers = ~(1u << 3)}));
    EXPECT_TRUE(Cast(forward, 10, {.layers = 1u << 3}));
    box->SetIsTrigger(true);
    EXPECT_FALSE(Cast(forward, 10, {.triggers = Triggers::Ignore}));
    EXPECT_TRUE(Cast(forward, 10, {.triggers = Triggers::Default}));
}

TEST_F(Queries, KeepTheNearestOfManyHits) {
    // Made out of order, so that a query which returns hits in order of creation fails.
    const auto far = Box({0, 0, 9});
    const auto near = Box({0, 0, 3});
    const auto middle = Box({0, 0, 6});
    RayHit hits[3];
    // With room for one hit the nearest must stay, though the farthest was made first. The result
    // counts the hits written, not all that the ray meets.
    EXPECT_EQ(Physics::CastAll(forward, 20, std::span(hits, 1)), 1);
    EXPECT_EQ(hits[0].collider, near);
    EXPECT_EQ(Physics::CastAll(forward, 20, std::span(hits, 2)), 2);
    EXPECT_EQ(hits[1].collider, middle);
    EXPECT_EQ(Physics::CastAll(forward, 20, hits), 3);
    EXPECT_EQ(hits[2].collider, far);

    // The direction has length 4, yet the distance comes back in metres: 3 - 0.5 = 2.5, not 2.5 /
    // 4. The ray that misses still gets its entry, which must overwrite the middle box left in
    // hits[1] by the call above.
    const Ray rays[] = {{{0, 0, 0}, {0, 0, 4}}, {{0, 0, 0}, {0, 4, 0}}};
    Physics::CastBatch(rays, std::span(hits, 2));
    EXPECT_NEAR(hits[0].distance, 2.5f, 1e-4f);
    EXPECT_EQ(hits[1].distance, 0);
    EXPECT_FALSE(hits[1].collider);
    EXPECT_TRUE(Physics::IsBlocked({0, 0, 0}, {0, 0, 4}));
    EXPECT_FALSE(Physics::IsBlocked({0, 0, 0}, {0, 0, 2}));
}

// Each shape stands at (0, 0, 5) and is hit from all sides: what a ray finds, spheres and overlaps must agree with.
TEST_F(Queries, AreExactToAMillimetre) {
    struct Case {
        ColliderShape shape;
        Ray ray;
        float distance;
    };
    // A sphere of radius 0.5 met 0.3 off its middle is sqrt(0.25 - 0.09) = 0.4 deep there, hence 5
    // - 0.4 = 4.6. The capsule reaches from y = -1 to 1, with the centres of its caps at -0.5 and
    // 0.5: height 0.4 meets the straight part, and -0.8 lies 0.3 below the lower centre, which
    // gives 4.6 again.
    const Case cases[] = {
        {ColliderShape::Box, {{0, 0, 0}, {0, 0, 1}}, 4.5f},
        {ColliderShape::Box, {{0.499f, 0, 0}, {0, 0, 1}}, 4.5f},
        {ColliderShape::Sphere, {{0, 0, 0}, {0, 0, 1}}, 4.5f},
        {ColliderShape::Sphere, {{0, 0.3f, 0}, {0, 0, 1}}, 4.6f},
        {ColliderShape::Capsule, {{0, 0.4f, 0}, {0, 0, 1}}, 4.5f},
        {ColliderShape::Capsule, {{0, 5, 5}, {0, -1, 0}}, 4},
        {ColliderShape::Capsule, {{0, -0.8f, 0}, {0, 0, 1}}, 4.6f},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(fmt::format("{} from ({}, {}, {})", EnumText(test.shape), test.ray.origin.x, test.ray.origin.y,
                                 test.ray.origin.z));
        const auto collider = Box({0, 0, 5});
        collider->SetShape(test.shape);
        const auto hit = Cast(test.ray, 10);
        ASSERT_TRUE(hit);
        EXPECT_NEAR(hit->distance, test.distance, 2e-4f);

        const float radius = 0.05f;
        // The centre of the probe stands its radius and one millimetre off the surface, so it just
        // misses. Two millimetres closer it must touch.
        const glm::vec3 outside = hit->point + hit->normal * (radius + 0.001f);
        EXPECT_FALSE(Physics::TouchesSphere(outside, radius));
        EXPECT_TRUE(Physics::TouchesSphere(outside - hit->normal * 0.002f, radius));
        EXPECT_NEAR(glm::distance(collider->ClosestPoint(outside), outside), radius + 0.001f, 2e-4f);
        // A point within the collider is its own closest point and comes back unchanged.
        const glm::vec3 inside = hit->point - hit->normal * 0.001f;
        EXPECT_EQ(collider->ClosestPoint(inside), inside);

        // The sphere starts with its centre 2 metres off the surface and touches once 0.05 is
        // left: 2 - 0.05 = 1.95.
        const auto swept = Physics::CastSphere({hit->point + hit->normal * 2.0f, -hit->normal}, radius, 10);
        ASSERT_TRUE(swept);
        EXPECT_NEAR(swept->distance, 2 - radius, 5e-4f);
        // The next case stands at the same place, so this collider has to be gone before it is
        // made.
        DestroyNow(collider->Self());
    }
}

// A pyramid without a floor, its tip at (0, 1, 0).
TEST_F(Queries, MeetMeshesFromTheirFront) {
    const auto mesh = std::make_shared<Mesh>();
    mesh->SetVertices({{-1, 0, -1}, {-1, 0, 1}, {1, 0, 1}, {1, 0, -1}, {0, 1, 0}});
    mesh->SetTriangles(0, {0, 1, 4, 1, 2, 4, 2, 3, 4, 3, 0, 4});
    const auto pyramid = Box({0, 0, 0});
    pyramid->SetShape(ColliderShape::Mesh);
    pyramid->SetMesh(mesh.get());
    pyramid->Place()->SetLocalScale({2, 2, 2});

    // With scale 2 the side above positive x follows x + y = 2. At x = 0.5 that is a height of
    // 1.5, so the ray falls 5 - 1.5 = 3.5.
    const Ray down{{0.5f, 5, 0}, {0, -1, 0}};
    const auto hit = Cast(down, 10);
    ASSERT_TRUE(hit);
    EXPECT_NEAR(hit->distance, 3.5f, 1e-4f);
    EXPECT_NEAR(hit->normal.y, std::numbers::sqrt2 / 2, 1e-4f);
    // From below, the ray meets nothing but the back of a side, which does not count.
    EXPECT_FALSE(Cast({{0.5f, 0, 0}, {0, 1, 0}}, 10));
    // The side slopes by 45 degrees, so the sphere touches it earlier by its radius times the root
    // of 2: 3.5 - 0.141.
    EXPECT_NEAR(Physics::CastSphere(down, 0.1f, 10)->distance, 3.5f - 0.1f * std::numbers::sqrt2_v<float>, 1e-3f);
    // The nearest side is about 1.06 away. The sphere is enclosed by the mesh but touches none of
    // its triangles.
    EXPECT_FALSE(Physics::TouchesSphere({0, 0.5f, 0}, 0.1f));
    EXPECT_NEAR(glm::distance(pyramid->ClosestPoint({1.5f, 1.5f, 0}), {1, 1, 0}), 0, 1e-4f) << "on a side";
    EXPECT_NEAR(glm::distance(pyramid->ClosestPoint({3, -1, 0}), {2, 0, 0}), 0, 1e-4f) << "on an edge";
    EXPECT_NEAR(glm::distance(pyramid->ClosestPoint({0, 3, 0}), {0, 2, 0}), 0, 1e-4f) << "on the tip";
    pyramid->SetIsTrigger(true);
    EXPECT_TRUE(Physics::TouchesSphere({0, 0.5f, 0}, 0.1f)) << "a trigger is not hollow";
    EXPECT_NEAR(Cast(down, 10)->distance, 3.5f, 1e-3f);
    // A negative scale turns the winding of the triangles round. The tip now points down, and the
    // outside must still count as the front.
    pyramid->Place()->SetLocalScale({2, -2, 2});
    pyramid->SetIsTrigger(false);
    EXPECT_TRUE(Cast({{0.5f, -5, 0}, {0, 1, 0}}, 10)) << "mirrored";
}

TEST_F(Queries, TellWhatTouches) {
    const auto turned = Box({0, 0, 0}, {2, 2, 2});
    turned->Place()->SetEulerAngles({0, 45, 0});
    // Turned by 45 degrees, the corner reaches 1.414 along x. The other box has half extents of
    // 0.4 and starts at 1.8 - 0.4 = 1.4, so they meet.
    EXPECT_TRUE(Physics::TouchesBox({1.8f, 0, 0}, {0.4f, 0.4f, 0.4f}));
    // The nearest corner, (0.9, 0.9), lies 1.27 along the diagonal, beyond the turned face at 1.
    EXPECT_FALSE(Physics::TouchesBox({1.3f, 0, 1.3f}, {0.4f, 0.4f, 0.4f})) << "only the bounds meet";

    const auto other = Box({0, 5, 0});
    Ref<Collider> found[2];
    // The sphere is 2 away from the top of the turned box and 1.5 from the bottom of the other.
    // Radius 2.5 reaches both, 1.9 only the other.
    EXPECT_EQ(Physics::OverlapSphere({0, 3, 0}, 2.5f, found), 2);
    EXPECT_EQ(Physics::OverlapSphere({0, 3, 0}, 2.5f, std::span(found, 1)), 1);
    EXPECT_EQ(Physics::OverlapSphere({0, 3, 0}, 1.9f, found), 1);
    EXPECT_EQ(found[0], other);
}

TEST_F(Queries, MeetFlatBoxes) {
    // A box without depth still has a face, here at exactly z = 5. One without any extent, further
    // down, is not found even by a sphere around it.
    Box({0, 0, 5}, {2, 2, 0});
    EXPECT_NEAR(Cast(forward, 10)->distance, 5, 1e-4f);
    EXPECT_TRUE(Physics::TouchesSphere({0.5f, 0, 5.099f}, 0.1f));
    EXPECT_FALSE(Physics::TouchesSphere({0.5f, 0, 5.101f}, 0.1f));
    Box({0, 5, 0}, {0, 0, 0});
    EXPECT_FALSE(Physics::TouchesSphere({0, 5, 0}, 0.1f));
}

TEST_F(Queries, AskOneColliderAlone) {
    const auto sphere = Box({0, 0, 5});
    // Stands in the way of the ray. Asking the sphere alone must ignore it.
    Box({0, 0, 2});
    sphere->SetShape(ColliderShape::Sphere);
    EXPECT_NEAR(sphere->Cast(forward, 10)->distance, 4.5f, 1e-4f);
    EXPECT_EQ(sphere->WorldBounds().low, glm::vec3(-0.5f, -0.5f, 4.5f));
    sphere->SetCentre({0, 0, 1});
    EXPECT_NEAR(sphere->Cast(forward, 10)->distance, 5.5f, 1e-4f);
    EXPECT_THROW(sphere->SetSize({1, 1, 1}), InvalidOperationException);
    sphere->SetRadius(0);
    EXPECT_FALSE(sphere->Cast(forward, 10));
    // Gives the sphere its extent back, so that the misses below come from disabling it.
    sphere->SetRadius(1);
    sphere->SetEnabled(false);
    EXPECT_TRUE(sphere->WorldBounds().IsEmpty());
    EXPECT_FALSE(sphere->Cast(forward, 10));
}

}  // namespace
}  // namespace Host
