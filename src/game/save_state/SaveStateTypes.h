#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

/// Registers the classes of the chapter presets, so that content can use them.
void RegisterSaveStateTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
