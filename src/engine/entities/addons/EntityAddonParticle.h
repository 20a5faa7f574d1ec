// Plays, stops and pauses the particles of an entity. A reset stops them.
//
//     { "$type": "EntityAddonParticle", "m_particles": ["#sparks"] }
//
// Without `m_particles` it controls all particles on its scene object and below it.
#pragma once

#include "engine/entities/addons/BaseEntityAddon.h"

#include <vector>

namespace Host {
class Particles;
}

namespace Fennic::Velin {

/// The common base of `EntityAddonParticle` and `EntityAddonActionPartle`. Each operation also applies to the particles
/// below the listed ones.
class BaseEntityAddonParticle : public BaseEntityAddon {
    HOST_TYPE(BaseEntityAddonParticle, BaseEntityAddon, HOST_FIELD(m_particles), HOST_OPERATION(PlayParticle),
              HOST_OPERATION(StopParticle), HOST_OPERATION(PauseParticle))

public:
    void PlayParticle();

    /// Stops the emission, and removes the living particles.
    void StopParticle();

    void PauseParticle();

protected:
    void OnAwake() override;
    void OnEntityDestroyed() override {}

private:
    void ForEach(void (*action)(Host::Particles&)) const;

    std::vector<Host::Ref<Host::Particles>> m_particles;
};

class EntityAddonParticle final : public BaseEntityAddonParticle {
    HOST_TYPE(EntityAddonParticle, BaseEntityAddonParticle)

    void OnEntityReset() override { StopParticle(); }
};

}  // namespace Fennic::Velin
