#include "game/investigation/choice/InFrontOfWalls.h"

#include "engine/player/TrackingSpace.h"
#include "host/base/Math.h"
#include "host/interaction/Interactable.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"

namespace Fennic::Solvane::UI::Selection {
namespace {

glm::vec3 Eye() {
    return Velin::TrackingSpace::Head().Position();
}

bool IsHeld(const Host::RayHit& hit) {
    const auto thing = hit.collider->Self()->GetAbove<Host::Interactable>();
    return thing && thing->IsSelected();
}

}  // namespace

void InFrontOfWalls::OnLateFrame() {
    const float share = FreeShare();
    Place()->SetPosition(Host::Lerp(Eye(), Place()->Parent()->Position(), share));
    Place()->SetLocalScale(glm::vec3(share));
}

std::optional<Host::RayHit> InFrontOfWalls::WallBefore(const glm::vec3& point) const {
    std::array<Host::RayHit, 4> hits;  // he holds at most two things
    const glm::vec3 way = point - Eye();
    const int count = Host::Physics::CastAll({Eye(), Host::Normalised(way)}, glm::length(way), hits,
                                             {m_walls, Host::Physics::Triggers::Ignore});
    const auto end = hits.begin() + count;
    const auto wall = std::find_if_not(hits.begin(), end, IsHeld);
    return wall != end ? std::optional(*wall) : std::nullopt;
}

/// Looks at five columns of three points, as the edge of a pillar may lie between the corners.
float InFrontOfWalls::FreeShare() const {
    constexpr float Gap = 0.05f;           // metres between the group and a wall
    constexpr float SmallestShare = 0.3f;  // nearer than that, nobody can look at it
    float share = 1;
    for (const float x : {-0.5f, -0.25f, 0.0f, 0.25f, 0.5f}) {
        for (const float y : {-0.5f, 0.0f, 0.5f}) {
            const glm::vec3 point = Place()->Parent()->PointToWorld(m_centre + glm::vec3(glm::vec2(x, y) * m_size, 0));
            if (const auto wall = WallBefore(point)) {
                share = std::min(share, (wall->distance - Gap) / glm::distance(Eye(), point));
            }
        }
    }
    return std::max(share, SmallestShare);
}

}  // namespace Fennic::Solvane::UI::Selection
