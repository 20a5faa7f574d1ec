#include "effects/particles/ParticleTypes.h"

#include "effects/particles/PointCacheTest.h"
#include "engine/rendering/PointCacheAsset.h"
#include "host/animation/clips/ClipPlayer.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/particles/Kernel.h"
#include "host/picture/particles/PointEffect.h"

namespace Fennic {

void RegisterParticleTypes(Host::TypeRegistry& types) {
    types.Add<PointCacheTest, ParticleFadeInTest>();
}

}  // namespace Fennic
