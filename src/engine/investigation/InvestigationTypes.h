#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterInvestigationTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
