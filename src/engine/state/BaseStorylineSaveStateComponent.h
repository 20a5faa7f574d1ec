// Prepares the story's switches and variables for the chapter at which the player begins. The game implements the
// controller; the engine only notifies it:
//
//     component->Controller()->OnChapterSelected(sequence);       // then start a game at that sequence
#pragma once

#include "host/objects/Component.h"

namespace Fennic::Velin {

class IStorylineSaveStateController {
public:
    virtual ~IStorylineSaveStateController() = default;

    /// Called when the story goes on to the sequence.
    virtual void OnSequenceIndexChanged(int newSequence) = 0;

    /// Called when the player chooses to begin at the sequence.
    virtual void OnChapterSelected(int newSequence) = 0;
};

/// The component of a scene through which others find the controller.
class BaseStorylineSaveStateComponent : public Host::Component {
    HOST_TYPE(BaseStorylineSaveStateComponent, Host::Component)

public:
    virtual IStorylineSaveStateController& Controller() const = 0;
};

}  // namespace Fennic::Velin
