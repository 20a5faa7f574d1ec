/*
 * Adds the parameter, component, skin data, popup and UI classes for examining things to the type
 * registry that the caller passes in.
 */
#include "engine/player/examine/ExamineTypes.h"

#include "engine/player/examine/DataExamineSkinSet.h"
#include "engine/player/examine/EntityTempExamine.h"
#include "engine/player/examine/ObjExamineBox.h"
#include "engine/player/examine/ObjExamineReticle.h"
#include "engine/player/examine/ParamEntityInteractionExamine.h"
#include "engine/player/examine/UIExamineController.h"
#include "engine/player/examine/UIExaminePowerBar.h"
#include "engine/text/windows/UISkins.h"
#include "foundation/animation/BaseTweenHelper.h"
#include "host/animation/Constraints.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/PanelGroup.h"
#include "host/panel/PanelImage.h"
#include "host/panel/PanelRect.h"
#include "host/panel/TextVisual.h"
#include "host/physics/Collider.h"
#include "host/picture/visuals/SkinVisual.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Velin {

// Only the classes named in these calls are added, and `Add` takes several at once. A new class
// that content should use needs an entry here, and the header that defines it must be included
// above.
void RegisterExamineTypes(Host::TypeRegistry& types) {
    types.Add<ParamEntityInteractionExamine, EntityTempExamine>();
    types.Add<DataExamineSkinSet, ObjExamineReticle, ObjExamineBox>();
    types.Add<UIExamineController, UIExamineTextController, UIExaminePowerBar>();
}

}  // namespace Fennic::Velin
