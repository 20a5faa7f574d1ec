/*
 * Animates the gauge through the scale of its root, the shape of its ring and the source weights
 * of two constraints. Both opening methods use Open for the growth and Play to start the sequence,
 * and differ in where the gauge begins. _isOpen changes when a tween starts, not when it ends, so
 * a repeated call is ignored while the opposite call takes over at once.
 */
#include "engine/player/examine/UIExaminePowerBar.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "host/animation/Constraints.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/SkinVisual.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/tweens/TransformTweens.h"

namespace Fennic::Velin {
namespace {

constexpr int FrontSource = 0;
constexpr int ArmSource = 1;

/// Content cannot name the player's pivots, because he is made while the game runs.
Host::Ref<Host::Transform> OrPlayersArm(const Host::Ref<Host::Transform>& authored) {
    const auto player = VelinManager::HasInstance() ? VelinManager::Objects()->Player() : nullptr;
    return authored || !player ? authored : player->PivotUIHandRight();
}

}  // namespace

void UIExaminePowerBar::OnCreated() {
    // SetSizeBar multiplies this stored size and not the current one, so setting 0.5 twice gives
    // half the height, not a quarter.
    _initialSize = _rendererBar->Size();
    _constraintParent->SetIsActive(true);
    _constraintScale->SetIsActive(true);
}

// ---- Opening and closing ----

void UIExaminePowerBar::SetVisible(bool flag) {
    StopTweenOpenClose();
    _parentObject->SetActive(flag);
    _isOpen = flag;
}

void UIExaminePowerBar::PlayTweenOpen() {
    if (!_isOpen) {
        // The same ring shape and position in which the initial move ends.
        SetRingShapeValue(100);
        LeapConstraingWeight(0);  // a quick click may have closed it before its move
        Play(Open());
    }
}

void UIExaminePowerBar::PlayTweenOpenInitial() {
    if (_isOpen) {
        return;
    }
    // Couples ring and position: at 1 the gauge is before the eyes with the ring at 0, at 0.25 it
    // is three quarters of the way to the arm with the ring at 75.
    const auto place = [this](float front) {
        SetRingShapeValue((1 - front) * 100);
        LeapConstraingWeight(front);
    };
    // Sets the starting pose at once, because the move below waits for its delay before it writes
    // anything.
    place(1);
    const auto moveToArm = Host::Tween::To([] { return 1.0f; }, place, 0, _durationAppear).Ease(_easeInitialBar);
    // With the default times, the gauge grows from 0 to 0.2 seconds and moves from 1 to 1.2
    // seconds.
    Play(Open().Insert(_delayInitialBar, moveToArm));
}

void UIExaminePowerBar::PlayTweenClose() {
    if (std::exchange(_isOpen, false)) {
        Play(Host::Sequence()
                 .Append(Host::TweenScale(_parentTransform, glm::vec3(0), _durationAppear).Ease(_easeClose))
                 .Call([this] { _parentObject->SetActive(false); }));
    }
}

// Shows the gauge at size 0, and returns the sequence that lets it grow.
Host::Sequence UIExaminePowerBar::Open() {
    // Also stops a closing that still runs, whose last step would otherwise switch off the root
    // just opened.
    SetVisible(true);
    _parentTransform->SetLocalScale(glm::vec3(0));
    return Host::Sequence().Append(Host::TweenScale(_parentTransform, glm::vec3(1), _durationAppear).Ease(_easeOpen));
}

void UIExaminePowerBar::Play(Host::Sequence sequence) {
    StopTweenOpenClose();
    _sequenceOpenClose = sequence.LinkTo(this);
    _sequenceOpenClose.Play();
}

// ---- What it shows ----

void UIExaminePowerBar::SetSizeBar(float width) {
    _rendererBar->SetSize({_initialSize.x, _initialSize.y * width});
}

float UIExaminePowerBar::RingShapeValue() const {
    return _rendererRing ? _rendererRing->ShapeWeight(0) : 0;
}

void UIExaminePowerBar::SetRingShapeValue(float percent) {
    if (_rendererRing) {
        _rendererRing->SetShapeWeight(0, percent);
    }
}

void UIExaminePowerBar::LeapConstraingWeight(float f) {
    // The two weights add up to 1. The transforms come from the parent constraint and are written
    // to both, so position and scale follow the same sources.
    const Host::ConstraintSource front{_constraintParent->Source(FrontSource).transform, f};
    // Looked up at each call, so a player who is created after the gauge is still found.
    const Host::ConstraintSource arm{OrPlayersArm(_constraintParent->Source(ArmSource).transform), 1 - f};
    for (Host::Constraint* const constraint :
         std::array<Host::Constraint*, 2>{&*_constraintParent, &*_constraintScale}) {
        constraint->SetSource(FrontSource, front);
        constraint->SetSource(ArmSource, arm);
    }
}

}  // namespace Fennic::Velin
