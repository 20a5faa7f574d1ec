/*
 * Adds the four concrete particle components to the type registry, so that scene data can name
 * them as "$type". `BasePointCacheTest` is not added, since it only serves as the base of two of
 * them.
 */
#include "effects/particles/ParticleTypes.h"

#include "effects/particles/ParticleEmittor.h"
#include "effects/particles/ParticleEmittorManager.h"
#include "effects/particles/PointCacheTest.h"
#include "engine/rendering/PointCacheAsset.h"
#include "host/animation/clips/ClipPlayer.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/materials/Material.h"
#include "host/picture/meshes/Mesh.h"
#include "host/picture/particles/Kernel.h"
#include "host/picture/particles/PointEffect.h"

namespace Fennic {

void RegisterParticleTypes(Host::TypeRegistry& types) {
    types.Add<PointCacheTest, ParticleFadeInTest, ParticleEmittor, ParticleEmittorManager>();
}

}  // namespace Fennic
