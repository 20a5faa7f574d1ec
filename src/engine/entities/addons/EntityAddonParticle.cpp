/*
 * Applies play, stop and pause to a list of particle systems, which is either authored or gathered
 * from the scene object on awake. The three operations share `ForEach`, which skips empty entries.
 */
#include "engine/entities/addons/EntityAddonParticle.h"

#include "host/picture/particles/Particles.h"

namespace Fennic::Velin {

void BaseEntityAddonParticle::OnAwake() {
    // A list with only empty entries is not empty, so it prevents the search. Inactive objects are
    // included so that particles switched on later are controlled, too.
    if (m_particles.empty()) {
        const auto all = Self()->GetAllBelow<Host::Particles>(Host::Inactive::Include);
        m_particles.assign(all.begin(), all.end());
    }
}

void BaseEntityAddonParticle::PlayParticle() {
    ForEach([](Host::Particles& particles) { particles.PlayAll(); });
}

void BaseEntityAddonParticle::StopParticle() {
    ForEach([](Host::Particles& particles) {
        particles.StopAll();
        particles.ClearAll();
    });
}

void BaseEntityAddonParticle::PauseParticle() {
    ForEach([](Host::Particles& particles) { particles.PauseAll(); });
}

void BaseEntityAddonParticle::ForEach(void (*action)(Host::Particles&)) const {
    for (const auto& particles : m_particles) {
        if (particles) {
            action(*particles);
        }
    }
}

}  // namespace Fennic::Velin
