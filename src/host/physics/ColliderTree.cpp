/*
 * Keeps each collider in a tree at most once, because its node is stored in the collider itself:
 * null leads to an insertion, anything else to an update, and removing twice does nothing.
 */
#include "host/physics/ColliderTree.h"

namespace Host::Physics {

void ColliderTree::Follow(PlacedCollider& collider) {
    if (!collider.IsThere()) {
        Remove(collider);
        return;
    }
    btDbvtVolume bounds = btDbvtVolume::FromMM(collider.low, collider.high);
    if (collider.*m_leaf) {
        m_tree.update(collider.*m_leaf, bounds);
    } else {
        collider.*m_leaf = m_tree.insert(bounds, &collider);
    }
}

void ColliderTree::Remove(PlacedCollider& collider) {
    if (collider.*m_leaf) {
        m_tree.remove(collider.*m_leaf);
        collider.*m_leaf = nullptr;
    }
}

}  // namespace Host::Physics
