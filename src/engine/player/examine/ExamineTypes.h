#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterExamineTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
