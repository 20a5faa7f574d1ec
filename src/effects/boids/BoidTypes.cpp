/*
 * Enters the boid effect's types into the registry it is given: schools with their manager,
 * snapshots and feeds, then the grouping, sound and selection components, then the creatures. It
 * keeps no state, and the grouping into three calls carries no meaning.
 */
#include "effects/boids/BoidTypes.h"

#include "effects/boids/BoidSchool.h"
#include "effects/boids/BoidSnapShot.h"
#include "effects/boids/BoidSoundSource.h"
#include "effects/boids/BoidsManager.h"
#include "effects/boids/Creatures.h"
#include "effects/boids/Leader.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/materials/Material.h"
#include "host/picture/meshes/Mesh.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::Boids {

void RegisterBoidTypes(Host::TypeRegistry& types) {
    types.Add<BoidsManager, BoidSchool, BoidSnapShot, GlobalBoidsFeed, Leader>();
    types.Add<BoidGroup, BoidSoundSource, TownDreamBoidsSelecter>();
    types.Add<JellyFish, Kamome, Kani>();
}

}  // namespace Fennic::Solvane::Boids
