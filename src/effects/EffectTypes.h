// Visual effects above the scenario engine: flocks (boids/), ambient particles (particles/), light and filters over the
// whole scene (shading/, flare/), and the moods of dream scenes (scenes/). Timelines, clips and authored events animate
// materials through tracks/ and proxies/, and sequences control all this through commands/. instancing/ is what flocks
// and particles draw with. Begin with boids/BoidSchool.h.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic {

/// Registers the types of all folders of `effects/`.
void RegisterEffectTypes(Host::TypeRegistry& types);

}  // namespace Fennic
