#include "host/panel/PanelTypes.h"

#include "host/objects/TypeRegistry.h"
#include "host/panel/PanelGroup.h"
#include "host/panel/PanelRect.h"
#include "host/panel/TextVisual.h"

namespace Host {

void RegisterPanelTypes(TypeRegistry& types) {
    types.Add<Font, TextVisual, PanelElement, PanelGroup, PanelRect>();
}

}  // namespace Host
