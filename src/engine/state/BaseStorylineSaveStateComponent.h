// How the story gets the state that belongs to one of its chapters. The game knows that state; the engine only knows
// whom to tell:
//
//     component->Controller()->OnChapterSelected(sequence);       // then start a game at that sequence
#pragma once

#include "host/objects/Component.h"

namespace Fennic::Velin {

class IStorylineSaveStateController {
public:
    virtual ~IStorylineSaveStateController() = default;

    /// The story goes on to the sequence.
    virtual void OnSequenceIndexChanged(int newSequence) = 0;

    /// The player wants to begin at the sequence.
    virtual void OnChapterSelected(int newSequence) = 0;
};

/// Stands in a scene, so that others find the controller there.
class BaseStorylineSaveStateComponent : public Host::Component {
    HOST_TYPE(BaseStorylineSaveStateComponent, Host::Component)

public:
    virtual IStorylineSaveStateController& Controller() const = 0;
};

}  // namespace Fennic::Velin
