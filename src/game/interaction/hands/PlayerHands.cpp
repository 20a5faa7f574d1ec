/*
 * Answers questions about hands by asking the platform hub and the engine anew at each call, and
 * keeps no state of its own. An answer can therefore be empty at one call and filled at a later
 * one. The avatar lookups build on each other, from avatar to hand to fingers, and each passes an
 * empty result on.
 */
#include "game/interaction/hands/PlayerHands.h"

#include "engine/characters/AvatarController.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/player/avatar/EntityAvatarPart.h"
#include "engine/player/avatar/HandPoseController.h"
#include "host/base/Math.h"
#include "host/frame/Waits.h"
#include "host/interaction/ControllerInteractor.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

namespace Fennic::Solvane::Interaction::PlayerHands {

using Platform::VRPlatformManager;
using Velin::VelinManager;

Host::Task<> WaitForHubsAsync(Host::CancellationToken token) {
    // Both have to hold in the same check; a hub that was there earlier does not count.
    const auto areThere = [] { return VelinManager::IsExistAndInitialized() && VRPlatformManager::HasInstance(); };
    if (!areThere()) {
        co_await Host::WaitUntil(areThere, token);
    }
}

HandType SideOf(const Host::Ref<Host::Interactor>& interactor) {
    const auto& hub = VRPlatformManager::Instance();
    return hub ? hub->CheckInteractorHandType(interactor) : HandType::None;
}

std::array<Host::Ref<Host::Interactor>, 2> BothPalms() {
    const auto& hub = VRPlatformManager::Instance();
    return hub ? std::array{hub->LeftHandGrabInteractor(), hub->RightHandGrabInteractor()}
               : std::array<Host::Ref<Host::Interactor>, 2>();
}

bool HasMouse() {
    const auto platform = VRPlatformManager::Platform();
    // A missing platform counts as a mouse.
    return !platform || platform->IsHandInEye();
}

Host::Ref<Velin::EntityAvatarParent> CurrentAvatar() {
    return VelinManager::IsExistAndInitialized() ? VelinManager::Objects()->Avatars()->CurrentAvatar() : nullptr;
}

Host::Ref<Velin::EntityAvatarPart> SpawnedHand(HandType side) {
    const auto avatar = CurrentAvatar();
    const bool isOneHand = side == HandType::Left || side == HandType::Right;
    // The side is checked first, so `GetHand` never gets `None`.
    return avatar && avatar->IsSpawned() && isOneHand ? avatar->GetHand(side) : nullptr;
}

Host::Ref<Velin::HandPoseController> FingersOf(HandType side) {
    const auto hand = SpawnedHand(side);
    return hand ? hand->HandPoseController : nullptr;
}

Host::Ref<Host::Transform> PalmOf(const Host::Ref<Host::Interactor>& interactor) {
    return interactor ? interactor->GetAttachTransform(nullptr) : nullptr;
}

// Only the part along the forward axis counts, so sliding sideways over the surface changes
// nothing. Before the surface, the vector points against that axis.
glm::vec3 DepthBehind(const Host::Transform& surface, const Host::Transform& palm) {
    return Host::Project(palm.Position() - surface.Position(), surface.Forward());
}

void HoldBack(Velin::EntityAvatarPart& hand, const Host::Transform& palm, const Host::Transform& surface,
              const glm::vec3& depth) {
    // With a `depth` of 0.02 m along the forward axis and the palm at 0.05 m, the hand moves by
    // 0.03 m against that axis.
    hand.Place()->Translate(depth - DepthBehind(surface, palm), Host::Space::World);
}

void Vibrate(const Host::Ref<Host::Interactor>& interactor, const Host::HapticImpulse& impulse) {
    // Other kinds of interactor, and an empty one, are passed over silently.
    if (const auto hand = interactor.As<Host::ControllerInteractor>()) {
        hand->SendHapticImpulse(impulse.intensity, impulse.duration);
    }
}

}  // namespace Fennic::Solvane::Interaction::PlayerHands
