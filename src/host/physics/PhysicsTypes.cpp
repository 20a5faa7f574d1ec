/*
 * Adds the collider, the body and the capsule mover to the given registry, and keeps no state
 * itself.
 */
#include "host/physics/PhysicsTypes.h"

#include "host/objects/types/TypeRegistry.h"
#include "host/physics/Body.h"
#include "host/physics/CapsuleMover.h"
#include "host/physics/Collider.h"
#include "host/picture/meshes/Mesh.h"

namespace Host {

void RegisterPhysicsTypes(TypeRegistry& types) {
    types.Add<Collider, Body, CapsuleMover>();
}

}  // namespace Host
