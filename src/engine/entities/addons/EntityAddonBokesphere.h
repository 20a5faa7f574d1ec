// Keeps an entity at the player's head while it is spawned. Use it for things that surround his view.
//
// It works only on a root object: the pose in the world becomes the entity's local pose. It does not turn with his
// head.
#pragma once

#include "engine/entities/addons/BaseEntityAddon.h"

namespace Fennic::Velin {

class EntityAddonBokesphere final : public BaseEntityAddon {
    HOST_TYPE(EntityAddonBokesphere, BaseEntityAddon)

    void OnAwake() override {}
    void OnEntityReset() override {}
    void OnEntityDestroyed() override {}
    void OnFrame() override;
};

}  // namespace Fennic::Velin
