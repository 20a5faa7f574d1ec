/*
 * Passes one type registry to the register function of each group of effects in turn, and keeps
 * nothing itself. A new group takes part only once its own function is added to this list.
 */
#include "effects/EffectTypes.h"

#include "effects/boids/BoidTypes.h"
#include "effects/commands/EffectCommandTypes.h"
#include "effects/flare/FlareTypes.h"
#include "effects/particles/ParticleTypes.h"
#include "effects/proxies/ProxyTypes.h"
#include "effects/scenes/SceneEffectTypes.h"
#include "effects/shading/ShadingTypes.h"
#include "effects/tracks/TrackTypes.h"

namespace Fennic {

void RegisterEffectTypes(Host::TypeRegistry& types) {
    RegisterShadingTypes(types);
    RegisterParticleTypes(types);
    RegisterTrackTypes(types);
    RegisterProxyTypes(types);
    RegisterFlareTypes(types);
    RegisterSceneEffectTypes(types);
    Solvane::Boids::RegisterBoidTypes(types);
    RegisterEffectCommandTypes(types);
}

}  // namespace Fennic
