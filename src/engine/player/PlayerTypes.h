#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

/// Registers the classes of the player entity, the locomotion and the teleport targets, so that content can use them.
void RegisterPlayerTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
