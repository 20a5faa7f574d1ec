/*
 * Adds the types of texts, panels and widgets to the registry that it is given.
 */
#include "host/panel/PanelTypes.h"

#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/Button.h"
#include "host/panel/DropDown.h"
#include "host/panel/Panel.h"
#include "host/panel/PanelGroup.h"
#include "host/panel/PanelImage.h"
#include "host/panel/PanelRect.h"
#include "host/panel/PanelStack.h"
#include "host/panel/ScrollArea.h"
#include "host/panel/Slider.h"
#include "host/panel/TextReveal.h"
#include "host/panel/TextVisual.h"
#include "host/panel/Toggle.h"
#include "host/picture/Camera.h"

namespace Host {

// A new type of this module has to be listed here before content can name it. Abstract bases such
// as a widget's stand beside the types that build on them.
void RegisterPanelTypes(TypeRegistry& types) {
    types.Add<Font, TextVisual, TextReveal>();
    types.Add<Panel, PanelElement, PanelImage, PanelGroup, PanelRect, PanelStack>();
    types.Add<Widget, Button, Toggle, ToggleGroup, Slider, DropDown, ScrollArea>();
}

}  // namespace Host
