/*
 * Keeps a mesh for each walkable ground, cuts the obstacles out of it, and lets the walkers walk
 * from a frame hook. Changes leave notes at first: a missing mesh, a list of moved obstacles, or
 * `m_isOutdated`. `Update` works these off in a fixed order and returns version numbers that show
 * whether grounds or holes have changed. `Nearest` updates first, so that its answers include
 * changes noted since the last call.
 */
#include "host/navigation/NavigationWorld.h"

#include "host/base/Math.h"
#include "host/base/Scratch.h"
#include "host/frame/Clock.h"
#include "host/frame/FrameLoop.h"
#include "host/navigation/Navigation.h"
#include "host/navigation/PathObstacle.h"
#include "host/navigation/PathWalker.h"
#include "host/navigation/WalkableGround.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"
#include "host/physics/Queries.h"

#include <DetourNavMeshQuery.h>

#include <algorithm>

namespace Host {
namespace {

GroundHole HoleOf(const PathObstacle& obstacle) {
    const Transform& place = *obstacle.Place();
    const glm::vec3 centre = place.PointToWorld(obstacle.Centre());
    const glm::vec3 size = obstacle.Size() * glm::abs(place.WorldScale());
    if (obstacle.Shape() == PathObstacleShape::Cylinder) {
        return {centre, size, {}};
    }
    // Holes are upright: a tilted box takes up what it covers.
    const float angle = place.EulerAngles().y;
    // `tilt` is the rotation without its turn about the vertical axis. Its columns, made positive
    // and scaled by the sides, add up to the upright box around the tilted one: 1 by 2 by 4 m,
    // pitched by 30 degrees, becomes 2 * 0.87 + 4 * 0.5 = 3.7 m high.
    const glm::mat3 tilt = glm::mat3_cast(glm::inverse(EulerRotation({0, angle, 0})) * place.Rotation());
    return {centre, glm::abs(tilt[0]) * size.x + glm::abs(tilt[1]) * size.y + glm::abs(tilt[2]) * size.z, angle};
}

/// Meshes are coarse, and each new hole costs time. So a hole stays until its obstacle has clearly moved.
bool IsMuchTheSame(const GroundHole& one, const GroundHole& other) {
    constexpr float Noticeable = 0.1f;  // in metres
    // The turn counts as the arc that a corner travels, so large boxes react sooner. With a
    // diagonal of 5 m, 2 degrees make 0.035 * 2.5 = 0.09 m, which is ignored, but 3 degrees make
    // 0.13 m.
    const float turn = glm::radians(AngleDifference(one.angle.value_or(0), other.angle.value_or(0)));
    return one.angle.has_value() == other.angle.has_value() && glm::distance(one.centre, other.centre) < Noticeable &&
           glm::distance(one.size, other.size) < Noticeable && std::abs(turn) * glm::length(one.size) / 2 < Noticeable;
}

}  // namespace

NavigationWorld::Obstacle::Obstacle(PathObstacle& owner_, List& moved)
    : PoseWatch(*owner_.Place(), moved), owner(owner_) {}

NavigationWorld::NavigationWorld() {
    m_hook = FrameLoop::Running().Add(FrameSlot::Navigation, [this] { Walk(); });
}

NavigationWorld::~NavigationWorld() = default;

// ---- Who is there ----

void NavigationWorld::Add(WalkableGround& ground) {
    m_grounds.push_back({&ground, nullptr, {}});
}

void NavigationWorld::Remove(const WalkableGround& ground) {
    std::erase_if(m_grounds, [&](const Ground& each) { return each.owner == &ground; });
    ++m_version.grounds;
}

void NavigationWorld::Add(PathObstacle& obstacle) {
    m_obstacles.try_emplace(obstacle.InstanceId(), obstacle, m_moved);
}

void NavigationWorld::Remove(const PathObstacle& obstacle) {
    m_obstacles.erase(obstacle.InstanceId());
    for (Ground& ground : m_grounds) {
        if (const auto hole = ground.holes.find(&obstacle); hole != ground.holes.end()) {
            ground.mesh->RemoveHole(hole->second);
            ground.holes.erase(hole);
            m_isOutdated = true;
        }
    }
}

void NavigationWorld::Outdate(const PathObstacle& obstacle) {
    if (const auto found = m_obstacles.find(obstacle.InstanceId()); found != m_obstacles.end()) {
        found->second.Note();
    }
}

// ---- The meshes ----

GroundVersion NavigationWorld::Update() {
    for (PoseWatch* const watch : std::exchange(m_moved, {})) {
        watch->Take();
        auto& obstacle = static_cast<Obstacle&>(*watch);
        const GroundHole hole = HoleOf(obstacle.owner);
        // Compares with the hole as last cut, not with the last pose, so slow movement adds up
        // until it counts.
        if (!obstacle.hole || !IsMuchTheSame(hole, *obstacle.hole)) {
            obstacle.hole = hole;
            for (Ground& ground : m_grounds) {
                CutOut(ground, obstacle);
            }
        }
    }
    // Has to follow the loop above, since `CutOut` reads the `hole` that is set there. A new mesh
    // gets the holes of all obstacles, whether they have moved or not.
    for (Ground& ground : m_grounds) {
        if (!ground.mesh) {
            ground.mesh = ground.owner->Build();
            ++m_version.grounds;
            for (const auto& [id, obstacle] : m_obstacles) {
                CutOut(ground, obstacle);
            }
        }
    }
    // Until here, changes may still be queued in the meshes, so many of them cost one round of
    // updates and raise the version once.
    if (std::exchange(m_isOutdated, false)) {
        for (const Ground& ground : m_grounds) {
            ground.mesh->Update();
        }
        ++m_version.holes;
    }
    return m_version;
}

void NavigationWorld::CutOut(Ground& ground, const Obstacle& obstacle) {
    if (!ground.mesh) {
        return;  // it gets all holes when it is built
    }
    const auto [hole, isNew] = ground.holes.try_emplace(&obstacle.owner);
    if (!isNew) {
        ground.mesh->RemoveHole(hole->second);
    }
    hole->second = ground.mesh->AddHole(*obstacle.hole);
    m_isOutdated = true;
}

std::optional<GroundSpot> NavigationWorld::Nearest(const glm::vec3& point, const glm::vec3& reach,
                                                   std::uint32_t areaMask) {
    Update();
    const dtQueryFilter filter = GroundMesh::FilterFor(areaMask);
    std::optional<GroundSpot> nearest;
    for (const Ground& ground : m_grounds) {
        const auto spot = ground.mesh->Nearest(point, reach, filter);
        if (spot && (!nearest || glm::distance(spot->point, point) < glm::distance(nearest->spot.point, point))) {
            nearest = {ground.mesh.get(), *spot, ground.owner};
        }
    }
    return nearest;
}

// Casts a ray from half a walker's height above the point to as far below it: 0.9 m each way for a
// height of 1.8 m. If none of up to 16 hits belongs to this ground, the point on the mesh has to
// do.
glm::vec3 NavigationWorld::OnSurface(const glm::vec3& point, const WalkableGround& ground) {
    // On slopes and stairs the mesh can be far off. But nothing else lies within the height that a walker needs.
    const float reach = ground.m_walkerHeight / 2;
    std::array<RayHit, 16> hits;
    const Ray down{point + Axis::Up * reach, -Axis::Up};
    const int count = Physics::CastAll(down, 2 * reach, hits, {.triggers = Physics::Triggers::Ignore});
    for (const RayHit& hit : std::span(hits).first(static_cast<std::size_t>(count))) {
        if (ground.Includes(hit.collider)) {
            return hit.point;
        }
    }
    return point;
}

// ---- The walkers ----

void NavigationWorld::Walk() {
    for (PathWalker* const walker : Scratch(m_walkers)) {
        walker->Walk(Clock::FrameTime());
    }
}

float NavigationWorld::StepAside(const PathWalker& walker, const glm::vec3& direction) const {
    constexpr float Ahead = 2;     // it heeds those who are nearer, in metres
    constexpr float Apart = 1.2f;  // and steps aside until they are this far to its side
    constexpr float Most = 0.9f;   // less than 1, so that each step shortens the rest of its way
    const glm::vec3 right = Normalised(glm::cross(Axis::Up, direction));
    float aside = 0;
    // A walker does not avoid itself, as its own `way` is zero and so not ahead. Others push away
    // from their side, the more the closer they are to the line: one 0.3 m to the right gives -(1
    // - 0.3 / 1.2) = -0.75. Pushes from both sides offset each other.
    for (const PathWalker* const other : m_walkers) {
        const glm::vec3 way = other->Place()->Position() - walker.Place()->Position();
        const float side = glm::dot(way, right);
        if (glm::dot(way, direction) > 0 && glm::length(way) < Ahead && std::abs(side) < Apart) {
            aside -= std::copysign(1 - std::abs(side) / Apart, side);
        }
    }
    return std::clamp(aside, -Most, Most);
}

std::optional<glm::vec3> Navigation::Nearest(const glm::vec3& point, float radius, std::uint32_t areaMask) {
    const auto nearest = NavigationWorld::Running().Nearest(point, glm::vec3(radius), areaMask);
    if (!nearest) {
        return {};
    }
    const glm::vec3 onSurface = NavigationWorld::OnSurface(nearest->spot.point, *nearest->ground);
    // The search covers a box, and `OnSurface` moves the point again, so the distance is checked
    // last. With a radius of 1 m, a spot 0.9 m off along both x and z is 1.27 m away and is
    // refused.
    return glm::distance(onSurface, point) <= radius ? std::optional(onSurface) : std::nullopt;
}

}  // namespace Host
