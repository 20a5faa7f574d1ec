#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

/// Registers the classes for examining things, so that content can use them.
void RegisterExamineTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
