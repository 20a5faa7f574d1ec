#include "host/input/InputTypes.h"

#include "host/input/ActionSheetSwitch.h"
#include "host/objects/TypeRegistry.h"

namespace Host {

void RegisterInputTypes(TypeRegistry& types) {
    types.Add<ActionSheetSwitch>();
}

}  // namespace Host
