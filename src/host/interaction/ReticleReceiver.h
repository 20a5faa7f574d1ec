// An interface for components that show a reticle where a hand points. It replaces the reticle temporarily.
#pragma once

#include "host/objects/Ref.h"

namespace Host {

class SceneObject;

class ReticleReceiver {
public:
    virtual ~ReticleReceiver() = default;

    /// Both return whether they have changed the reticle.
    virtual bool AttachCustomReticle(const Ref<SceneObject>& reticle) = 0;
    virtual bool RemoveCustomReticle() = 0;
};

}  // namespace Host
