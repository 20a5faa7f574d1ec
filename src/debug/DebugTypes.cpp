#include "debug/DebugTypes.h"

#include "debug/tools/TitleTest.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/TextVisual.h"
#include "sound/placed/FNSRegion.h"

namespace Fennic::Solvane {

void RegisterDebugTypes(Host::TypeRegistry& types) {
    types.Add<TitleTest, TitleButton>();
}

}  // namespace Fennic::Solvane
