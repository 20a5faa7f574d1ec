// Registers the components of this folder, so that content can name them.
#pragma once

namespace Host {

class TypeRegistry;

void RegisterNavigationTypes(TypeRegistry& types);

}  // namespace Host
