// The townspeople. A spawner places them from a list. They show as fish or as figures, and the player talks to them
// through a mark that floats before them. Begin with NPCSpawner.h and NPCTalkProcessor.h.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterNPCTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
