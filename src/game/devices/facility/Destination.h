// A ring that marks where the player should go, and places itself on the floor below it:
//
//     {"$type": "Destination", "Ring": "#ring", "RingHeight": 0.02, "IsPositionFix": true}
//
// It searches for the floor when it starts, whenever it is enabled, and when a normal sequence begins.
#pragma once

#include "host/objects/Component.h"

namespace Fennic::Solvane {

class Destination final : public Host::Component {
    HOST_TYPE(Destination, Host::Component, HOST_FIELD(Ring), HOST_FIELD(RingHeight), HOST_FIELD(IsPositionFix),
              HOST_OPERATION(FixPosition))

public:
    /// Moves the object so that its ring lies on the nearest surface of the layer "Environment". Searches from 1 m
    /// above the object to 2 m below it. Without a surface the object does not move.
    void FixPosition();

    Host::Ref<Host::SceneObject> Ring;
    float RingHeight = 0;        // metres above the floor
    bool IsPositionFix = false;  // if false, the object never moves

protected:
    void OnEnabled() override { FixPosition(); }
    void OnStarted() override;
};

}  // namespace Fennic::Solvane
