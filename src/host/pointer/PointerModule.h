// The base class of components that move pointers and send their events. Only one module works at a time: of all active
// and enabled ones, the one that was enabled first.
#pragma once

#include "host/objects/Component.h"

namespace Host {

class PointerModule : public Component {
    HOST_TYPE(PointerModule, Component, HOST_ORDER(-20))

public:
    /// Called once a frame, after the hands have moved and before the frame hooks of other components.
    virtual void Process() = 0;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() final;
};

}  // namespace Host
