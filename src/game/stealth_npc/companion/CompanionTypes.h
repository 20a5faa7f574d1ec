// The companion who follows the player: her states and movement, the zones in which she leads the way, and patting
// heads (patting/). Begin with FollowerLily.h.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterCompanionTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
