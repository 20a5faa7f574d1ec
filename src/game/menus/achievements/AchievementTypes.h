#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterAchievementTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
