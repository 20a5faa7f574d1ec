// The player as an entity of the story.
#pragma once

#include "host/objects/Ref.h"

namespace Host {
class Transform;
}

namespace Fennic::Velin {

class IEntityPlayer {
public:
    virtual ~IEntityPlayer() = default;
    virtual Host::Ref<Host::Transform> MyTransform() const = 0;

    /// What follows the player's view. May be empty.
    virtual Host::Ref<Host::Transform> CameraPivotTransform() const = 0;
};

}  // namespace Fennic::Velin
