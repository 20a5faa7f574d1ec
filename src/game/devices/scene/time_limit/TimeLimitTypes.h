// Registers the time limits and the countdown panel for content.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterTimeLimitTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
