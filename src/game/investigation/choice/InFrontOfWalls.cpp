#include "game/investigation/choice/InFrontOfWalls.h"

#include "engine/player/TrackingSpace.h"
#include "host/base/Math.h"
#include "host/objects/Transform.h"
#include "host/physics/Queries.h"

namespace Fennic::Solvane::UI::Selection {

void InFrontOfWalls::OnLateFrame() {
    const glm::vec3 eye = Velin::TrackingSpace::Head().Position();
    const float share = FreeShare(eye);
    Place()->SetPosition(Host::Lerp(eye, Place()->Parent()->Position(), share));
    Place()->SetLocalScale(glm::vec3(share));
}

/// Looks at five columns of three points, as the edge of a pillar may lie between the corners.
float InFrontOfWalls::FreeShare(const glm::vec3& eye) const {
    constexpr float Gap = 0.05f;           // metres between the group and a wall
    constexpr float SmallestShare = 0.3f;  // nearer than that, nobody can look at it
    const Host::Physics::Filter walls{m_walls, Host::Physics::Triggers::Ignore};
    float share = 1;
    for (const float x : {-0.5f, -0.25f, 0.0f, 0.25f, 0.5f}) {
        for (const float y : {-0.5f, 0.0f, 0.5f}) {
            const glm::vec3 point = m_centre + glm::vec3(glm::vec2(x, y) * m_size, 0);
            const glm::vec3 way = Place()->Parent()->PointToWorld(point) - eye;
            if (const auto wall = Host::Physics::Cast({eye, Host::Normalised(way)}, glm::length(way), walls)) {
                share = std::min(share, (wall->distance - Gap) / glm::length(way));
            }
        }
    }
    return std::max(share, SmallestShare);
}

}  // namespace Fennic::Solvane::UI::Selection
