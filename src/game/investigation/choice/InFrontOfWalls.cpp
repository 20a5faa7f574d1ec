/*
 * Each late frame, moves and shrinks the group by the free share of the way from the eyes to its
 * parent's place.
 */
#include "game/investigation/choice/InFrontOfWalls.h"

#include "engine/player/TrackingSpace.h"
#include "game/menus/RoomForMenu.h"
#include "host/base/Math.h"
#include "host/objects/Transform.h"

namespace Fennic::Solvane::UI::Selection {

void InFrontOfWalls::OnLateFrame() {
    const Host::Transform& place = *Place()->Parent();
    // Measured at the parent's pose, since this object's own pose is the result and would feed
    // back into the next frame.
    const float share = FreeShare({place.PointToWorld(m_centre), place.Rotation(), m_size}, m_walls);
    Place()->SetPosition(Host::Lerp(Velin::TrackingSpace::Head().Position(), place.Position(), share));
    // A share of 0.5 puts the group halfway to the head at half size.
    Place()->SetLocalScale(glm::vec3(share));
}

std::optional<Host::RayHit> InFrontOfWalls::WallBefore(const glm::vec3& point) const {
    return ThingBefore(point, m_walls);
}

}  // namespace Fennic::Solvane::UI::Selection
