// The gauges, events and transform helpers with which authors wire a scene.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterSceneWiringTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
