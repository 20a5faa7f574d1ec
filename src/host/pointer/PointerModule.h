// Moves pointers and sends their events. Of all that are active and enabled the first one works: once a frame, after
// the hands have moved and before everything else.
#pragma once

#include "host/objects/Component.h"

namespace Host {

class PointerModule : public Component {
    HOST_TYPE(PointerModule, Component, HOST_ORDER(-20))

public:
    virtual void Process() = 0;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() final;
};

}  // namespace Host
