// The parts from which stealth stages are built: sentries, lures and timers in this folder; the special parts of the
// teaching stage in tutorial/; and the music, voices and exit of a stage with guards in guarded/.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane::Stealth {

void RegisterStageTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane::Stealth
