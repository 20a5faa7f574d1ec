// Raycasts, sphere casts and overlap tests against all enabled colliders, at the current positions of their transforms:
//
//     if (const auto hit = Host::Physics::Cast({eye, forward}, 20, {.layers = Host::Layers::Mask({"Environment"})})) {
//         marker->SetPosition(hit->point);
//     }
//
// A ray with a length or direction of zero hits nothing. Casts ignore colliders in which they start, because eyes and
// muzzles are often inside of one. Results are exact to a millimetre. Queries allocate no memory.
#pragma once

#include "host/base/Bounds.h"
#include "host/objects/Ref.h"

#include <glm/gtc/quaternion.hpp>

#include <cstdint>
#include <optional>
#include <span>

namespace Host {

class Collider;

/// The result of a cast. Point and normal are in the world; the distance from the ray's origin is in metres.
struct RayHit {
    glm::vec3 point{0};
    glm::vec3 normal{0};
    float distance = 0;
    Ref<Collider> collider;
};

namespace Physics {

enum class Triggers : std::uint8_t { Ignore, Include, Default = Include };

/// Selects the colliders that a query tests: a mask with one bit for each layer, and whether triggers are included. By
/// default all of them.
struct Filter {
    std::uint32_t layers = 0xffffffff;
    Triggers triggers = Triggers::Default;
};

/// Return the nearest hit. Empty if there is none. `length` is in metres.
std::optional<RayHit> Cast(const Ray& ray, float length, const Filter& filter = {});
std::optional<RayHit> CastSphere(const Ray& ray, float radius, float length, const Filter& filter = {});

/// Fill `hits` with one hit for each collider, the nearest first, and return their count. If there are more than fit,
/// the nearest are kept.
int CastAll(const Ray& ray, float length, std::span<RayHit> hits, const Filter& filter = {});
int CastSphereAll(const Ray& ray, float radius, float length, std::span<RayHit> hits, const Filter& filter = {});

/// Casts many rays. The length of each ray is that of its direction. `hits` must have as many entries as `rays`; a
/// distance of 0 means no hit.
void CastBatch(std::span<const Ray> rays, std::span<RayHit> hits, const Filter& filter = {});

/// Whether any collider lies between the two points.
bool IsBlocked(const glm::vec3& from, const glm::vec3& to, const Filter& filter = {});

bool TouchesSphere(const glm::vec3& centre, float radius, const Filter& filter = {});
bool TouchesBox(const glm::vec3& centre, const glm::vec3& halfExtents, const glm::quat& rotation = {1, 0, 0, 0},
                const Filter& filter = {});

/// Fills `colliders` with those that touch the sphere. Returns their count, which is limited to the size of the span.
int OverlapSphere(const glm::vec3& centre, float radius, std::span<Ref<Collider>> colliders, const Filter& filter = {});

/// The acceleration of falling bodies, in metres per second squared.
inline constexpr glm::vec3 Gravity{0, -9.81f, 0};

/// Sets whether colliders on two layers can touch. If not, they pass through each other and cause no contact events.
/// Queries ignore this setting.
void SetMayTouch(int layer, int otherLayer, bool mayTouch);

}  // namespace Physics
}  // namespace Host
