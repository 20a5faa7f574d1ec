// Buttons, dials and cranks that load without complaint, and then cannot be worked. Copies of a template are checked
// with what their scene has changed.
#include "content/CheckAll.h"
#include "game/interaction/controls/CircularInteractable.h"
#include "game/interaction/controls/ClankIndicator.h"
#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/interaction/controls/PushInteractable.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Solvane::Interaction;
using CustomDirect::CustomDirectInteractable;

bool IsUnitBox(const Host::Interactable& zone) {
    const auto colliders = zone.Colliders();
    // Only the first collider counts. The test for an empty list must stay in front of the index.
    return !colliders.empty() && colliders[0]->Shape() == Host::ColliderShape::Box && colliders[0]->Size().z == 1;
}

// Like the other checks here, returns the first problem found, or null if there is none. `FieldOf`
// looks fields up by name and type at run time, so a field renamed in the game still compiles
// here, but then throws.
const char* FaultOfTouchButton(const CustomDirectInteractable& button) {
    using Zone = Host::Ref<Host::SimpleInteractable>;
    for (const char* field : {"m_hoverInteractable", "m_pressInteractable", "m_holdInteractable"}) {
        if (const Zone& zone = FieldOf<Zone>(button, field); !zone || !IsUnitBox(*zone)) {
            return "Each zone needs a box of depth 1, which the button scales.";
        }
    }
    const Host::InteractionLayers hold({"Hold"});
    const auto& detector = FieldOf<Host::Ref<HoverOnlyInteractor>>(button, "m_holdDetectInteractor");
    // The loop above has returned already if the hold zone is missing, so only the detector needs
    // a null test. Layers are compared for equality: "Hold" plus a second layer is a fault too.
    if (!detector || detector->GetInteractionLayers() != hold ||
        FieldOf<Zone>(button, "m_holdInteractable")->GetInteractionLayers() != hold) {
        return "The hold zone and its detector must lie on the interaction layer \"Hold\" alone.";
    }
    return FieldOf<Host::Ref<Host::SpriteVisual>>(button, "m_gageRenderer") ? nullptr : "It needs a gauge.";
}

const char* FaultOfPushButton(const PushInteractable& button) {
    const float trigger = FieldOf<float>(button, "m_triggerDepth");
    // The trigger depth may equal the maximum, but not the untrigger depth: 0.01, 0.02, 0.02
    // passes, and 0.02, 0.02, 0.03 does not.
    if (FieldOf<float>(button, "m_untriggerDepth") >= trigger || trigger > FieldOf<float>(button, "m_maxDepth")) {
        return "Its depths must rise from m_untriggerDepth over m_triggerDepth to m_maxDepth.";
    }
    if (FieldOf<PushInteractable::Axis>(button, "m_pushAxis") != PushInteractable::Axis::PositiveZ) {
        return "Hands push only along PositiveZ: turn the moving part's parent instead.";
    }
    return nullptr;
}

const char* FaultOfDial(const CircularInteractable& dial) {
    const int division = FieldOf<int>(dial, "m_division");
    // Testing for less than 1 first keeps the remainder from dividing by zero.
    if (division < 1 || 360 % division != 0) {
        return "m_division must be a divisor of 360.";
    }
    // The division is exact by now. With 12 divisions a step is 30, so an `m_allowedDeltaHalf` of
    // 30 or -30 passes and 15 does not.
    const bool canMove = 360 / division <= std::abs(FieldOf<int>(dial, "m_allowedDeltaHalf"));
    return canMove ? nullptr : "Its steps are larger than m_allowedDeltaHalf, so it never moves.";
}

const char* FaultOfCrank(const ClankIndicator& crank) {
    const auto& handle = FieldOf<Host::Ref<ClankInteractable>>(crank, "m_handle");
    // The handle is tested first, because both events are read through it.
    const bool isWired = handle && !handle->SelectEntered().Calls().empty() && !handle->SelectExited().Calls().empty();
    return isWired ? nullptr : "The select events of its handle must call SelectEnter and SelectExit.";
}

CONTENT_RULE(ControlsCanBeWorked) {
    // The parameter type of each function selects the class to check.
    CheckAll(content, FaultOfTouchButton);
    CheckAll(content, FaultOfPushButton);
    CheckAll(content, FaultOfDial);
    CheckAll(content, FaultOfCrank);
}

}  // namespace
}  // namespace ContentCheck
