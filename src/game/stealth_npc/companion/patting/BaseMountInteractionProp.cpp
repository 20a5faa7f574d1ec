/*
 * Turns the outcome of a hand interaction into one of two calls on the result addon. The hover
 * callbacks here throw, so a prop that can be hovered has to override both of them.
 */
#include "game/stealth_npc/companion/patting/BaseMountInteractionProp.h"

#include "engine/entities/addons/EntityAddonInteractionResultIndex.h"
#include "game/stealth_npc/companion/CompanionStory.h"
#include "host/base/Errors.h"

namespace Fennic::Velin {

void BaseMountInteractionProp::HoverEntered(Platform::VRDefine::HandType /*handType*/) {
    throw Host::NotImplementedException("This prop does not answer to hovering hands.");
}

void BaseMountInteractionProp::HoverExited(Platform::VRDefine::HandType /*handType*/) {
    throw Host::NotImplementedException("This prop does not answer to hovering hands.");
}

void BaseMountInteractionProp::EndInteraction(EntityAddonInteractionResultIndex& result, bool isSuccess) {
    if (isSuccess) {
        // Counted before the addon is told, so the pat is already included when the result goes
        // out.
        Solvane::Lily::Story::CountPat();
        result.OnInteraction();
    } else {
        result.OnFailedInteraction();
    }
}

}  // namespace Fennic::Velin
