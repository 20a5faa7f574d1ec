/*
 * Keeps the obstacle registered with the navigation world while it is enabled, and reports each
 * change of its shape, centre or size, so that its hole is cut again at the next update.
 */
#include "host/navigation/PathObstacle.h"

#include "host/navigation/NavigationWorld.h"

namespace Host {

void PathObstacle::OnEnabled() {
    NavigationWorld::Running().Add(*this);
}

void PathObstacle::OnDisabled() {
    NavigationWorld::Running().Remove(*this);
}

void PathObstacle::SetShape(PathObstacleShape shape) {
    m_shape = shape;
    NavigationWorld::Running().Outdate(*this);
}

void PathObstacle::SetCentre(const glm::vec3& centre) {
    m_centre = centre;
    NavigationWorld::Running().Outdate(*this);
}

void PathObstacle::SetSize(const glm::vec3& size) {
    m_size = size;
    NavigationWorld::Running().Outdate(*this);
}

}  // namespace Host
