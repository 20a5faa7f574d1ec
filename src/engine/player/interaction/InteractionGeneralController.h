// Offers the player some things in the scene, and waits until he clicks one. Its index is the sequence's answer:
//
//     const auto& general = VelinManager::Interaction()->General();
//     general->RegisterEntity(trigger, parameter);    // for each thing
//     general->Continue();                            // until a click, or until somebody calls ForceEnd(index)
//
// A click ends the interaction, or pauses it for the sequence's block if the thing's parameter asks for that.
#pragma once

#include "engine/player/interaction/BaseInteractionController.h"

namespace Fennic::Velin {

class EntityProp;

class InteractionGeneralController final : public BaseInteractionControllerOf<ParamEntityInteractionGeneral> {
public:
    void Continue() override;

    /// Lets the sequence play its block, with the last answer or with this one.
    void ForcePausedForSequence() { ChangeMode(InteractionProcessMode::PausedForSequence); }
    void ForcePausedForSequence(int index);

    /// Changes the answer, and leaves the mode as it is.
    void ForceSetIndex(int index) { SetLastInteractedIndex(index); }

    /// Answers with the trigger's index, in whatever mode. Ignores a trigger without a general parameter.
    void OnTriggerClicked(const Trigger& trigger);

private:
    void OnTriggerRegistered(const Trigger& trigger) override;
};

/// Lets an event of the scene end the general interaction.
class InteractionGeneralLoopEndComponent final : public Host::Component {
    HOST_TYPE(InteractionGeneralLoopEndComponent, Host::Component, HOST_FIELD(m_entityProp),
              HOST_OPERATION(CallVelinInteractionEnd))

public:
    /// Ends the interaction, and takes the prop away at once if there is one.
    void CallVelinInteractionEnd();

private:
    Host::Ref<EntityProp> m_entityProp;
};

}  // namespace Fennic::Velin
