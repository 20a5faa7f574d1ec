// The player as an entity of the story.
#pragma once

#include "host/objects/Ref.h"
#include "host/objects/types/Enum.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

namespace Host {
class Transform;
}

namespace Fennic::Velin {

class IEntityPlayer {
public:
    /// As if the player had moved there himself, or at once and whatever he does.
    HOST_INNER_ENUM(WarpMode, TeleportMove, ForceWarp)

    virtual ~IEntityPlayer() = default;
    virtual Host::Ref<Host::Transform> MyTransform() const = 0;

    /// What follows the player's view. May be empty.
    virtual Host::Ref<Host::Transform> CameraPivotTransform() const = 0;

    /// Puts the player there. He keeps his size.
    virtual void MoveToPositionRotation(const glm::vec3& position, const glm::quat& rotation, WarpMode mode) = 0;
};

}  // namespace Fennic::Velin
