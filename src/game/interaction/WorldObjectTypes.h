// Makes world objects known to content, with their guides, indicators, memories and small parts.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterWorldObjectTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
