// Circles an anchor, so that a school with a feed on it has something to follow or to avoid:
//
//     { "$type": "Leader", "m_anchor": "#basin", "m_radius": 2, "m_speed": 0.25, "m_height": 0 }
//
// Without an anchor it stays where it is.
#pragma once

#include "host/frame/PlayTime.h"
#include "host/objects/Component.h"
#include "host/objects/Transform.h"

#include <glm/vec2.hpp>

namespace Fennic::Solvane::Boids {

class Leader final : public Host::Component {
    HOST_TYPE(Leader, Host::Component, HOST_FIELD(m_anchor), HOST_FIELD(m_offset), HOST_FIELD(m_speed),
              HOST_FIELD(m_radius), HOST_FIELD(m_height), HOST_FIELD(m_heightSpeed), HOST_FIELD(CurrentTime),
              HOST_FIELD(BaseTime), HOST_FIELD(OrbitalScale))

public:
    glm::vec3 Position() const { return Place()->Position(); }

    /// Returns the anchor's position, or the leader's own when it has no anchor.
    glm::vec3 AnchorPosition() const { return m_anchor ? m_anchor->Position() : Position(); }

    const glm::vec3& Offset() const { return m_offset; }
    float Radius() const { return m_radius; }

    float CurrentTime = 0;      // the seconds for which it has circled
    float BaseTime = 0;         // seconds added to `CurrentTime`, so that several leaders are not in step
    glm::vec2 OrbitalScale{1};  // stretches the orbit along the anchor's x and z

private:
    void OnFrame() override;

    Host::Ref<Host::Transform> m_anchor;
    glm::vec3 m_offset{0};       // from the anchor to the orbit's centre, along the anchor's axes
    float m_speed = 1;           // in radians per second
    float m_radius = 5;          // in metres
    float m_height = 1;          // the leader moves up and down between the centre's height and this many metres above
    float m_heightSpeed = 0.1f;  // in radians per second
    Host::PlayTime m_playTime;
};

}  // namespace Fennic::Solvane::Boids
