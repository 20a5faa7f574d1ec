#include "game/GameTypes.h"

#include "game/save_state/SaveStateTypes.h"

namespace Fennic::Solvane {

void RegisterGameTypes(Host::TypeRegistry& types) {
    RegisterSaveStateTypes(types);
}

}  // namespace Fennic::Solvane
