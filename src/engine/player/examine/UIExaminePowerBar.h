// The gauge of the examine power: a bar in a ring. When examining begins, it appears in front of the player's eyes, and
// moves to his arm a moment later.
//
// Both constraints have two sources: source 0 is the place in front of the eyes, source 1 the place at the arm. If
// source 1 is empty, the UI pivot of the right hand is used. The gauge's root must be a child of the object that the
// constraints move. Do not put this component below the root, which is inactive while the gauge is closed.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/tweens/Sequence.h"

#include <glm/vec2.hpp>

namespace Host {
class FollowConstraint;
class SizeConstraint;
class SkinVisual;
class SpriteVisual;
}  // namespace Host

namespace Fennic::Velin {

class UIExaminePowerBar final : public Host::Component {
    HOST_TYPE(UIExaminePowerBar, Host::Component, HOST_FIELD(_constraintParent), HOST_FIELD(_constraintScale),
              HOST_FIELD(_parentObject), HOST_FIELD(_parentTransform), HOST_FIELD(_durationAppear),
              HOST_FIELD(_easeOpen), HOST_FIELD(_easeClose), HOST_FIELD(_delayInitialBar), HOST_FIELD(_easeInitialBar),
              HOST_FIELD(_rendererBar), HOST_FIELD(_rendererRing))

public:
    // ---- Opening and closing. The tweens do nothing if the gauge is already opening or closing ----

    /// Opens the gauge at the player's arm.
    void PlayTweenOpen();

    /// Opens the gauge in front of the player's eyes, and then moves it to his arm.
    void PlayTweenOpenInitial();

    void PlayTweenClose();

    /// Shows or hides the gauge without a tween.
    void SetVisible(bool flag);

    /// Stops the tween at its current state.
    void StopTweenOpenClose() { _sequenceOpenClose.Kill(); }

    // ---- What the gauge shows ----

    /// Sets the height of the bar relative to its authored height, from 0 to 1.
    void SetSizeBar(float width);

    /// The weight of the ring's first blend shape, in percent. Always 0 without a ring.
    float RingShapeValue() const;
    void SetRingShapeValue(float percent);

    /// Places the gauge between the player's arm (0) and the place in front of his eyes (1).
    void LeapConstraingWeight(float f);

private:
    void OnCreated() override;

    Host::Sequence Open();
    void Play(Host::Sequence sequence);

    Host::Ref<Host::FollowConstraint> _constraintParent;
    Host::Ref<Host::SizeConstraint> _constraintScale;
    Host::Ref<Host::SceneObject> _parentObject;  // the gauge's root
    Host::Ref<Host::Transform> _parentTransform;
    float _durationAppear = 0.2f;  // seconds for opening, for closing, and for the move to the arm
    Host::Ease _easeOpen = Host::Ease::OutQuad;
    Host::Ease _easeClose = Host::Ease::InCubic;
    float _delayInitialBar = 1;  // seconds before that move
    Host::Ease _easeInitialBar = Host::Ease::InOutCubic;
    Host::Ref<Host::SpriteVisual> _rendererBar;  // needs a draw mode that fills its size
    Host::Ref<Host::SkinVisual> _rendererRing;   // may be missing

    bool _isOpen = false;
    glm::vec2 _initialSize{0};
    Host::Tween _sequenceOpenClose;
};

}  // namespace Fennic::Velin
