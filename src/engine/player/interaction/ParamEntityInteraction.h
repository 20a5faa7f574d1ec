// The parameters with which a trigger is registered: the answer that it stands for, and how the player clicks it.
//
//     "InteractionParameter": { "Index": 1, "ColliderType": "Laser", "IsProcessInternalSequenceOnInteract": true }
#pragma once

#include "host/objects/types/Type.h"

namespace Fennic::Velin {

/// What counts as a click on a registered trigger.
HOST_ENUM(InteractionColliderType,
          None,           // no input; code calls `ForceInteract`
          Laser,          // a laser's click
          Proximity,      // the touch of a hand
          TouchAndClick,  // releasing the primary hand's trigger button while a hand touches it
          Release)        // no input, like `None`

class BaseParamEntityInteraction {
    HOST_TYPE(BaseParamEntityInteraction, void, HOST_FIELD(Index), HOST_FIELD(ColliderType),
              HOST_FIELD(IsProcessInternalSequenceOnInteract), HOST_FIELD(IsCustomClickTrigger))

public:
    virtual ~BaseParamEntityInteraction() = default;

    /// The answer that a click gives. Each index can belong to only one trigger of a controller.
    int Index = 0;

    InteractionColliderType ColliderType = InteractionColliderType::None;

    /// Whether a click makes the sequence play the block of its interaction command.
    bool IsProcessInternalSequenceOnInteract = false;

    /// Whether a click is only reported to listeners. One of them then has to call `ForceInteract` to give the answer.
    bool IsCustomClickTrigger = false;
};

class ParamEntityInteractionGeneral final : public BaseParamEntityInteraction {
    HOST_TYPE(ParamEntityInteractionGeneral, BaseParamEntityInteraction)
};

}  // namespace Fennic::Velin
