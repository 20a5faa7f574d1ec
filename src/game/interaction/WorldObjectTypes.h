// Registers the types of world objects for content: `InteractableObject` with its guides, indicators and memories, and
// the small components in parts/.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterWorldObjectTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
