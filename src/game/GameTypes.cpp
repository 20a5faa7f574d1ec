#include "game/GameTypes.h"

#include "game/save_state/SaveStateTypes.h"
#include "game/visit/VisitTypes.h"

namespace Fennic::Solvane {

void RegisterGameTypes(Host::TypeRegistry& types) {
    RegisterSaveStateTypes(types);
    RegisterVisitTypes(types);
}

}  // namespace Fennic::Solvane
