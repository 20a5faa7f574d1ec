#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

/// Registers the components and assets of the pattern game, so that content can use them.
void RegisterPatternGameTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
