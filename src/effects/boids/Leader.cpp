/*
 * Moves the leader around its anchor, in the anchor's own axes.
 */
#include "effects/boids/Leader.h"

#include <cmath>

namespace Fennic::Solvane::Boids {

void Leader::OnFrame() {
    CurrentTime += m_playTime.FrameTime();
    // The clock has already advanced, so an anchor that is set later finds the orbit under way.
    if (!m_anchor) {
        return;
    }
    const float time = CurrentTime + BaseTime;
    // The height's sine is mapped from -1..1 to 0..1.
    const glm::vec3 orbit(std::sin(time * m_speed) * m_radius * OrbitalScale.x,
                          (std::sin(time * m_heightSpeed) * 0.5f + 0.5f) * m_height,
                          std::cos(time * m_speed) * m_radius * OrbitalScale.y);
    Place()->SetPosition(m_anchor->Position() + m_anchor->Rotation() * (m_offset + orbit));
}

}  // namespace Fennic::Solvane::Boids
