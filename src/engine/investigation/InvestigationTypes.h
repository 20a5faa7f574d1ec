#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

/// Registers the tables of the investigation, so that content can use them.
void RegisterInvestigationTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
