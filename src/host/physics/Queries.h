// What is where: rays, spheres and boxes against all colliders that are on, as their transforms stand at that moment.
//
//     if (const auto hit = Host::Physics::Cast({eye, forward}, 20, {.layers = Host::Layers::Mask({"Environment"})})) {
//         marker->SetPosition(hit->point);
//     }
//
// A ray hits nothing when its length or direction is zero. No cast hits what it starts in: eyes and muzzles sit inside
// bodies. Answers are exact to a millimetre. Nothing is allocated.
#pragma once

#include "host/base/Bounds.h"
#include "host/objects/Ref.h"

#include <glm/gtc/quaternion.hpp>

#include <cstdint>
#include <optional>
#include <span>

namespace Host {

class Collider;

struct RayHit {
    glm::vec3 point{0};
    glm::vec3 normal{0};
    float distance = 0;
    Ref<Collider> collider;
};

namespace Physics {

enum class Triggers : std::uint8_t { Ignore, Include, Default = Include };

/// Who counts.
struct Filter {
    std::uint32_t layers = 0xffffffff;
    Triggers triggers = Triggers::Default;
};

/// The nearest hit.
std::optional<RayHit> Cast(const Ray& ray, float length, const Filter& filter = {});
std::optional<RayHit> CastSphere(const Ray& ray, float radius, float length, const Filter& filter = {});

/// One hit for each collider, nearest first. Returns their count; when there are more than fit, the nearest stay.
int CastAll(const Ray& ray, float length, std::span<RayHit> hits, const Filter& filter = {});
int CastSphereAll(const Ray& ray, float radius, float length, std::span<RayHit> hits, const Filter& filter = {});

/// One hit for each ray, whose direction is as long as the ray; a distance of 0 stands for none.
void CastBatch(std::span<const Ray> rays, std::span<RayHit> hits, const Filter& filter = {});

/// Does anything lie between the two points?
bool IsBlocked(const glm::vec3& from, const glm::vec3& to, const Filter& filter = {});

bool TouchesSphere(const glm::vec3& centre, float radius, const Filter& filter = {});
bool TouchesBox(const glm::vec3& centre, const glm::vec3& halfExtents, const glm::quat& rotation = {1, 0, 0, 0},
                const Filter& filter = {});

/// Returns their count, at most as many as fit.
int OverlapSphere(const glm::vec3& centre, float radius, std::span<Ref<Collider>> colliders, const Filter& filter = {});

/// In metres per second squared.
inline constexpr glm::vec3 Gravity{0, -9.81f, 0};

/// Things on two layers that may not touch go through each other and never notice it. Queries do not look at that.
void SetMayTouch(int layer, int otherLayer, bool mayTouch);

}  // namespace Physics
}  // namespace Host
