// The walk and the turn that an entity was last told to make. A skip lets the next command begin before they are over,
// and that one ends them here. Commands add the component when they need it; it is never authored.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/SceneObject.h"
#include "host/tweens/Tween.h"

namespace Fennic::Velin {

class CommandedMovement final : public Host::Component {
    HOST_TYPE(CommandedMovement, Host::Component)

public:
    static Host::Ref<CommandedMovement> Of(Host::SceneObject& object) {
        const auto movement = object.Get<CommandedMovement>();
        return movement ? movement : object.Add<CommandedMovement>();
    }

    void StopTurning() {
        turn.Kill();
        unseenDegree = 0;
    }

    Host::Tween walk;
    Host::Tween turn;
    float unseenDegree = 0;  // of the turn that waits for the entity to fade out
};

}  // namespace Fennic::Velin
