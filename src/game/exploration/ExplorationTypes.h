// This folder has what the player uses to explore the world: the memory dive (dive/), the extended dream (dream/),
// psychometry (psychometry/), and the signs and notices of the visor (visor/). Begin with dive/MemoryDiveManager.h,
// dream/ExtendedDreamSystem.h and psychometry/PsychometryBases.h.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

/// Registers the components and assets of this folder, so that content can use them.
void RegisterExplorationTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
