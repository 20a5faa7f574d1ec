// The companion: her hub, her guidance zones, and all that has to do with patting a head.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterCompanionTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
