// Something that walkers go round: it is cut out of the ground while it is on, wherever it moves.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/types/Enum.h"

#include <glm/vec3.hpp>

namespace Host {

HOST_ENUM(PathObstacleShape, Box, Cylinder)

class PathObstacle final : public Component {
    HOST_TYPE(PathObstacle, Component, HOST_FIELD(m_shape), HOST_FIELD(m_centre), HOST_FIELD(m_size))

public:
    PathObstacleShape Shape() const { return m_shape; }
    void SetShape(PathObstacleShape shape);

    glm::vec3 Centre() const { return m_centre; }
    void SetCentre(const glm::vec3& centre);

    /// A cylinder stands upright and is as wide as its size along x.
    glm::vec3 Size() const { return m_size; }
    void SetSize(const glm::vec3& size);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    PathObstacleShape m_shape = PathObstacleShape::Box;
    glm::vec3 m_centre{0};
    glm::vec3 m_size{1};
};

}  // namespace Host
