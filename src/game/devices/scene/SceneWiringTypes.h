// Registers the gauges, events, transform helpers and remote actions with which authors wire a scene.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterSceneWiringTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
