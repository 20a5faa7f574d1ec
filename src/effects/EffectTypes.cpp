#include "effects/EffectTypes.h"

#include "effects/particles/ParticleTypes.h"
#include "effects/shading/ShadingTypes.h"

namespace Fennic {

void RegisterEffectTypes(Host::TypeRegistry& types) {
    RegisterShadingTypes(types);
    RegisterParticleTypes(types);
}

}  // namespace Fennic
