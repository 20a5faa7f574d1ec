// The locomotion space: the position of the player's tracked room in the world. Walking and teleporting move it.
// Something that carries the player, such as an elevator, can replace it temporarily with a space of its own.
#pragma once

#include "host/objects/Ref.h"
#include "platform/xr_rig/PosRot.h"

namespace Fennic::Platform {

class ILocomotionSpace {
public:
    virtual ~ILocomotionSpace() = default;

    /// Returns the root's world position and rotation, and its local scale.
    virtual PosRotScale Root() const = 0;

    /// Returns the offset, relative to the root, that applies to the poses of head and hands.
    virtual PosRotScale Offset() const = 0;
};

class ILocomotionSpaceSwappable {
public:
    virtual ~ILocomotionSpaceSwappable() = default;

    /// Replaces the current space. Does nothing if `target` has been destroyed.
    virtual void Swap(const Host::Ref<ILocomotionSpace>& target) = 0;

    /// Returns to the player's own space, unless `target` has been replaced by another one.
    virtual void Release(const Host::Ref<ILocomotionSpace>& target) = 0;

    /// Returns to the player's own space.

    virtual void Reset() = 0;
};

}  // namespace Fennic::Platform
