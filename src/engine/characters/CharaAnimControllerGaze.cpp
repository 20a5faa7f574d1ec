/*
 * Moves the point a character looks at, and fades how strongly body, neck, head and eyes follow
 * it. SetNextLookAtTarget stores the present point in BeforeTransform, picks the goal and starts a
 * tween that takes LookAtTransitionTime from 0 to 1. UpdateLookAt reads that progress to place
 * TargetTransform between the two, and once the time is over lets it trail the goal. The weights
 * of the four body parts fade apart from this, through SetNextLookAtWeight.
 */
#include "engine/characters/CharaAnimController.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/frame/EachFrameFor.h"
#include "host/objects/Transform.h"
#include "host/tweens/Tween.h"

#include <utility>

namespace Fennic::Velin {
namespace {

/// Once the change to a new target is over, the look point follows the target by this share of the way in a
/// sixtieth of a second.
constexpr float FollowShare = 0.1f;

/// A change of target by so many degrees, as seen from the head, comes with a blink.
constexpr float WideTurn = 60;

}  // namespace

// ---- Targets ----

void CharaAnimController::ResetLookAt() {
    WarpLookAt();
    if (!HasLookPoints()) {
        return;
    }
    if (!LookAtTarget) {
        LookAtTarget = LookAtDefault;
    }
    // Start, goal and current point coincide afterwards, so the next update has no distance to
    // cover.
    for (const auto& point : {LookAtTarget, TargetTransform, BeforeTransform}) {
        point->SetPosition(LookAtDefault->Position());
    }
}

void CharaAnimController::WarpLookAt() {
    if (IsCharacter()) {
        m_lookAtTime = static_cast<float>(Host::Clock::LevelTime());
    }
}

glm::vec3 CharaAnimController::GetLookAtPresetOffset(int id) const {
    const auto& offsets = MotionConst::m_offsetLookatTargetPosition;
    if (id < 0 || std::cmp_greater_equal(id, offsets.size())) {
        throw Host::ArgumentOutOfRangeException("presetId", id);
    }
    return offsets[id] * m_offsetWeight;
}

void CharaAnimController::SetNextLookAtTarget(const Host::Ref<Host::Transform>& target, int presetId, float duration) {
    // Worked out before anything changes, so an unknown preset throws and leaves the gaze as it
    // was. With a target, presetId is not checked.
    const glm::vec3 offset = target ? glm::vec3(0) : GetLookAtPresetOffset(presetId);
    if (!HasLookPoints()) {
        return;
    }
    // The present point, even one halfway through an earlier change, becomes the new start, so the
    // gaze does not jump.
    BeforeTransform->SetPosition(TargetTransform->Position());
    m_lastNoneLookAtFlag = std::exchange(m_noneLookAtFlag, !target);
    LookAtTarget = target ? target : LookAtDefault;
    if (m_noneLookAtFlag) {
        LookAtDefault->SetLocalPosition(LookAtDefault->LocalPosition() + offset);
        m_lookAtNoneOffsetX = offset.x;
        m_lookAtNoneOffsetY = offset.y;
    }
    StartLookAtTransition(duration);
    // Needs BeforeTransform and LookAtTarget as set above, since it measures the angle between
    // them.
    BlinkOnWideTurn();
}

void CharaAnimController::StartLookAtTransition(float duration) {
    m_lookAtTime = duration;
    m_lookAtTimer = 0;
    // Set here too, so that an update before the tween's first step does not see the finished 1 of
    // the last change.
    LookAtTransitionTime = 0;
    Host::Tween::To([] { return 0.0f; }, [this](float progress) { LookAtTransitionTime = progress; }, 1, duration)
        .Ease(m_easeBodyLookAtTransition.KeyCount() > 0 ? m_easeBodyLookAtTransition
                                                        : Host::Curve::Straight(0, 0, 1, 1))
        .LinkTo(m_lookAtMoving.Start(Lifetime()).Token());
}

void CharaAnimController::BlinkOnWideTurn() {
    if (m_flagStopBlink || !HeadTransform) {
        return;
    }
    const glm::vec3 head = HeadTransform->Position();
    if (Host::Angle(LookAtTarget->Position() - head, BeforeTransform->Position() - head) >= WideTurn) {
        // This also restarts the wait, so the next random blink is at least 4 seconds away.
        BlinkAndWaitAnew(SingleBlink);
    }
}

void CharaAnimController::UpdateLookAt(float seconds) {
    if (!HasLookPoints()) {
        return;
    }
    if (!LookAtTarget) {
        LookAtTarget = LookAtDefault;
    }
    const glm::vec3 goal = LookAtTarget->Position();
    // With a duration of 0 the timer is not yet greater on the first update, so the transition
    // branch still runs once.
    if (m_lookAtTimer > m_lookAtTime) {
        TargetTransform->SetPosition(
            Host::Lerp(TargetTransform->Position(), goal, Host::Clock::FrameShare(FollowShare)));
        m_lookAtTargetTimerWeight = LookAtTargetWeight(1);
    } else {
        TargetTransform->SetPosition(Host::Lerp(BeforeTransform->Position(), goal, LookAtTransitionTime));
        m_lookAtTargetTimerWeight = LookAtTargetWeight(LookAtTransitionTime);
        m_lookAtTimer += seconds;
    }
}

// Body, neck and head follow a target; a preset leaves them to the clips.
float CharaAnimController::LookAtTargetWeight(float progress) const {
    // From a target to a preset the weight falls from 1 to 0, so a progress of 0.25 gives 0.75.
    // Between two presets it stays 0.
    return glm::mix(m_lastNoneLookAtFlag ? 0.0f : 1.0f, m_noneLookAtFlag ? 0.0f : 1.0f, progress);
}

// ---- Weights ----

void CharaAnimController::SetNextLookAtWeight(float body, float neck, float head, float eye, float transitionTime) {
    const glm::vec4 last(std::exchange(m_targetBodyLookAtWeight, body), std::exchange(m_targetNeckLookAtWeight, neck),
                         std::exchange(m_targetHeadLookAtWeight, head), std::exchange(m_targetEyeLookAtWeight, eye));
    // Runs after this method has returned, so it holds both vectors by value. Their order of body,
    // neck, head and eye must match the indices below.
    const auto step = [this, last, next = glm::vec4(body, neck, head, eye)](float progress) {
        const glm::vec4 weights = Host::Lerp(last, next, progress);
        m_bodyLookAtWeight = weights[0];
        m_neckLookAtWeight = weights[1];
        m_headLookAtWeight = weights[2];
        m_eyeLookAtWeight = weights[3];
    };
    Host::EachFrameFor(transitionTime, step, m_lookAtWeightFading.Start(Lifetime()).Token()).Forget();
}

}  // namespace Fennic::Velin
