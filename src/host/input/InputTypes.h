#pragma once

namespace Host {

class TypeRegistry;

void RegisterInputTypes(TypeRegistry& types);

}  // namespace Host
