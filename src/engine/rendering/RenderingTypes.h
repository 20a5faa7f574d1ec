// Registers the components and assets for fog, light, fades and vignettes, so that content can use them.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterRenderingTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
