// World objects and hand guides that load without complaint, and then show nothing.
#include "content/CheckAll.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "game/interaction/guide/HandGuideProcessor.h"
#include "game/interaction/object/InteractableObject.h"
#include "host/physics/Body.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Solvane::Interaction::Guide;
using Fennic::InteractableObject::IndicationModule;
using Fennic::InteractableObject::InteractableObject;

// Returns the first fault found, or null if there is none. An object with two faults therefore
// shows the second only once the first is mended.
const char* FaultOfObject(const InteractableObject& object) {
    if (!object.Self()->Get<Host::Body>()) {
        return "It needs a Body.";
    }
    // An object without a renderer addon passes here, as does one that cannot indicate.
    if (object.CanIndicate() && object.EntityRenderer() && !object.EntityRenderer()->IsCloneMaterials()) {
        return "Its renderer addon has to copy its materials, or nothing glows.";
    }
    if (object.HasGuideInteraction() && !object.Self()->Get<HandGuideProcessor>()) {
        return "m_HasGuideInteraction needs a HandGuideProcessor on the same object.";
    }
    const auto& indication = FieldOf<IndicationModule>(object, "m_Indication");
    // The id matters only while the global indicator is switched on, so an id of 0 with the flag
    // off is no fault.
    if (FieldOf<bool>(indication, "m_CanGlobalIndicate") &&
        FieldOf<std::uint32_t>(indication, "m_GlobalIndicateId") == 0) {
        return "Global indicator ids begin at 1: the id 0 is current until a command sets one.";
    }
    return nullptr;
}

const char* FaultOfGuide(const HandGuideProcessor& guide) {
    // One bad surface condemns the guide, and an empty list passes.
    for (const GuideSurfaceSetting& surface : FieldOf<std::vector<GuideSurfaceSetting>>(guide, "m_settings")) {
        if (!surface.CheckLeft && !surface.CheckRight) {
            return "A surface counts only with CheckLeft or CheckRight.";
        }
        // Only a negative radius counts as missing, and only for a disc. A radius of 0 passes.
        if (surface.SurfaceType == GuideSurfaceType::PlaneCircle && surface.Plane_Radius < 0) {
            return "A disc needs its Plane_Radius.";
        }
    }
    return nullptr;
}

CONTENT_RULE(WorldObjectsCanShowThemselves) {
    CheckAll(content, FaultOfObject);
    CheckAll(content, FaultOfGuide);
}

}  // namespace
}  // namespace ContentCheck
