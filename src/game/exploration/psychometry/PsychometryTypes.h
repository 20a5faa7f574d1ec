#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

/// Registers the components of psychometry, so that content can use them.
void RegisterPsychometryTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
