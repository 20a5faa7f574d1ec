#include "game/interaction/GameInteractionTypes.h"

#include "game/interaction/XRInteractionToolkitInstaller.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Solvane {

void RegisterGameInteractionTypes(Host::TypeRegistry& types) {
    types.Add<XRInteractionToolkitInstaller>();
}

}  // namespace Fennic::Solvane
