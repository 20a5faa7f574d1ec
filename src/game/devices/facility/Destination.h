// A ring that marks where the player is to go, and lays itself onto the floor below it:
//
//     {"$type": "Destination", "Ring": "#ring", "RingHeight": 0.02, "IsPositionFix": true}
//
// It looks for the floor at its start, whenever it is enabled, and when a normal sequence begins.
#pragma once

#include "host/objects/Component.h"

namespace Fennic::Solvane {

class Destination final : public Host::Component {
    HOST_TYPE(Destination, Host::Component, HOST_FIELD(Ring), HOST_FIELD(RingHeight), HOST_FIELD(IsPositionFix),
              HOST_OPERATION(FixPosition))

public:
    /// Moves the object so that its ring lies on the nearest surface of the layer "Environment", from 1 m above it to
    /// 2 m below. Without one it stays.
    void FixPosition();

    Host::Ref<Host::SceneObject> Ring;
    float RingHeight = 0;        // metres above the floor
    bool IsPositionFix = false;  // without it the object never moves

protected:
    void OnEnabled() override { FixPosition(); }
    void OnStarted() override;
};

}  // namespace Fennic::Solvane
