/*
 * Gathers the points once, on creation, and then finds the one nearest to a target. Children that
 * are added or switched on later do not join the round.
 */
#include "game/stealth_npc/stealth/ways/StealthPathPointContainer.h"

#include "game/stealth_npc/stealth/ways/Nearest.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::Stealth {

Host::Ref<Host::Transform> StealthPathPointContainer::FindNearest(const glm::vec3& target, int& index,
                                                                  float& distance) const {
    index = IndexOfNearest(m_pathPoints, target, [](const auto& point) { return point->Position(); });
    // The index is tested first, since `GetPoint` throws for -1.
    distance = index < 0 ? std::numeric_limits<float>::infinity() : glm::distance(target, GetPoint(index)->Position());
    return index < 0 ? nullptr : GetPoint(index);
}

void StealthPathPointContainer::OnCreated() {
    for (Host::Transform* const child : Place()->Children()) {
        if (child->Self()->IsActiveInHierarchy()) {
            m_pathPoints.emplace_back(child);
        }
    }
}

}  // namespace Fennic::Solvane::Stealth
