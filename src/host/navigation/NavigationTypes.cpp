/*
 * Adds the walkable ground, its areas, the obstacles and the walkers to the registry that the
 * caller passes in.
 */
#include "host/navigation/NavigationTypes.h"

#include "host/navigation/PathObstacle.h"
#include "host/navigation/PathWalker.h"
#include "host/navigation/WalkableGround.h"
#include "host/objects/types/TypeRegistry.h"

namespace Host {

void RegisterNavigationTypes(TypeRegistry& types) {
    types.Add<WalkableGround, GroundArea, PathObstacle, PathWalker>();
}

}  // namespace Host
