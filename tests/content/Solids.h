// What is solid where, before a scene runs and the physics knows it:
//
//     const Solids solids(content, WithAddedScenes(content, {"EvtStreet"}));
//     const Host::Collider* const floor = solids.Meet({spawn + up, -up}, 2);
#pragma once

#include "content/AddedScenes.h"
#include "host/base/Bounds.h"

namespace Host {
class Collider;
}

namespace ContentCheck {

/// The physics has such bounds only once the scene runs.
Host::Bounds BoundsOf(const Host::Collider& collider);

class Solids {
public:
    /// Collects what is there from the start: the ground and the walls of these scenes, and their furniture.
    Solids(const Content& content, const Names& scenes,
           std::initializer_list<std::string_view> layers = {"Default", "Environment"});

    /// Returns the first thing that a ray meets from outside, or null. Its direction has the length 1; `length` is in
    /// metres.
    const Host::Collider* Meet(const Host::Ray& ray, float length) const;

    /// Returns how high the point is above the floor on which the player walks there, in metres. Empty if there is
    /// none.
    std::optional<float> HeightAboveFloor(const glm::vec3& point) const;

    /// Returns the thing in whose solid part all these points lie, or null.
    const Host::Collider* Around(std::initializer_list<glm::vec3> points) const;

private:
    struct Solid {
        const Host::Collider* collider;
        std::vector<glm::vec3> triangles;  // three corners each
        Host::Bounds bounds;
    };

    void Add(const Host::Collider& collider);

    std::vector<Solid> m_solids;
};

}  // namespace ContentCheck
