/*
 * Turns the hover and select states of each hand into a ghost pose, a ghost alpha and a pose for
 * the avatar's hand. Events only write flags; the work is done in the frame steps. `UpdateGuide`
 * scores the surfaces and counts how long each state has lasted, `UpdateHandPosition` turns those
 * times into fades and rig poses, and `UpdateAttach` reads the rigs' joints back. Each step relies
 * on what the one before it has stored or posed.
 */
#include "game/interaction/guide/HandGuideProcessor.h"

#include "foundation/core/EnumExtension.h"
#include "foundation/math/Ramp.h"
#include "game/interaction/guide/HandGuideManager.h"
#include "game/interaction/hands/PlayerHands.h"
#include "host/frame/Clock.h"
#include "host/frame/ProfileSample.h"
#include "host/interaction/Interactor.h"
#include "host/objects/SceneObject.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::Interaction::Guide {
namespace {

using EnumExtension::HasFlagBit;

constexpr float FullScore = 30;     // of a surface that the hand touches; each metre of distance takes 1 away
constexpr float GlideSpeed = 0.6f;  // of the ghost, in metres per second
constexpr float TurnSpeed = 1200;   // in degrees per second
constexpr float Arrived = 0.001f;   // metres

/// The grab interactor stands for the hand: without a headset, the tracker itself sits in the eye.
Host::Pose TrackedPose(bool isLeft) {
    const Platform::VRPlatformManager& hub = *Platform::VRPlatformManager::Instance();
    return (isLeft ? hub.LeftHandGrabInteractor() : hub.RightHandGrabInteractor())->Place()->GetPose();
}

}  // namespace

// A hover alone does not lock, so the ghost can follow the hand until it selects.
bool GuideState::LockGuide(const GuideModeSetting& setting) const {
    return Selected && !HasFlagBit(setting.LockStyle, LockStyle::FreeHand);
}

bool GuideState::VisibleGhost(const GuideModeSetting& setting) const {
    return EnableGuide() && !ForceDisableGhost && !HasFlagBit(setting.GuideStyle, GuideStyle::InvisibleGuide);
}

void HandGuideProcessor::OnEnabled() {
    HandGuideManager::AddProcessor(this);
}

void HandGuideProcessor::OnDisabled() {
    HandGuideManager::RemoveProcessor(this);
}

// ---- What the hands do ----

Platform::VRDefine::HandType HandGuideProcessor::SideOf(const Host::InteractionArgs& args) {
    return PlayerHands::SideOf(args.interactor);
}

GuideState* HandGuideProcessor::EnabledState(HandType side) {
    if (side == HandType::Left && m_guideMode.EnableLeft) {
        return &m_left.state;
    }
    return side == HandType::Right && m_guideMode.EnableRight ? &m_right.state : nullptr;
}

void HandGuideProcessor::SetIsHovered(HandType side, bool isHovered) {
    if (GuideState* const state = EnabledState(side)) {
        state->Hovered = isHovered;
    }
}

void HandGuideProcessor::SetIsSelected(HandType side, bool isSelected) {
    if (GuideState* const state = EnabledState(side)) {
        state->Selected = isSelected;
        // Each select takes a higher number, and a release goes back to -1. If the left hand
        // selects (1) and then the right (2), the right is the latest; when it lets go, 1 beats -1
        // and the left takes over again.
        state->GuideIndex = isSelected ? ++m_guideIndexBase : -1;
    }
}

void HandGuideProcessor::SetIsGhostDisabled(HandType side, bool isDisabled) {
    if (GuideState* const state = EnabledState(side)) {
        state->ForceDisableGhost = isDisabled;
    }
}

const HandGuideProcessor::Hand& HandGuideProcessor::HandOf(HandType handType) const {
    return OfSide(handType, m_left, m_right);
}

// Unlike `VisibleGhost`, this does not look at `ForceDisableGhost`, so it stays true while that
// flag hides the ghost of a found pose.
bool HandGuideProcessor::GetShowGhostHand(HandType handType) const {
    return HandOf(handType).frame.EnableGhost() && !HasFlagBit(m_guideMode.GuideStyle, GuideStyle::InvisibleGuide);
}

// ---- Finding the pose ----

void HandGuideProcessor::UpdateGuide() {
    // Of the other hand only `GuideIndex` matters, and `UpdateHand` does not change it, so the
    // order of these two calls has no effect.
    UpdateHand(m_left, m_right.state);
    UpdateHand(m_right, m_left.state);
}

void HandGuideProcessor::UpdateHand(Hand& hand, const GuideState& otherState) {
    const GuideState& state = hand.state;
    const auto [score, target] = FindBestPose(state);
    hand.score = score;
    const bool isFound = score >= 0;
    const bool isLatest = m_guideMode.DualGuide || state.GuideIndex >= otherState.GuideIndex;
    const bool isLocked = state.LockGuide(m_guideMode);

    HandState& frame = hand.frame;
    // Must be read before the times are counted on, or the first frame of a guide could not be
    // told from the later ones.
    const bool wasShown = frame.EnableGhost();
    // A break sets the time back to 0, so a fade or a draw-in starts over instead of resuming.
    const auto count = [](float& seconds, bool goesOn) { seconds = goesOn ? seconds + Host::Clock::FrameTime() : 0; };
    count(frame.EnableGhostTime, isFound);
    count(frame.EnableDecideTime, isFound && state.Selected && isLatest);
    count(frame.EnableLockTime, isLocked);

    // The first pose is taken at once, so the ghost does not glide over from where the last guide
    // left it. This holds for a locked hand too: a select without a hover before it still gets a
    // pose, which then stays.
    if (frame.EnableGhost() && !wasShown) {
        frame.Pose = target;
    } else if (frame.EnableGhost() && !isLocked) {
        frame.Pose = Glide(frame.Pose, target);
    }
}

