// An obstacle that `PathWalker`s avoid. While it is enabled, it cuts a hole into the walkable ground, which follows it
// when it moves.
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

    /// The size in local units. A cylinder stands upright, and `size.x` is its diameter.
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
