// Registers the components and assets of the choices, so that content can use them. GraphInteractionController.h is the
// place to begin in this folder.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterChoiceTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
