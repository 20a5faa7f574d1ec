/*
 * Reports the avatar, the parent of each palm and the things the palms have selected to the
 * picture, late in each frame. Nothing is stored between frames, so a new avatar or another held
 * thing is picked up without any event.
 */
#include "game/interaction/hands/HandsInSight.h"

#include "engine/player/avatar/EntityAvatarParent.h"
#include "game/interaction/hands/PlayerHands.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/Interactor.h"
#include "host/picture/Picture.h"

namespace Fennic::Solvane::Interaction {

void HandsInSight::OnLateFrame() {
    if (const auto avatar = PlayerHands::CurrentAvatar()) {
        Host::Picture::KeepInSight(avatar->Self());
    }
    for (const Host::Ref<Host::Interactor>& palm : PlayerHands::BothPalms()) {
        if (palm) {
            Host::Picture::KeepInSight(palm->Place()->Parent()->Self());  // with the devices on his wrist
            for (const Host::Ref<Host::Interactable>& thing : palm->Selected()) {
                Host::Picture::KeepInSight(thing->Self());
            }
        }
    }
}

}  // namespace Fennic::Solvane::Interaction
