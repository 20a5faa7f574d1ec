// Lets a character's arms copy the player's hands, between `StartInteraction` and `StopInteraction`.
//
// Each arm has a parameter: how far the player's hand is beside his head along the world's x axis, and how far above
// it, in metres. Tweens carry it into the floats "RightXPos", "RightYPos", "LeftXPos" and "LeftYPos" of the character's
// chart, which blends its poses by them. An arm that moves to or from a raised place plays its knuckle cue.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/tweens/Tween.h"

#include <glm/vec2.hpp>

#include <array>

namespace Host {
class StateAnimator;
}

namespace Fennic::Velin {

class ZivaduArmController final : public Host::Component {
    HOST_TYPE(ZivaduArmController, Host::Component, HOST_FIELD(_animator), HOST_FIELD(_mirrorAnimator),
              HOST_FIELD(_rightHand), HOST_FIELD(_leftHand), HOST_FIELD(_offsetHandPosX),
              HOST_FIELD(_limitRightYBottonParam), HOST_FIELD(_limitLeftYBottonParam), HOST_OPERATION(StartInteraction),
              HOST_OPERATION(StopInteraction))

public:
    /// The arms follow the player's hands from the next frame on.
    void StartInteraction() { _forceTarget = false; }

    /// The arms sink to their rest parameters within 1.5 seconds.
    void StopInteraction();

private:
    /// What tells the two arms apart.
    struct Side;

    struct Arm {
        const Side& side;
        glm::vec2 target{0};    // where the arm is heading
        glm::vec2 previous{0};  // the target before that
        glm::vec2 current{0};   // what the chart was last given
        Host::ValueTween<glm::vec2> tweener{};
    };

    static const Side RightSide;
    static const Side LeftSide;

    void OnEnabled() override { RestArms(); }
    void OnStarted() override;
    void OnFrame() override;

    void RestArms();
    glm::vec2 Measure(const Side& side) const;
    void UpdateNextTarget(Arm& arm);
    void ForceUpdateNextTarget(Arm& arm);
    void MoveArm(Arm& arm, const glm::vec2& end, float seconds, Host::Ease ease);
    void WriteParameter(Arm& arm, const glm::vec2& value) const;
    void PlayKnuckle(const Side& side) const;

    Host::Ref<Host::StateAnimator> _animator;
    Host::Ref<Host::StateAnimator> _mirrorAnimator;  // gets the same floats; may be missing
    Host::Ref<Host::Transform> _rightHand;           // where each arm's cue plays
    Host::Ref<Host::Transform> _leftHand;
    float _offsetHandPosX = 0.2f;          // metres beside the head at which a hand's x parameter is 0
    glm::vec2 _limitRightYBottonParam{0};  // the parameters of the lowered arms
    glm::vec2 _limitLeftYBottonParam{0};

    bool _forceTarget = true;  // the arms do not follow
    std::array<Arm, 2> m_arms{Arm{RightSide}, Arm{LeftSide}};
};

}  // namespace Fennic::Velin
