#include "host/physics/ColliderTree.h"

namespace Host::Physics {

void ColliderTree::Follow(PlacedCollider& collider) {
    if (!collider.IsThere()) {
        Remove(collider);
        return;
    }
    btDbvtVolume bounds = btDbvtVolume::FromMM(collider.low, collider.high);
    if (collider.leaf) {
        m_tree.update(collider.leaf, bounds);
    } else {
        collider.leaf = m_tree.insert(bounds, &collider);
    }
}

void ColliderTree::Remove(PlacedCollider& collider) {
    if (collider.leaf) {
        m_tree.remove(collider.leaf);
        collider.leaf = nullptr;
    }
}

}  // namespace Host::Physics
