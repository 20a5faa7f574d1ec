/*
 * Turns tracked hand positions into animator parameters for two arms. While following is on, each
 * frame measures both hands, and a large enough move gives the arm a new target. Every movement,
 * whether following, resting or stopping, goes through `MoveArm`, which keeps one tween per arm
 * and writes each step to the animators. The two arms share all code; their differences lie in the
 * `Side` tables, which point to the members to use.
 */
#include "engine/characters/ZivaduArmController.h"

#include "engine/player/TrackingSpace.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Math.h"
#include "host/objects/Transform.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"

namespace Fennic::Velin {
namespace {

constexpr float RaisedHeight = -0.4f;  // a hand higher than this, counted from the head, is raised
constexpr float LeastMove = 0.01f;
constexpr float LeastAudibleMove = 0.05f;
constexpr float LeastSwingOut = 0.7f;

constexpr float StartSeconds = 0.1f;
constexpr float FollowSeconds = 0.2f;
constexpr float SinkSeconds = 1.5f;

}  // namespace

struct ZivaduArmController::Side {
    Host::Transform& (*tracker)();
    float outwards;  // along the world's x axis
    const char* parameterX;
    const char* parameterY;
    const char* cue;
    float audibleSinkHeight;  // an arm that is stopped above this plays its cue
    Host::Ref<Host::Transform> ZivaduArmController::* hand;
    glm::vec2 ZivaduArmController::* rest;
};

const ZivaduArmController::Side ZivaduArmController::RightSide{.tracker = TrackingSpace::RightHand,
                                                               .outwards = 1,
                                                               .parameterX = "RightXPos",
                                                               .parameterY = "RightYPos",
                                                               .cue = "btc_マキアナックル_R",
                                                               .audibleSinkHeight = RaisedHeight,
                                                               .hand = &ZivaduArmController::_rightHand,
                                                               .rest = &ZivaduArmController::_limitRightYBottonParam};

const ZivaduArmController::Side ZivaduArmController::LeftSide{.tracker = TrackingSpace::LeftHand,
                                                              .outwards = -1,
                                                              .parameterX = "LeftXPos",
                                                              .parameterY = "LeftYPos",
                                                              .cue = "btc_マキアナックル_L",
                                                              .audibleSinkHeight = 0.4f,
                                                              .hand = &ZivaduArmController::_leftHand,
                                                              .rest = &ZivaduArmController::_limitLeftYBottonParam};

void ZivaduArmController::OnStarted() {
    // Following is off after this, even if `StartInteraction` was called earlier.
    _forceTarget = true;
    RestArms();
}

void ZivaduArmController::RestArms() {
    for (Arm& arm : m_arms) {
        // All three values start at the rest position, so the first measured hand is compared with
        // the lowered arm and not with an old target.
        arm.target = arm.previous = arm.current = this->*arm.side.rest;
        MoveArm(arm, arm.target, StartSeconds, Host::Ease::InOutSine);
    }
}

// ---- Following ----

void ZivaduArmController::OnFrame() {
    if (!_forceTarget) {
        for (Arm& arm : m_arms) {
            UpdateNextTarget(arm);
        }
    }
}

glm::vec2 ZivaduArmController::Measure(const Side& side) const {
    const glm::vec3 fromHead = side.tracker().Position() - TrackingSpace::Head().Position();
    // Subtracting the offset outwards makes the sides mirror each other. With an offset of 0.2, a
    // right hand at x 0.5 gives 0.3, and a left hand at -0.5 gives -0.3.
    return {fromHead.x - side.outwards * _offsetHandPosX, fromHead.y};
}

void ZivaduArmController::UpdateNextTarget(Arm& arm) {
    const glm::vec2 measured = Measure(arm.side);
    const float distance = glm::distance(arm.target, measured);
    // Either end of the move may be the raised one. Going from height -0.6 to -0.3 plays the cue,
    // because -0.3 is above -0.4, and so does the way back.
    if (distance > LeastAudibleMove && std::max(measured.y, arm.target.y) > RaisedHeight) {
        PlayKnuckle(arm.side);
    }
    // The old target stays in place here, so a slow drift adds up over several frames until it
    // exceeds the limit and moves the arm.
    if (distance <= LeastMove) {
        return;
    }
    arm.previous = std::exchange(arm.target, measured);

    // An arm that is still very far from its last target swings out a tenth of that way before it turns round.
    const glm::vec2 turningPoint = Host::Lerp(arm.current, arm.previous, 0.1f);
    // This is a tenth of the way left to the previous target, so it passes 0.7 only when more than
    // 7 is left. The same number then serves as the duration of the swing in seconds.
    const float swing = glm::distance(arm.current, turningPoint);
    if (arm.tweener.IsPlaying() && swing > LeastSwingOut) {
        MoveArm(arm, turningPoint, swing, Host::Ease::OutSine);
        arm.tweener.OnComplete([this, &arm, distance] {
            // Drops the finished tween, so that `MoveArm` creates a new one for the second half.
            // The target is read only now, whereas `distance` was fixed when the swing began.
            arm.tweener = {};
            MoveArm(arm, arm.target, distance + FollowSeconds, Host::Ease::InOutCubic);
        });
    } else {
        MoveArm(arm, arm.target, FollowSeconds, Host::Ease::InOutSine);
    }
}

// ---- Stopping ----

void ZivaduArmController::StopInteraction() {
    // Stops `OnFrame` from replacing the rest targets with measured hands again.
    _forceTarget = true;
    for (Arm& arm : m_arms) {
        ForceUpdateNextTarget(arm);
    }
}

void ZivaduArmController::ForceUpdateNextTarget(Arm& arm) {
    arm.previous = std::exchange(arm.target, this->*arm.side.rest);
    // After the exchange, `previous` holds the last followed target, so the height tested is the
    // one from which the arm sinks.
    if (arm.previous.y > arm.side.audibleSinkHeight) {
        PlayKnuckle(arm.side);
    }
    MoveArm(arm, arm.target, SinkSeconds, Host::Ease::InOutSine);
}

// ---- One arm ----

void ZivaduArmController::MoveArm(Arm& arm, const glm::vec2& end, float seconds, Host::Ease ease) {
    if (arm.tweener.IsAlive()) {
        // Clearing the callback cancels the second half of a swing that is still pending.
        // Otherwise it would start another move after this one ends.
        arm.tweener.OnComplete(nullptr).Redirect(end, seconds);
    } else {
        // The lambdas keep a reference to the arm, which stays valid because `m_arms` is a fixed
        // array inside the component. The tween is linked to that component.
        const auto write = [this, &arm](glm::vec2 value) { WriteParameter(arm, value); };
        arm.tweener = Host::Tween::To([&arm] { return arm.current; }, write, end, seconds).LinkTo(this);
    }
    arm.tweener.Ease(ease);
}

void ZivaduArmController::WriteParameter(Arm& arm, const glm::vec2& value) const {
    // Stored even without an animator, because the tween and the swing test read the arm's
    // position from here.
    arm.current = value;
    for (const auto& animator : {_animator, _mirrorAnimator}) {
        if (animator) {
            animator->Set(arm.side.parameterX, value.x);
            animator->Set(arm.side.parameterY, value.y);
        }
    }
}

void ZivaduArmController::PlayKnuckle(const Side& side) const {
    if (const auto effects = FNSound::SoundManager::SE()) {
        effects->Play3D(side.cue, this->*side.hand);
    }
}

}  // namespace Fennic::Velin
