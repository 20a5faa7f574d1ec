// What turns a stealth run into a whole stage: sentries, lures and timers here; the pieces of a teaching stage in
// tutorial/; and the music, voices and exit of a stage with guards in guarded/.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane::Stealth {

void RegisterStageTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane::Stealth
