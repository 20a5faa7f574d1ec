// Registers the classes of the characters and their animation, so that content can use them.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterCharacterTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
