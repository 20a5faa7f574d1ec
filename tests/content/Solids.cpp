/*
 * Answers questions about solid things by sending rays through their triangles, which come
 * straight from the content. The constructor picks the colliders and Add keeps each with its
 * triangles and bounds. The queries use the bounds to pass over a solid before they test its
 * triangles: Meet and HeightAboveFloor go by the side from which a triangle is hit, Around by the
 * number of hits. The solids only point to their colliders, so the content must outlive them.
 */
#include "content/Solids.h"

#include "engine/player/teleport/ITeleportTarget.h"
#include "host/objects/Layers.h"
#include "host/physics/Collider.h"

#include <glm/gtx/intersect.hpp>

namespace ContentCheck {
namespace {

// A place is on only if each one above it is too; the recursion ends where there is no parent.
bool IsOn(const Host::Transform& place) {
    return place.Self()->IsActiveSelf() && (!place.Parent() || IsOn(*place.Parent()));
}

struct Crossing {
    float distance;
    bool isEntry;  // from outside
};

/// Returns where the ray goes through the triangles.
std::vector<Crossing> Crossings(const Host::Ray& ray, const std::vector<glm::vec3>& triangles) {
    std::vector<Crossing> crossings;
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
        glm::vec2 where;
        float distance = 0;
        if (glm::intersectRayTriangle(ray.origin, ray.direction, triangles[i], triangles[i + 1], triangles[i + 2],
                                      where, distance) &&
            distance >= 0) {
            // The order of the corners gives the normal, and only the sign matters: a normal (0,
            // 1, 0) and a ray (0, -1, 0) give -1, an entry.
            const glm::vec3 outwards = glm::cross(triangles[i + 1] - triangles[i], triangles[i + 2] - triangles[i]);
            crossings.push_back({distance, glm::dot(outwards, ray.direction) < 0});
        }
    }
    return crossings;
}

}  // namespace

Host::Bounds BoundsOf(const Host::Collider& collider) {
    Host::Bounds bounds;
    for (const glm::vec3& corner : collider.Triangles()) {
        bounds.Include(corner);
    }
    return bounds;
}

Solids::Solids(const Content& content, const Names& scenes, std::initializer_list<std::string_view> layers) {
    const std::uint32_t mask = Host::Layers::Mask(layers);
    for (const Tree& tree : content.Trees()) {
        if (tree.isScene && scenes.contains(tree.name)) {
            ForAllIn<Host::Collider>(tree, [&](const Host::Collider& collider) {
                // The shift brings the layer's bit to the lowest place: for layer 3, a mask of 8
                // gives 1.
                if (!collider.IsTrigger() && IsOn(*collider.Place()) && (mask >> collider.Self()->Layer() & 1) != 0) {
                    Add(collider);
                }
            });
        }
    }
}

void Solids::Add(const Host::Collider& collider) {
    m_solids.emplace_back(&collider, collider.Triangles(), BoundsOf(collider));
}

const Host::Collider* Solids::Meet(const Host::Ray& ray, float length) const {
    const Host::Collider* first = nullptr;
    for (const Solid& solid : m_solids) {
        if (!solid.bounds.Enter(ray)) {
            continue;
        }
        for (const auto& [distance, isEntry] : Crossings(ray, solid.triangles)) {
            // Each hit lowers the limit for those after it, so the nearest wins in whatever order
            // they come.
            if (isEntry && distance < length) {
                length = distance;
                first = solid.collider;
            }
        }
    }
    return first;
}

std::optional<float> Solids::HeightAboveFloor(const glm::vec3& point) const {
    const Host::Ray down{point, {0, -1, 0}};
    std::optional<float> height;
    for (const Solid& solid : m_solids) {
        if (!solid.bounds.Enter(down) ||
            !solid.collider->Self()->GetAbove<Fennic::Velin::ITeleportTarget>(Host::Inactive::Include)) {
            continue;
        }
        for (const auto& [distance, isEntry] : Crossings(down, solid.triangles)) {
            // Exits leave the height alone. With entries 5 and 2 below the point, the result is 2.
            height = isEntry ? std::min(distance, height.value_or(distance)) : height;
        }
    }
    return height;
}

const Host::Collider* Solids::Around(std::initializer_list<glm::vec3> points) const {
    // From inside, a ray goes through the surface an odd number of times. This direction is that of no edge.
    const glm::vec3 direction = glm::normalize(glm::vec3(0.31f, 0.87f, 0.19f));
    for (const Solid& solid : m_solids) {
        // One solid must hold all the points by itself. An empty list fits the first solid.
        if (std::ranges::all_of(points, [&](const glm::vec3& point) {
                return solid.bounds.Contains(point) && Crossings({point, direction}, solid.triangles).size() % 2 == 1;
            })) {
            return solid.collider;
        }
    }
    return nullptr;
}

}  // namespace ContentCheck
