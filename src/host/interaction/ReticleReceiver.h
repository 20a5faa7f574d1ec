// Shows another mark than its own where a hand points, for as long as it is told to.
#pragma once

#include "host/objects/Ref.h"

namespace Host {

class SceneObject;

class ReticleReceiver {
public:
    virtual ~ReticleReceiver() = default;

    /// Each says whether it did so.
    virtual bool AttachCustomReticle(const Ref<SceneObject>& reticle) = 0;
    virtual bool RemoveCustomReticle() = 0;
};

}  // namespace Host
