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
    /// `TeleportMove` turns the player until his head looks along the target's heading. `ForceWarp` gives his tracking
    /// space the target's rotation, wherever his head looks within it.
    HOST_INNER_ENUM(WarpMode, TeleportMove, ForceWarp)

    virtual ~IEntityPlayer() = default;

    /// The root of the player's body. It stays behind whenever he steps aside where he may not walk.
    virtual Host::Ref<Host::Transform> MyTransform() const = 0;

    /// Where the player is: on the floor below his head, facing where he looks.
    virtual Host::Ref<Host::Transform> Standpoint() const { return MyTransform(); }

    /// The transform that follows the player's view. May be empty.
    virtual Host::Ref<Host::Transform> CameraPivotTransform() const = 0;

    /// Moves the player to this position and rotation. The player's scale stays.
    virtual void MoveToPositionRotation(const glm::vec3& position, const glm::quat& rotation, WarpMode mode) = 0;
    virtual void MoveToTransform(const Host::Ref<Host::Transform>& transform, WarpMode mode) = 0;

    /// Puts the player's feet on the ground, if there is any just above or below them.
    virtual void MoveToGround() = 0;
};

}  // namespace Fennic::Velin
