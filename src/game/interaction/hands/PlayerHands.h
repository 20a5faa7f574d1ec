// Functions that find the player's hands and their avatar's, for controls and pose changers.
#pragma once

#include "host/frame/Task.h"
#include "host/interaction/Haptics.h"
#include "host/objects/Ref.h"
#include "platform/VRDefine.h"

#include <glm/vec3.hpp>

#include <array>

namespace Host {
class Interactor;
class Transform;
}  // namespace Host

namespace Fennic::Velin {
class EntityAvatarParent;
class EntityAvatarPart;
class HandPoseController;
}  // namespace Fennic::Velin

namespace Fennic::Solvane::Interaction::PlayerHands {

using HandType = Platform::VRDefine::HandType;

/// Completes once the engine is initialised and the platform hub exists, or immediately if they are ready.
Host::Task<> WaitForHubsAsync(Host::CancellationToken token);

/// Returns `Left` or `Right` for a hand of the player, and `None` for any other interactor or without a platform hub.
HandType SideOf(const Host::Ref<Host::Interactor>& interactor);

/// The interactors of the left and the right palm. Both are empty without a platform hub.
std::array<Host::Ref<Host::Interactor>, 2> BothPalms();

/// Whether the player has a mouse. His palm then touches whatever he points at, and presses only when he clicks.
bool HasMouse();

/// The current avatar, spawned or not; empty when there is none.
Host::Ref<Fennic::Velin::EntityAvatarParent> CurrentAvatar();

/// The avatar's left or right hand. Empty for other sides, and while no avatar is spawned.
Host::Ref<Fennic::Velin::EntityAvatarPart> SpawnedHand(HandType side);

/// The pose controller of that hand, in the same way.
Host::Ref<Fennic::Velin::HandPoseController> FingersOf(HandType side);

/// Where the interactor touches and holds things: its attach transform. Empty without an interactor.
Host::Ref<Host::Transform> PalmOf(const Host::Ref<Host::Interactor>& interactor);

/// Returns how far the palm lies behind a surface, as a world-space vector along the surface's forward axis.
glm::vec3 DepthBehind(const Host::Transform& surface, const Host::Transform& palm);

/// Keeps the avatar's hand from sinking into a surface: moves it back by as much as the palm lies deeper than `depth`.
/// The avatar places its hands anew in each frame, so call this in a late hook after that.
void HoldBack(Fennic::Velin::EntityAvatarPart& hand, const Host::Transform& palm, const Host::Transform& surface,
              const glm::vec3& depth);

/// Vibrates the interactor's controller, if it has one:
///
///     PlayerHands::Vibrate(hand, {.intensity = 0.5f, .duration = 0.1f});
void Vibrate(const Host::Ref<Host::Interactor>& interactor, const Host::HapticImpulse& impulse);

}  // namespace Fennic::Solvane::Interaction::PlayerHands
