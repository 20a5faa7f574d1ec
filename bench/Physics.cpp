/*
 * Compares a ray cast through the whole physics world with casting the same kind of ray at every
 * box in turn. Both sides draw from one list of 64 rays and share its counter, and the fixed seed
 * keeps the random numbers the same in each run.
 */
#include "Bench.h"

#include "host/World.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"
#include "host/physics/Queries.h"

#include <random>

namespace Host {
namespace {

MEASURE(RayAmong2000BoxesToEachInTurn, "below 0.1") {
    World world;
    std::mt19937 dice(1);
    const auto somewhere = [&](float reach) {
        std::uniform_real_distribution<float> along(-reach, reach);
        return glm::vec3(along(dice), along(dice), along(dice));
    };
    std::vector<Ref<Collider>> boxes;
    for (int i = 0; i < 2000; ++i) {
        boxes.push_back(SceneObject::Create("Box")->Add<Collider>());
        // With a real part of 1 the quaternion can't have length zero, so it can be normalized.
        boxes.back()->Place()->SetPose({somewhere(30), glm::normalize(glm::quat(1, somewhere(1)))});
    }
    std::vector<Ray> rays(64);
    for (Ray& ray : rays) {
        ray = {somewhere(30), somewhere(1)};
    }
    std::size_t next = 0;
    const auto nextRay = [&]() -> const Ray& { return rays[next++ % rays.size()]; };
    return Bench::Ratio([&] { Bench::Keep(Physics::Cast(nextRay(), 60)); },
                        [&] {
                            const Ray& ray = nextRay();
                            std::optional<RayHit> nearest;
                            for (const auto& box : boxes) {
                                // The nearest hit so far limits the next cast: after one at 20,
                                // boxes beyond 20 no longer count. So a new hit can replace the
                                // old one without a comparison.
                                const auto hit = box->Cast(ray, nearest ? nearest->distance : 60);
                                nearest = hit ? hit : nearest;
                            }
                            Bench::Keep(nearest);
                        });
}

}  // namespace
}  // namespace Host
