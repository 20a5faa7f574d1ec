/*
 * Gathers the triangles of the solid colliders at and below the object that no body moves, and
 * turns them into a navigation mesh. The work can be done early: `PrepareAhead` collects the
 * triangles and returns a function that builds a mesh from them. `Build` later collects them again
 * and takes the early mesh only if they are still equal; otherwise it makes a new one.
 */
#include "host/navigation/WalkableGround.h"

#include "host/navigation/GroundMesh.h"
#include "host/navigation/NavigationWorld.h"
#include "host/objects/SceneObject.h"
#include "host/physics/CapsuleMover.h"

#include <algorithm>

namespace Host {
namespace {

/// Whether it is active and enabled, or will be once its scene comes to life.
bool IsSwitchedOn(const Component& component) {
    // Climbs towards the root and stops at the first object that is switched off, so `each` ends
    // as null only if the whole chain is active.
    const Transform* each = component.Place();
    while (each && each->Self()->IsActiveSelf()) {
        each = each->Parent().Get();
    }
    return !each && component.IsEnabled();
}

/// Ground may go on below a tall box, and inside there would be room for a walker. So ceilings are drawn in, each too
/// low for him: copies of the box's top.
void FillBox(std::span<const glm::vec3> corners, float walkerHeight, std::vector<GroundTriangle>& triangles) {
    const auto [low, high] = std::ranges::minmax(corners, {}, &glm::vec3::y);
    const float apart = 0.9f * walkerHeight;
    // For a walker of 1.8 m the ceilings lie 1.62 m apart: a box from 0 to 5 m gets them at 3.38,
    // 1.76 and 0.14 m. Without the check of `apart`, a height of 0 would keep the loop going
    // forever.
    for (float height = high.y - apart; apart > 0 && height > low.y; height -= apart) {
        for (std::size_t i = 0; i < corners.size(); i += 3) {
            GroundTriangle ceiling{{corners[i], corners[i + 1], corners[i + 2]}, GroundTriangle::NoGround};
            // Only triangles that lie level at the highest point count as the top, so a clearly
            // tilted box gets no ceilings.
            if (std::ranges::all_of(ceiling.corners, [&](const auto& corner) { return corner.y > high.y - 0.001f; })) {
                std::ranges::for_each(ceiling.corners, [&](auto& corner) { corner.y = height; });
                triangles.push_back(ceiling);
            }
        }
    }
}

}  // namespace

WalkableGround::WalkableGround() = default;

WalkableGround::~WalkableGround() = default;

void WalkableGround::OnEnabled() {
    NavigationWorld::Running().Add(*this);
}

void WalkableGround::OnDisabled() {
    NavigationWorld::Running().Remove(*this);
}

std::unique_ptr<GroundMesh> WalkableGround::Build() {
    // Both are moved out, so what was prepared serves one build at most.
    const auto ahead = std::exchange(m_trianglesAhead, {});
    auto meshAhead = std::exchange(m_meshAhead, nullptr);
    const auto triangles = FindTriangles();
    return meshAhead && triangles == ahead ? std::move(meshAhead) : MeshOf(triangles);
}

std::unique_ptr<GroundMesh> WalkableGround::MeshOf(const std::vector<GroundTriangle>& triangles) const {
    return std::make_unique<GroundMesh>(triangles,
                                        WalkerSize{m_walkerRadius, m_walkerHeight, m_stepHeight, m_slopeLimit});
}

std::move_only_function<void()> WalkableGround::PrepareAhead() {
    if (!IsSwitchedOn(*this)) {
        return {};
    }
    m_trianglesAhead = FindTriangles();
    return [this] { m_meshAhead = MeshOf(m_trianglesAhead); };
}

bool WalkableGround::Includes(const Ref<Collider>& collider) const {
    return collider->Place()->IsBelow(*Place()) && !collider->IsTrigger() && !collider->AttachedBody() &&
           !collider.As<CapsuleMover>();
}

std::vector<GroundTriangle> WalkableGround::FindTriangles() const {
    std::vector<GroundTriangle> triangles;
    for (const Ref<Collider>& collider : Self()->GetAllBelow<Collider>(Inactive::Include)) {
        if (!IsSwitchedOn(*collider) || !Includes(collider)) {
            continue;
        }
        const Ref<GroundArea> area = collider->Self()->GetAbove<GroundArea>();
        const std::vector<glm::vec3> corners = collider->Triangles();
        for (std::size_t i = 0; i < corners.size(); i += 3) {
            triangles.push_back({{corners[i], corners[i + 1], corners[i + 2]}, area ? area->Area() : 0});
        }
        // `FillBox` needs at least one corner to find the lowest and the highest.
        if (collider->Shape() == ColliderShape::Box && !corners.empty()) {
            FillBox(corners, m_walkerHeight, triangles);
        }
    }
    return triangles;
}

}  // namespace Host
