// Lets the player click one of several things in the scene. The index of the clicked thing is the answer for the
// sequence:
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

    /// Pauses the interaction so that the sequence plays its block, with the last answer or with `index`.
    void ForcePausedForSequence() { ChangeMode(InteractionProcessMode::PausedForSequence); }
    void ForcePausedForSequence(int index);

    /// Changes the answer without changing the mode.
    void ForceSetIndex(int index) { SetLastInteractedIndex(index); }

    /// Gives the trigger's index as the answer, in any mode. Ignores a trigger without a
    /// `ParamEntityInteractionGeneral`.
    void OnTriggerClicked(const Trigger& trigger);

private:
    void OnTriggerRegistered(const Trigger& trigger) override;
};

/// Lets an authored event end the general interaction.
class InteractionGeneralLoopEndComponent final : public Host::Component {
    HOST_TYPE(InteractionGeneralLoopEndComponent, Host::Component, HOST_FIELD(m_entityProp),
              HOST_OPERATION(CallVelinInteractionEnd))

public:
    /// Ends the interaction, and removes `m_entityProp` at once if it is set.
    void CallVelinInteractionEnd();

private:
    Host::Ref<EntityProp> m_entityProp;
};

}  // namespace Fennic::Velin
