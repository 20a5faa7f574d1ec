// Plays, stops and pauses particles on the first three actions of the `EntityAddonActions` beside it:
//
//     {"$type": "EntityAddonActions", "_actionNames": ["Play", "Stop", "Pause"]},
//     {"$type": "EntityAddonActionPartle", "m_particles": ["#sparks"]}
//
// Without `m_particles` it controls all particles on its scene object and below it.
#pragma once

#include "engine/entities/addons/EntityAddonParticle.h"

namespace Fennic::Velin {

class EntityAddonActionPartle final : public BaseEntityAddonParticle {
    HOST_TYPE(EntityAddonActionPartle, BaseEntityAddonParticle)

public:
    /// The indices of the actions that it handles. `Stop` also removes the living particles.
    HOST_INNER_ENUM(ActionTypes, Play, Stop, Pause, Count)

protected:
    /// Throws `MissingComponentException` when the object has no `EntityAddonActions`.
    void OnAwake() override;
    void OnEntityReset() override {}

private:
    void OnAction(ActionTypes action);
};

}  // namespace Fennic::Velin
