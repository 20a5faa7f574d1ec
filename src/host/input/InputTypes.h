#pragma once

namespace Host {

class TypeRegistry;

void RegisterInputTypes(TypeRegistry& types);

/// Lets `Assets` load action sheets.
void RegisterInputLoaders();

}  // namespace Host
