#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterLocalizationTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
