/*
 * Blends a hand into a pose by its distance, then takes over its wrist until the spawn ends.
 * OnSpawnBegun collects the pose controllers of the accepted hands, and OnEntityUpdate sets their
 * weights as long as `target` is empty. The first valid touch leads to Take, which fills `target`;
 * from then on the blending rests and OnLateFrame moves the wrist. OnSpawnEnded takes back the
 * weights and the position.
 */
#include "game/devices/props/ADVHandAnchorProp.h"

#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/player/avatar/HandPoseController.h"
#include "engine/player/interaction/InteractionGeneralController.h"
#include "game/interaction/hands/PlayerHands.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/physics/Collider.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

namespace Fennic::Velin::Props::ADV {
namespace {

constexpr float HeldPoseWeight = 0.995f;  // more than any gesture or touched thing asks for

}  // namespace

bool ADVHandAnchorProp::IsMatchHandType(Side origin, Side target) {
    return (target == Side::Left || target == Side::Right) && (origin == target || origin == Side::Both);
}

void ADVHandAnchorProp::OnSpawnBegun() {
    const auto avatar = Solvane::Interaction::PlayerHands::CurrentAvatar();
    for (const Side hand : {Side::Right, Side::Left}) {
        if (avatar && IsMatchHandType(handType, hand)) {
            controllers.push_back(avatar->GetHand(hand)->HandPoseController);
        }
    }
    myCollider->SetEnabled(true);
    // The first touch that counts is final. The conditions come before Take(1), so a hand that is
    // not accepted, or one that enters while the sequence runs, does not use it up.
    WhileSpawned(myCollider->EnteredAsObservable()
                     .Select(HandOf)
                     .Where([this](Side hand) { return ControllerOf(hand) && General().IsStopSequence(); })
                     .Take(1)
                     .DelayFrames(1)
                     .Subscribe([this](Side hand) { Take(hand); }));
}

void ADVHandAnchorProp::OnSpawnEnded() {
    if (myCollider) {
        myCollider->SetEnabled(false);
    }
    ClearPoses();
    controllers.clear();
    // Emptying `target` also stops OnLateFrame from moving the wrist again. If no hand was taken,
    // there is no position to restore.
    if (const auto wrist = std::exchange(target, nullptr)) {
        wrist->SetLocalPosition(avatarHandLocalPos);
    }
}

Host::Ref<HandPoseController> ADVHandAnchorProp::ControllerOf(Side hand) const {
    const auto found =
        std::ranges::find_if(controllers, [hand](const auto& each) { return each && each->HandType == hand; });
    return found != controllers.end() ? *found : nullptr;
}

void ADVHandAnchorProp::ClearPoses() const {
    for (const auto& controller : controllers) {
        if (controller) {
            controller->RemoveWeight(nextHandPose);
            controller->gestureWeight = 1;
            controller->ShouldEasing = true;
        }
    }
}

// The pose fades in, and the free gestures fade out, as a hand approaches.
void ADVHandAnchorProp::OnEntityUpdate() {
    for (const auto& controller : controllers) {
        if (controller && !target) {
            const float distance = glm::distance(controller->Place()->Parent()->Position(), Place()->Position());
            // With `near` 0.1 and `far` 0.4, a wrist 0.25 metres away gives 0.5, so the pose and
            // the free gestures weigh the same.
            const float farness = Host::InverseLerp(near, far, distance);
            controller->UpdateWeight(nextHandPose, 1 - farness, true, angleTarget->Rotation());
            controller->gestureWeight = farness;
        }
    }
}

void ADVHandAnchorProp::Take(Side hand) {
    const auto controller = ControllerOf(hand);
    myCollider->SetEnabled(false);
    // Clears every accepted hand, so the one that was not taken gets its free gestures back. The
    // held one is set again right after.
    ClearPoses();
    controller->UpdateWeight(nextHandPose, HeldPoseWeight, true, angleTarget->Rotation());
    controller->gestureWeight = 0;
    controller->ShouldEasing = false;

    target = controller->Place()->Parent();
    avatarHandLocalPos = target->LocalPosition();
    // The glide starts from where the wrist is, and at rest. A position or velocity left from an
    // earlier spawn would make it jump.
    TmpAnchor->SetPosition(target->Position());
    velocity = glm::vec3(0);
    timer = 0;

    Platform::VRPlatformManager::Platform()->Vibrate(hand, 0.5f, 0.1f, 1);
    General().ForceEnd(0);
}

// The held wrist leaves its controller within `_smoothTime`, and glides to the spot.
void ADVHandAnchorProp::OnLateFrame() {
    if (!target) {
        return;
    }
    const float seconds = Host::Clock::FrameTime();
    timer += seconds;
    // With the default 0.1, after 0.05 seconds the step starts halfway between the wrist's current
    // position and the anchor. A `_smoothTime` of 0 gives 1 at once instead of dividing by zero.
    const float hold = _smoothTime > 0 ? timer / _smoothTime : 1;
    const glm::vec3 from = Host::Lerp(target->Position(), TmpAnchor->Position(), hold);
    const glm::vec3 position = Host::SmoothDamp(from, Place()->Position(), velocity, _smoothTime, seconds);
    TmpAnchor->SetPosition(position);
    target->SetPosition(position);
}

}  // namespace Fennic::Velin::Props::ADV