std::pair<float, Host::Pose> HandGuideProcessor::FindBestPose(const GuideState& state) const {
    std::pair<float, Host::Pose> best(-1, {});
    if (!state.EnableGuide()) {
        return best;
    }
    const Host::ProfileSample sample("HandGuideProcessor.CalculateNearestMatrix");
    const bool isLeft = state.IsLeft;
    const GuidedHand guided{TrackedPose(isLeft), isLeft,
                            HasFlagBit(m_guideMode.GuideStyle, GuideStyle::LockSecondAxis)};

    for (const GuideSurfaceSetting& setting : m_settings) {
        const bool isChecked = isLeft ? setting.CheckLeft : setting.CheckRight;
        const auto pose = isChecked ? CalculateNearestPose(setting, Place()->GetPose(), guided) : std::nullopt;
        if (!pose) {
            continue;
        }
        // A rate of 0.5 gives a weight of 1.5, so a surface 2 m away scores 28 * 1.5 = 42 and
        // beats a touched one of rate 0 with 30. A rate of -1 or less would leave no positive
        // weight, and counts as 1.
        const float weight = setting.ScoreRate + 1 > 0.0001f ? setting.ScoreRate + 1 : 1;
        const float score = (FullScore - glm::distance(pose->position, guided.pose.position)) * weight;
        // Beyond 30 m the score is negative and the surface is dropped, which keeps -1 free to
        // mean that there is no pose.
        if (score >= 0 && score > best.first) {
            best = {score, *pose};
        }
    }
    return best;
}

Host::Pose HandGuideProcessor::Glide(const Host::Pose& from, const Host::Pose& to) const {
    const float distance = glm::distance(from.position, to.position);
    // Close to the target the rotation is taken over whole as well. The early return also keeps
    // the division by `distance` below away from zero.
    if (m_guideMode.NoInterpolate || distance <= Arrived) {
        return to;
    }
    const float seconds = Host::Clock::FrameTime();
    const float angle = std::max(Host::Angle(from.rotation, to.rotation), 0.001f);
    // The slower of the two movements sets the share for both, so they arrive together. With 0.1 m
    // and 90 degrees to go in a frame of 0.02 s, the shares are 0.12 and about 0.27; the ghost
    // moves 0.012 m and turns 10.8 degrees.
    const float share = std::min({GlideSpeed * seconds / distance, TurnSpeed * seconds / angle, 1.0f});
    return {Host::Lerp(from.position, to.position, share), Host::Slerp(from.rotation, to.rotation, share)};
}

// ---- Posing the rigs ----

void HandGuideProcessor::UpdateHandPosition(HandType handType, HandGuideManager& manager) const {
    const Host::ProfileSample sample("HandGuideProcessor.UpdateHandPosition");
    const HandGuideManager::References& rigs = manager.GetHand(handType);
    const HandGuideManager::Animations& animations = manager.AnimationSettings;
    const Hand& hand = HandOf(handType);
    const HandState& frame = hand.frame;

    float alpha = hand.state.VisibleGhost(m_guideMode) ? 1 : 0;
    if (frame.EnableGhost()) {
        alpha =
            std::min(alpha, animations.ShowGhostCurve(Ramp(0, animations.ShowGhostHandTime, frame.EnableGhostTime)));
        // The ghost's rig is posed even at an alpha of 0, because `UpdateAttach` reads its joint
        // afterwards.
        rigs.SetHandPosition(frame.Pose, true);
    }
    if (frame.EnableDecide()) {
        // With the default settings, 0.15 s of 0.3 s is a progress of 0.5, which `InQuad` eases to
        // 0.25: the real hand has gone a quarter of the way, and the ghost's alpha is at most
        // 0.75. The tracked pose is read anew in each frame, so the start of the way follows the
        // player's hand.
        const float progress = Ramp(0, animations.RealHandMoveTime, frame.EnableDecideTime);
        const float eased = Host::EaseValue(m_guideMode.PositionEaseType, progress);
        const Host::Pose tracked = TrackedPose(hand.state.IsLeft);
        alpha = std::min(alpha, animations.GhostToRealFadeOutCurve(eased));
        rigs.SetHandPosition({Host::Lerp(tracked.position, frame.Pose.position, eased),
                              Host::Slerp(tracked.rotation, frame.Pose.rotation, eased)},
                             false);
    }
    manager.RequestDrawGhostHand(handType, alpha);
}

void HandGuideProcessor::UpdateAttach(HandType handType, const HandGuideManager& manager) {
    const HandGuideManager::References& rigs = manager.GetHand(handType);
    Hand& hand = OfSide(handType, m_left, m_right);
    if (rigs.GhostHandJoint) {
        hand.ghostAttach = rigs.GhostHandJoint->Place()->GetPose();
    }
    // Without this joint the last `realAttach` is kept, and the attach target stays where it is.
    if (!rigs.RealHandJoint) {
        return;
    }
    hand.realAttach = rigs.RealHandJoint->Place()->GetPose();
    if (const auto& target = OfSide(handType, m_attachTargets.RealHandLeft, m_attachTargets.RealHandRight)) {
        target->Place()->SetPose(hand.realAttach);
    }
}

}  // namespace Fennic::Solvane::Interaction::Guide
