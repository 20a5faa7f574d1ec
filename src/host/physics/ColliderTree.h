// A bounding volume tree of colliders, so that queries test only those nearby. Only the physics' own sources use it.
#pragma once

#include "host/physics/PlacedCollider.h"

#include <BulletCollision/BroadphaseCollision/btDbvt.h>

namespace Host::Physics {

class ColliderTree {
public:
    /// `leaf` is the member in which colliders store their node of this tree.
    explicit ColliderTree(btDbvtNode* PlacedCollider::* leaf) : m_leaf(leaf) {}

    /// Adds the collider, or updates its bounds. Removes it if it has no size.
    void Follow(PlacedCollider& collider);
    void Remove(PlacedCollider& collider);

    /// Calls `visit(collider)` for each collider whose bounds overlap the given ones.
    template <class Visit>
    void ForEachIn(const btVector3& low, const btVector3& high, Visit visit) const {
        const btDbvtVolume bounds = btDbvtVolume::FromMM(low, high);
        const auto isMet = [&](const btDbvtVolume& box) { return Intersect(box, bounds); };
        Walk(m_tree.m_root, isMet, visit, {0, 0, 0});
    }

    /// Calls `visit(collider)` for each collider whose bounds come within `margin` of a ray, roughly from near to far.
    /// `visit` returns the length to which the ray is shortened for the remaining colliders.
    template <class Visit>
    void ForEachAlong(const btVector3& from, const btVector3& direction, float length, float margin,
                      Visit visit) const {
        const btVector3 inverse(1 / direction.x(), 1 / direction.y(), 1 / direction.z());
        const btVector3 border(margin, margin, margin);
        const auto isMet = [&](const btDbvtVolume& box) {
            const btVector3 one = (box.Mins() - border - from) * inverse;
            const btVector3 other = (box.Maxs() + border - from) * inverse;
            float enter = 0;
            float leave = length;
            for (int axis = 0; axis < 3; ++axis) {
                // Along an axis without movement both are infinite, or not a number on the very border: then it counts.
                enter = std::max(enter, std::min(one[axis], other[axis]));
                leave = std::min(leave, std::max(one[axis], other[axis]));
            }
            return enter <= leave;
        };
        const auto visitAndShorten = [&](PlacedCollider& collider) { length = visit(collider); };
        Walk(m_tree.m_root, isMet, visitAndShorten, direction);
    }

private:
    template <class Test, class Visit>
    static void Walk(const btDbvtNode* node, const Test& test, const Visit& visit, const btVector3& direction) {
        if (!node || !test(node->volume)) {
            return;
        }
        if (node->isleaf()) {
            visit(*static_cast<PlacedCollider*>(node->data));
            return;
        }
        const btDbvtNode* near = node->childs[0];
        const btDbvtNode* far = node->childs[1];
        if (direction.dot(far->volume.Center() - near->volume.Center()) < 0) {
            std::swap(near, far);
        }
        Walk(near, test, visit, direction);
        Walk(far, test, visit, direction);
    }

    btDbvtNode* PlacedCollider::* m_leaf;
    btDbvt m_tree;
};

}  // namespace Host::Physics
