// Registers the components and assets of localization, so that content can use them.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterLocalizationTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
