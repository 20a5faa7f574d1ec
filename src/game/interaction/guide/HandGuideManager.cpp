/*
 * Lets the registered guides take over the avatar's hands, and shows the ghost hands they ask for.
 * In each late frame all guides are updated first; then, for each side, the best one is chosen,
 * the avatar's hand is moved to its attach pose, and the ghost is drawn. Two things outlast a
 * frame in each side's state: the finger controller that is being held, which must be given back,
 * and the requested ghost alpha, which is used up by drawing.
 */
#include "game/interaction/guide/HandGuideManager.h"

#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/player/avatar/HandPoseController.h"
#include "game/interaction/guide/HandGuideProcessor.h"
#include "game/interaction/hands/PlayerHands.h"
#include "host/base/SortByInsertion.h"
#include "host/frame/ProfileSample.h"
#include "host/picture/visuals/Visual.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::Interaction::Guide {

void HandGuideManager::References::SetHandPosition(const Host::Pose& pose, bool isGhost) const {
    const auto& armObject = isGhost ? GhostArmJoint : RealArmJoint;
    const auto& jointObject = isGhost ? GhostHandJoint : RealHandJoint;
    if (!armObject || !jointObject) {
        return;
    }
    Host::Transform& arm = *armObject->Place();
    // The way from the joint to the arm is kept in the arm's own space, so it stays right when the
    // arm is turned below.
    const glm::vec3 jointToArm = arm.DirectionToLocal(arm.Position() - jointObject->Place()->Position());
    const glm::vec3 offset = isGhost ? HandPositionOffset : HandPositionOffset_Real;
    const glm::quat rotation =
        pose.rotation * Host::EulerRotation(isGhost ? HandRotationOffset : HandRotationOffset_Real);
    // The arm is placed so that its joint, and not the arm itself, lands on the pose, moved by the
    // offset along the turned axes.
    arm.SetPose({pose.position + rotation * (jointToArm + offset), rotation});
}

// ---- The processors ----

void HandGuideManager::AddProcessor(const Host::Ref<HandGuideProcessor>& processor) {
    m_processors.push_back(processor);
}

void HandGuideManager::RemoveProcessor(const Host::Ref<HandGuideProcessor>& processor) {
    // Removes every entry of the processor, so one that was added twice needs only one removal.
    std::erase(m_processors, processor);
}

bool HandGuideManager::LeftSelecting() {
    return std::ranges::any_of(m_processors, &HandGuideProcessor::IsSelectedLeft);
}

bool HandGuideManager::RightSelecting() {
    return std::ranges::any_of(m_processors, &HandGuideProcessor::IsSelectedRight);
}

// ---- Its life ----

void HandGuideManager::OnCreated() {
    // The first manager stays the instance; a later one does not replace it.
    if (!m_instance) {
        m_instance = this;
    }
    TakeMaterial(LeftHand);
    TakeMaterial(RightHand);
}

void HandGuideManager::TakeMaterial(References& hand) const {
    const auto visual = hand.Ghost ? hand.Ghost->Get<Host::Visual>() : nullptr;
    hand.GhostMaterial = visual ? visual->OwnMaterial(AnimationSettings.GhostMaterialIndex) : nullptr;
    if (hand.GhostMaterial) {
        // The colour is remembered before any fading. `DrawGhost` scales this copy, so the fading
        // of one frame does not build on that of the last.
        hand.GhostColor = hand.GhostMaterial->GetColor(AnimationSettings.GhostColorName);
    }
}

void HandGuideManager::OnDisabled() {
    // No late frame follows to release the fingers, so they are given back here.
    m_left.GiveFingersBack();
    m_right.GiveFingersBack();
}

void HandGuideManager::OnLateFrame() {
    if (!Platform::VRPlatformManager::HasInstance()) {
        return;
    }
    {
        const Host::ProfileSample sample("HandGuideProcessor.UpdateGuide");
        // All guides are updated before either hand is handled, so the scores of a side are
        // compared within the same frame.
        for (const auto& processor : m_processors) {
            processor->UpdateGuide();
        }
    }
    for (const HandType side : {HandType::Left, HandType::Right}) {
        GuideHand(side);
        DrawGhost(side);
    }
}

// ---- The avatar's hand ----

