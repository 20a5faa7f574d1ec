#pragma once

namespace Host {

class TypeRegistry;

void RegisterObjectTypes(TypeRegistry& types);

}  // namespace Host
