// Registers the types of the story's state under their names, so that content can use them.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterStateTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
