// The types of the pattern game that content can name.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterPatternGameTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
