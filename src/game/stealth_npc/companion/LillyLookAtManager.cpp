/*
 * Picks a gaze target in each frame, and passes it to the animation controller only when the pick
 * changes or an update is forced. The last pick is remembered, both to notice a change and to give
 * the hand she already watches precedence. While a sequence plays nothing is picked, and a
 * requested force waits for the first update after it.
 */
#include "game/stealth_npc/companion/LillyLookAtManager.h"

#include "engine/characters/CharaAnimController.h"
#include "engine/player/TrackingSpace.h"
#include "game/stealth_npc/companion/CompanionStory.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/Interactor.h"
#include "platform/VRPlatformManager.h"

#include <utility>

namespace Fennic::Solvane::Lily {
namespace {

using Target = LillyLookAtManager::Target;

constexpr float WeightFadeTime = 0.3f;  // seconds

/// Returns what the target hand holds. Empty for an empty hand, and for a target that is no hand.
Host::Ref<Host::Transform> HeldThing(Target target) {
    if (target != Target::GrabItem_L && target != Target::GrabItem_R) {
        return nullptr;
    }
    const auto& rig = Platform::VRPlatformManager::Instance();
    const auto& hand = target == Target::GrabItem_L ? rig->LeftHandGrabInteractor() : rig->RightHandGrabInteractor();
    const auto held = hand ? hand->FirstSelected() : nullptr;
    return held ? held->Place() : nullptr;
}

}  // namespace

LillyLookAtManager::LillyLookAtManager(const Host::Ref<Velin::CharaAnimController>& anim) : m_anim(anim) {}

void LillyLookAtManager::Update(bool isPlayerFollowing) {
    if (!Story::IsAnySequencePlaying()) {
        UpdateLookAt(isPlayerFollowing, std::exchange(m_nextForceUpdate, false));
    }
}

void LillyLookAtManager::UpdateLookAt(bool isPlayerFollowing, bool forcedUpdate) {
    const Target target = ChooseTarget(isPlayerFollowing);
    // The new pick is stored whether or not it differs. `Front` is no hand, so `HeldThing` yields
    // an empty target for it, which `LookAt` takes as ahead.
    if (std::exchange(m_nowLookAt, target) != target || forcedUpdate) {
        LookAt(target == Target::PlayerFace ? &Velin::TrackingSpace::Head() : HeldThing(target));
    }
}

Target LillyLookAtManager::ChooseTarget(bool isPlayerFollowing) const {
    if (m_mode == Mode::PlayerFaceOnly) {
        return Target::PlayerFace;
    }
    if (m_mode == Mode::FrontOnly || !isPlayerFollowing) {
        return Target::Front;
    }
    // The current target comes first, so that she does not switch while it still holds something:
    // if she watches his left hand and he picks up a second thing with the right, she stays with
    // the left. Otherwise the right hand goes before the left.
    for (const Target target : {m_nowLookAt, Target::GrabItem_R, Target::GrabItem_L}) {
        if (HeldThing(target)) {
            return target;
        }
    }
    return Target::PlayerFace;
}

void LillyLookAtManager::LookAt(const Host::Ref<Host::Transform>& target) const {
    // Looking ahead shows as the controller's default target. If the wanted one is set already,
    // even a forced update does not start the switch and fade again.
    if (m_anim->LookAtTarget == (target ? target : m_anim->LookAtDefault)) {
        return;
    }
    const float weight = target ? 1 : 0;
    m_anim->SetNextLookAtTarget(target, 0, Velin::CharaAnimController::DEFAULT_SWITCH_TIME);
    m_anim->SetNextLookAtWeight(0, 0, weight, weight, WeightFadeTime);
}

}  // namespace Fennic::Solvane::Lily
