// Where the player's room stands in the world. Walking and teleporting move it; something that carries the player, such
// as an elevator, puts its own in its place for a while.
#pragma once

#include "host/objects/Ref.h"
#include "platform/xr_rig/PosRot.h"

namespace Fennic::Platform {

class ILocomotionSpace {
public:
    virtual ~ILocomotionSpace() = default;

    /// In the world, with its local scale.
    virtual PosRotScale Root() const = 0;

    /// Of all poses, below the root.
    virtual PosRotScale Offset() const = 0;
};

class ILocomotionSpaceSwappable {
public:
    virtual ~ILocomotionSpaceSwappable() = default;

    /// The last one counts. Does nothing for one that is gone.
    virtual void Swap(const Host::Ref<ILocomotionSpace>& target) = 0;

    /// Back to the player's own space, unless another one has come meanwhile.
    virtual void Release(const Host::Ref<ILocomotionSpace>& target) = 0;

    virtual void Reset() = 0;
};

}  // namespace Fennic::Platform
