/*
 * Adds the scene, object, component and transform types to the given registry.
 */
#include "host/objects/ObjectTypes.h"

#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"

namespace Host {

void RegisterObjectTypes(TypeRegistry& types) {
    types.Add<Scene, SceneObject, Component, Transform>();
}

}  // namespace Host
