/*
 * Declares the registration function; a forward declaration of the registry is enough here.
 */
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterVisitTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
