// The townspeople: their forms, talks, talk marks, lists and spawner.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterNPCTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
