// What a trigger is registered with: the answer that it stands for, and how the player gives it.
//
//     "InteractionParameter": { "Index": 1, "ColliderType": "Laser", "IsProcessInternalSequenceOnInteract": true }
#pragma once

#include "host/objects/types/Type.h"

namespace Fennic::Velin {

/// What counts as a click on a registered trigger.
HOST_ENUM(InteractionColliderType,
          None,           // nothing: code calls `ForceInteract`
          Laser,          // a laser's click
          Proximity,      // the touch of a hand
          TouchAndClick,  // letting go of the primary hand's trigger button while a hand touches it
          Release)        // nothing, as for `None`

class BaseParamEntityInteraction {
    HOST_TYPE(BaseParamEntityInteraction, void, HOST_FIELD(Index), HOST_FIELD(ColliderType),
              HOST_FIELD(IsProcessInternalSequenceOnInteract), HOST_FIELD(IsCustomClickTrigger))

public:
    virtual ~BaseParamEntityInteraction() = default;

    /// The answer that a click gives. A controller has one trigger for each index.
    int Index = 0;

    InteractionColliderType ColliderType = InteractionColliderType::None;

    /// Whether a click lets the sequence play the block of its interaction command.
    bool IsProcessInternalSequenceOnInteract = false;

    /// Whether a click is only told to listeners, one of whom then has to call `ForceInteract`.
    bool IsCustomClickTrigger = false;
};

class ParamEntityInteractionGeneral final : public BaseParamEntityInteraction {
    HOST_TYPE(ParamEntityInteractionGeneral, BaseParamEntityInteraction)
};

}  // namespace Fennic::Velin
