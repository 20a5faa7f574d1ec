#pragma once

namespace Host {

class TypeRegistry;

void RegisterInputTypes(TypeRegistry& types);

/// Lets content have sheets of actions as assets.
void RegisterInputLoaders();

}  // namespace Host
