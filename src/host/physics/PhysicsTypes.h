#pragma once

namespace Host {

class TypeRegistry;

void RegisterPhysicsTypes(TypeRegistry& types);

}  // namespace Host
