#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

/// The types of all parts of the scenario engine.
void RegisterEngineTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
