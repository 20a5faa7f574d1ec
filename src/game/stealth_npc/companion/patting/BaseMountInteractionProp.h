// The base of props with which the player answers a general interaction by laying a hand on a character. A sequence
// spawns the prop, waits for its answer, and despawns it. Each spawn starts it over.
//
//     { "$type": "CommandEntitySpawn", "TargetEntities": [ { "Type": "Processor" } ] },
//     { "$type": "CommandInteractionGeneral" },
//     { "$type": "CommandLogicEndBlock" }
#pragma once

#include "game/devices/props/BaseHandProp.h"
#include "game/interaction/parts/SendIntaractorParams.h"

namespace Fennic::Velin {

class EntityAddonInteractionResultIndex;

class BaseMountInteractionProp : public BaseHandProp, public virtual Solvane::Interaction::IReceiveIntaractorParams {
    HOST_TYPE(BaseMountInteractionProp, BaseHandProp)

public:
    /// Both throw `NotImplementedException` unless a prop overrides them.
    void HoverEntered(Platform::VRDefine::HandType handType) override;
    void HoverExited(Platform::VRDefine::HandType handType) override;

protected:
    /// Ends the interaction with one of the addon's two answers. A success also counts as a pat.
    static void EndInteraction(EntityAddonInteractionResultIndex& result, bool isSuccess);
};

}  // namespace Fennic::Velin
