#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

/// The player entity, his locomotion, and all that he can teleport onto.
void RegisterPlayerTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
