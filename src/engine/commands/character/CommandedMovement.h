// Holds the walk and the turn that a command last started on an entity. After a skip the next command can begin while
// they still run, and ends them through this component. Commands add it when they need it; it is never authored.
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
    float unseenDegree = 0;  // the angle of the turn that waits until the entity has faded out
};

}  // namespace Fennic::Velin
