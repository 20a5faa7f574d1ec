// Makes the classes of the characters and their animation known to content.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterCharacterTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