void HandGuideManager::GuideHand(HandType handType) {
    Side& side = OfSide(handType, m_left, m_right);
    const auto avatar = PlayerHands::CurrentAvatar();
    // `PoseRigs` does more than choose: it also updates the scoring guides. Without an avatar that
    // is skipped too.
    const auto leader = avatar ? PoseRigs(handType) : nullptr;
    if (!leader) {
        return side.GiveFingersBack();
    }
    const Velin::EntityAvatarPart& hand = *avatar->GetHand(handType);
    // `PoseRigs` has already called the leader's `UpdateAttach` for this hand, so the attach pose
    // is read after that update.
    hand.Place()->SetPose(leader->GetRealAttach(handType));
    side.PoseFingers(hand.HandPoseController, leader->ModeSetting().HandPose);
}

// Returns the guide with the highest score among those that draw the real hand in.
Host::Ref<HandGuideProcessor> HandGuideManager::PoseRigs(HandType handType) {
    Host::ScratchList<Host::Ref<HandGuideProcessor>> scoring;
    // A negative score means that the guide takes no part for this hand; zero still does.
    std::ranges::copy_if(m_processors, std::back_inserter(scoring),
                         [handType](const auto& processor) { return processor->GetDrawScore(handType) >= 0; });
    // The negated score puts the highest first. Scores of 0.2, -1 and 0.7 leave 0.7 and then 0.2,
    // and the second leads if the first does not show the real hand.
    Host::SortByInsertion(scoring, [handType](const auto& processor) { return -processor->GetDrawScore(handType); });

    Host::Ref<HandGuideProcessor> leader;
    // The loop goes on after a leader is found, because the other scoring guides need their
    // updates as well.
    for (const auto& processor : scoring) {
        processor->UpdateHandPosition(handType, *this);
        processor->UpdateAttach(handType, *this);
        if (!leader && processor->GetShowRealHand(handType)) {
            leader = processor;
        }
    }
    return leader;
}

// The fingers keep their first pose for as long as any guide holds the hand.
void HandGuideManager::Side::PoseFingers(const Host::Ref<Velin::HandPoseController>& controller, Velin::HandPose pose) {
    // This runs in every guided frame, so a controller that is already held must not start a
    // second change.
    if (fingers == controller || !controller) {
        return;
    }
    GiveFingersBack();  // those of an avatar that was worn before
    fingers = controller;
    // The pose is stored because the leader may differ by the time its weight is removed.
    currentHandPose = pose;
    fingers->StartChange();
    fingers->gestureWeight = 0;
    fingers->UpdateWeight(pose, 1);
}

void HandGuideManager::Side::GiveFingersBack() {
    // The member is emptied first, so repeated calls in frames without a guide do nothing.
    if (const auto controller = std::exchange(fingers, nullptr)) {
        controller->RemoveWeight(currentHandPose);
        // Ends the change begun in `PoseFingers`. The gestures get their weight back only when
        // `EndChange` returns 0.
        if (controller->EndChange() == 0) {
            controller->gestureWeight = 1;
        }
    }
}

// ---- The ghost ----

void HandGuideManager::RequestDrawGhostHand(HandType handType, float alpha) {
    const auto ask = [&](HandType own, Side& side) {
        if (alpha >= 0 && (handType == own || handType == HandType::Both)) {
            // The lowest request wins: 0.8 and then 0.3 give 0.3. A negative stored value means
            // that nobody has asked yet, so it must not enter the minimum.
            side.ghostAlpha = side.ghostAlpha < 0 ? alpha : std::min(side.ghostAlpha, alpha);
        }
    };
    ask(HandType::Left, m_left);
    ask(HandType::Right, m_right);
}

void HandGuideManager::DrawGhost(HandType handType) {
    // Reading the alpha also resets it, so a ghost stays visible only while it is requested anew
    // for each frame. A request made after this point counts for the next one.
    const float alpha = std::exchange(OfSide(handType, m_left, m_right).ghostAlpha, -1.0f);
    const bool isVisible = alpha > 0.0001f;
    const References& hand = GetHand(handType);
    if (hand.Ghost && hand.Ghost->IsActiveSelf() != isVisible) {
        hand.Ghost->SetActive(isVisible);
    }
    if (isVisible && hand.GhostMaterial) {
        hand.GhostMaterial->SetColor(AnimationSettings.GhostColorName, hand.GhostColor * alpha);
    }
}

void HandGuideManager::HideHand(HandType handType, bool isDrawGhost) const {
    // This only ever hides. A pending request remains, so the next `DrawGhost` can show the ghost
    // again.
    if (const auto& ghost = GetHand(handType).Ghost; ghost && !isDrawGhost) {
        ghost->SetActive(false);
    }
}

}  // namespace Fennic::Solvane::Interaction::Guide
