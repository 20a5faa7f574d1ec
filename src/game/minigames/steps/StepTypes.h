#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

/// Registers the step machines and the prologue's case, so that content can use them.
void RegisterStepTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
