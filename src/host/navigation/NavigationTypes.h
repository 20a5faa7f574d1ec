#pragma once

namespace Host {

class TypeRegistry;

void RegisterNavigationTypes(TypeRegistry& types);

}  // namespace Host
