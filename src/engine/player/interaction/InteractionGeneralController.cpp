/*
 * Turns a click on a registered trigger into the answer for the sequence. Continue takes the
 * focus, the trigger's request stream leads to OnTriggerClicked, and a flag in the parameter
 * decides whether the interaction pauses for a block or ends.
 */
#include "engine/player/interaction/InteractionGeneralController.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/BaseEntityProp.h"
#include "engine/player/interaction/VelinInteractionController.h"

namespace Fennic::Velin {

void InteractionGeneralController::Continue() {
    // Taking the focus during a hard skip would leave the sequence waiting for a click.
    const bool isSkipped = VelinManager::Sequence()->IsHardSkip();
    ChangeMode(isSkipped ? InteractionProcessMode::Disabled : InteractionProcessMode::Focused);
}

void InteractionGeneralController::ForcePausedForSequence(int index) {
    // The answer comes before the mode, since the mode change lets the waiting sequence go on and
    // read it.
    SetLastInteractedIndex(index);
    ForcePausedForSequence();
}

void InteractionGeneralController::OnTriggerRegistered(const Trigger& trigger) {
    WhileRegistered(trigger, trigger->InteractRequestedAsObservable(), [this, trigger] { OnTriggerClicked(trigger); });
}

void InteractionGeneralController::OnTriggerClicked(const Trigger& trigger) {
    const auto parameter = GetTriggerParameter(trigger);
    if (!parameter) {
        return;
    }
    if (parameter->IsProcessInternalSequenceOnInteract) {
        ForcePausedForSequence(parameter->Index);
    } else {
        ForceEnd(parameter->Index);
    }
}

void InteractionGeneralLoopEndComponent::CallVelinInteractionEnd() {
    // Without an index the previous answer stays, or -1 if there was none.
    VelinManager::Interaction()->General()->ForceEnd();
    if (m_entityProp) {
        m_entityProp->ForceSetVisible(false);
        m_entityProp->Despawn();
    }
}

}  // namespace Fennic::Velin
