// Registers the components and assets of the achievements, so that content can use them.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterAchievementTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
