// Lets a character's arms copy the player's hands, between `StartInteraction` and `StopInteraction`.
//
// Each arm has a two-dimensional parameter: the position of the player's hand relative to his head, along the world's x
// axis and upwards, in metres. It is tweened and written to the animator parameters "RightXPos", "RightYPos",
// "LeftXPos" and "LeftYPos", which blend the poses of the arms. An arm that moves to or from a raised position plays
// its knuckle sound.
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
    /// Lets the arms follow the player's hands from the next frame on.
    void StartInteraction() { _forceTarget = false; }

    /// Lowers the arms to their rest parameters within 1.5 seconds.
    void StopInteraction();

private:
    /// The settings in which the two arms differ.
    struct Side;

    struct Arm {
        const Side& side;
        glm::vec2 target{0};    // where the arm moves to
        glm::vec2 previous{0};  // the target before that
        glm::vec2 current{0};   // what was last written to the animator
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
    Host::Ref<Host::StateAnimator> _mirrorAnimator;  // gets the same parameters; may be missing
    Host::Ref<Host::Transform> _rightHand;           // where each arm's sound plays
    Host::Ref<Host::Transform> _leftHand;
    float _offsetHandPosX = 0.2f;          // distance beside the head at which the x parameter is 0, in metres
    glm::vec2 _limitRightYBottonParam{0};  // the parameters of the lowered arms
    glm::vec2 _limitLeftYBottonParam{0};

    bool _forceTarget = true;  // while true, the arms do not follow the hands
    std::array<Arm, 2> m_arms{Arm{RightSide}, Arm{LeftSide}};
};

}  // namespace Fennic::Velin
