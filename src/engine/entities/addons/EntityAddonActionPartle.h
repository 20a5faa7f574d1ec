// Plays, stops and pauses particles on the first three actions of the `EntityAddonActions` beside it:
//
//     {"$type": "EntityAddonActions", "_actionNames": ["Play", "Stop", "Pause"]},
//     {"$type": "EntityAddonActionPartle", "m_particles": ["#sparks"]}
//
// Without a list it takes all particles of its object and below.
#pragma once

#include "engine/entities/addons/EntityAddonParticle.h"

namespace Fennic::Velin {

class EntityAddonActionPartle final : public BaseEntityAddonParticle {
    HOST_TYPE(EntityAddonActionPartle, BaseEntityAddonParticle)

public:
    /// The action indices that it answers. `Stop` also removes the living particles.
    HOST_INNER_ENUM(ActionTypes, Play, Stop, Pause, Count)

protected:
    /// Throws `MissingComponentException` when the object has no `EntityAddonActions`.
    void OnAwake() override;
    void OnEntityReset() override {}

private:
    void OnAction(ActionTypes action);
};

}  // namespace Fennic::Velin
