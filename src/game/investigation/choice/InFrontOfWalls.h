// Keeps a flat group of signs in front of walls and other solid things. If one of them is nearer to the player's eyes
// than the group, the group comes nearer too, and shrinks as much, so that it looks the same to him. He can read it
// then, and touch it. What he holds may cover it. The object must have no pose of its own: it stands where its parent
// does.
//
//     { "$type": "InFrontOfWalls", "m_centre": [0, -0.06, 0], "m_size": [0.36, 0.3], "m_walls": ["Environment", "Prop"] }
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Layers.h"
#include "host/physics/Queries.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <optional>

namespace Fennic::Solvane::UI::Selection {

class InFrontOfWalls final : public Host::Component {
    HOST_TYPE(InFrontOfWalls, Host::Component, HOST_FIELD(m_centre), HOST_FIELD(m_size), HOST_FIELD(m_walls))

public:
    /// Returns the nearest solid thing between his eyes and a point, in the world. Empty if he can see the point.
    std::optional<Host::RayHit> WallBefore(const glm::vec3& point) const;

protected:
    void OnLateFrame() override;

private:
    glm::vec3 m_centre{0};       // of the group, relative to this object
    glm::vec2 m_size{0};         // of the group, in metres
    Host::LayerMask m_walls{0};  // the layers of what may stand in the way
};

}  // namespace Fennic::Solvane::UI::Selection
