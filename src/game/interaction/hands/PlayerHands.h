// What controls and pose changers need to know of the player's hands.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Ref.h"
#include "platform/VRDefine.h"

namespace Host {
class Interactor;
}

namespace Fennic::Velin {
class EntityAvatarParent;
class EntityAvatarPart;
}  // namespace Fennic::Velin

namespace Fennic::Solvane::Interaction::PlayerHands {

using HandType = Platform::VRDefine::HandType;

/// Ends once the engine is initialised and the platform hub exists; inside the call if they are there.
Host::Task<> WaitForHubsAsync(Host::CancellationToken token);

/// `Left` or `Right` for a hand of the player, and `None` for any other interactor or without a platform hub.
HandType SideOf(const Host::Ref<Host::Interactor>& interactor);

/// The current avatar, spawned or not; empty when there is none.
Host::Ref<Fennic::Velin::EntityAvatarParent> CurrentAvatar();

/// The avatar's left or right hand. Empty for other sides, and while no avatar is spawned.
Host::Ref<Fennic::Velin::EntityAvatarPart> SpawnedHand(HandType side);

/// Vibrates the interactor's controller, if it has one, with an amplitude from 0 to 1.
void Vibrate(const Host::Ref<Host::Interactor>& interactor, float amplitude, float seconds);

}  // namespace Fennic::Solvane::Interaction::PlayerHands
