/*
 * Carries out the debug commands on the running game through `VelinManager`, and keeps no state of
 * its own. The sequence commands set a mode or request a cancellation, while
 * `ForceEndInteractions` answers whatever interaction holds up the sequence. The functions do not
 * check that the engine is ready, so callers must, as `DebugInputResolver` does.
 */
#include "debug/input/VelinDebugProcessor.h"

#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/BaseEntity.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/interaction/InteractionGeneralController.h"
#include "engine/player/interaction/InteractionTrigger.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Velin::VelinDebug::VelinDebugProcessor {
namespace {

void EndIfWaiting(BaseInteractionTriggerController& controller, int index) {
    if (controller.IsStopSequence()) {
        controller.ForceEnd(index);
    }
}

}  // namespace

void PerformSkipOneWait() {
    VelinManager::Sequence()->RequestForceCancelWait();
}

void PerformSequenceFastForward(bool isOn) {
    VelinManager::Sequence()->SetPlayerForwardMode(isOn ? PlayerForwardType::FastForward : PlayerForwardType::Normal);
}

void PerformSequenceHardSkip() {
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::HardSkip);
}

bool IsAnyInteractionStopSequence() {
    const auto& interaction = VelinManager::Interaction();
    return interaction->General()->IsStopSequence() || interaction->Examine()->IsStopSequence();
}

void ForceEndInteractions(int index) {
    auto triggers = Host::SceneObject::FindAll<InteractionTrigger>();
    // A trigger without a parameter has no index to compare, so it is dropped before `Index` is
    // read.
    std::erase_if(triggers,
                  [index](const auto& each) { return !each->Parameter() || each->Parameter()->Index != index; });
    for (const auto& trigger : triggers) {
        // Tested anew for each trigger, since an earlier one may have ended the wait or destroyed
        // this one. If two triggers have index 2 and the first ends the wait, the second is left
        // alone.
        if (trigger && IsAnyInteractionStopSequence()) {
            trigger->ForceInteract();
        }
    }
    // Comes after the triggers, so a controller is ended directly only if it still waits.
    EndIfWaiting(*VelinManager::Interaction()->General(), index);
    EndIfWaiting(*VelinManager::Interaction()->Examine(), index);
}

void SetMainActionActive(bool isOn) {
    VelinManager::Inputs()->SetButtonActive(VelinInput::TargetHandType::Right, VelinInput::ButtonType::Trigger, isOn);
}

std::string GetTriggerName(const InteractionTrigger& trigger) {
    return trigger.ParentEntity() ? trigger.ParentEntity()->ObjectName() : trigger.ObjectName();
}

}  // namespace Fennic::Velin::VelinDebug::VelinDebugProcessor
