// Registers the components of this folder, so that content can name them.
#pragma once

namespace Host {

class TypeRegistry;

void RegisterPhysicsTypes(TypeRegistry& types);

}  // namespace Host
