// The button that a fingertip presses, in menus and on devices. It jumps out towards a finger that comes near, follows
// it inwards, and holds the avatar's hand back at its face:
//
//     m_button->OnPressEnteredAsObservable().Subscribe([this] { Choose(); }).AddTo(this);
//     m_button->UpdateInteractAbility(false);         // ignores fingers until it is switched on again
//
// Three zones lie along z, which points away from the player: the hover zone before the face, the press zone behind it,
// and the hold zone, which only the button's own detector touches. A press counts as held right after it has begun.
//
// Of two hands, the button follows the one that began the press. When that one leaves, the press goes on with the
// other. Which hands count at all is decided by the two outer zones, which are of the class `HoverOnlyInteractable`:
// one that moves by itself, and is nearer to this button than to others.
//
// Start from the template "Controls/TouchButton". Each zone is a unit box, whose depth the button sets by scale. The
// hold zone and the detector lie on the interaction layer "Hold" alone. No hand can hold a zone: the info menu would
// take it for a thing, and close. The gauge is needed even without a long hold, and a long hold needs a spawned avatar.
#pragma once

#include "game/interaction/controls/HoverOnlyInteractor.h"
#include "game/interaction/hands/IReachHint.h"
#include "host/frame/FramePoint.h"
#include "host/interaction/SimpleInteractable.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/tweens/Tween.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Velin {
class EntityAvatarPart;
}

namespace Fennic::Solvane::Interaction::CustomDirect {

class CustomDirectInteractable : public Host::Component, public IReachHint {
    HOST_TYPE(CustomDirectInteractable, Host::Component, HOST_FIELD(m_alwaysTransformable),
              HOST_FIELD(m_pressTransformable), HOST_FIELD(m_hoverInteractable), HOST_FIELD(m_pressInteractable),
              HOST_FIELD(m_holdInteractable), HOST_FIELD(m_holdDetectInteractor), HOST_FIELD(m_jumpoutDistance),
              HOST_FIELD(m_hoverDistance), HOST_FIELD(m_pressDistance), HOST_FIELD(m_handLimitOffsetDistance),
              HOST_FIELD(m_disableHandLimit), HOST_FIELD(m_isFocusable), HOST_FIELD(m_focusDistance),
              HOST_FIELD(m_isPressable), HOST_FIELD(m_apparentlyHeldOffset), HOST_FIELD(m_releaseReturnDelayDuration),
              HOST_FIELD(m_jumpoutDuration), HOST_FIELD(m_jumpoutEnterEase), HOST_FIELD(m_jumpoutExitEase),
              HOST_FIELD(m_isLongHoldable), HOST_FIELD(m_longHoldCompletionDuration), HOST_FIELD(m_longHoldLoopTiming),
              HOST_FIELD(m_gageRenderer), HOST_FIELD(m_gageParamName), HOST_FIELD(m_longHoldStartSound),
              HOST_FIELD(m_pressHapticIntensity), HOST_FIELD(m_pressHapticDuration), HOST_FIELD(m_focusEnteredEvent),
              HOST_FIELD(m_focusExitedEvent), HOST_FIELD(m_hoverEnteredEvent), HOST_FIELD(m_hoverExitedEvent),
              HOST_FIELD(m_pressEnteredEvent), HOST_FIELD(m_pressExitedEvent), HOST_FIELD(m_holdEnteredEvent),
              HOST_FIELD(m_holdExitedEvent), HOST_FIELD(m_longHoldCompletedEvent), HOST_FIELD(m_longHoldCancelledEvent),
              HOST_FIELD(m_longHoldProgressedEvent), HOST_OPERATION(UpdateInteractAbility),
              HOST_OPERATION(UpdatePressAbility), HOST_OPERATION(UpdateFocusAbility),
              HOST_OPERATION(ForceCancelInteract), HOST_ORDER(50))

    using Entering = Host::Observable<Host::HoverEnterArgs>;
    using Exiting = Host::Observable<Host::HoverExitArgs>;

public:
    // ---- Events. Each is published after the authored event of the same name ----

    /// The first hand has come near, and the last one has left.
    Entering OnHoverEnteredAsObservable() const { return m_onHoverEntered; }
    Exiting OnHoverExitedAsObservable() const { return m_onHoverExited; }

    /// A finger that comes from behind or from the side starts no press, but the exit event still comes when it leaves.
    Entering OnPressEnteredAsObservable() const { return m_onPressEntered; }
    Exiting OnPressExitedAsObservable() const { return m_onPressExited; }

    /// The interactor of these two is the button's detector, not the hand.
    Entering OnHoldEnteredAsObservable() const { return m_onHoldEntered; }
    Exiting OnHoldExitedAsObservable() const { return m_onHoldExited; }

    Host::Observable<Host::Unit> OnLongHoldCompletedAsObservable() const { return m_onLongHoldCompleted; }
    Host::Observable<Host::Unit> OnLongHoldCancelledAsObservable() const { return m_onLongHoldCancelled; }

    // ---- State ----

    /// From 0 to 1 during a long hold, and 0 otherwise.
    Host::ReadOnlyValue<float> ReactiveLongHoldProgress() const { return m_reactiveLongHoldProgress; }

    /// Whether the player's head is within `m_focusDistance`, measured along the floor. Follows only while focusable.
    Host::ReactiveValue<bool>& ReactiveIsFocused() { return m_reactiveIsFocused; }

    bool IsHovered() const { return m_hoverInteractable && m_hoverInteractable->IsHovered(); }
    bool IsPressed() const { return m_pressInteractable && m_pressInteractable->IsHovered(); }
    bool IsHeld() const { return m_holdInteractable && m_holdInteractable->IsHovered() && IsPressed(); }
    bool IsInteracting() const { return IsHovered() || IsPressed(); }

    // ---- Switches. When they end a touch, no exit events come; only a long hold reports that it was cancelled ----

    /// Switches the hover zone on or off, and with it the other zones if the button is pressable.
    void UpdateInteractAbility(bool isEnable);

    /// Switches only the press zone on or off.
    void UpdatePressAbility(bool isPressable);
    void UpdateFocusAbility(bool isFocusable) { m_isFocusable = isFocusable; }

    /// Ignores the hands that are in its zones, until they move. Call this when the button comes into sight although
    /// its object was active before; otherwise it does so by itself.
    void IgnorePresentHands();

    /// Ends any touch immediately and raises its exit events. Fingers that were pressing have to leave before they can
    /// press again.
    void ForceCancelInteract();

    Reach ReachOf(const Host::Interactable& interactable) const override;

protected:
    void OnCreated() override { StartAsync().Forget(); }
    void OnEnabled() override { IgnorePresentHands(); }
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    using Zone = Host::Ref<Host::SimpleInteractable>;

    struct Finger {
        Host::Ref<Host::Interactor> interactor;
        Host::Ref<Fennic::Velin::EntityAvatarPart> hand;  // empty without an avatar
        glm::vec3 offset{0};                              // from the part when it began to press, along the axis
    };

    Host::Task<> StartAsync();
    void LayOutZones();
    void Listen();
    void ListenTo(const Zone& zone, void (CustomDirectInteractable::*entered)(const Host::HoverEnterArgs&),
                  void (CustomDirectInteractable::*exited)(const Host::HoverExitArgs&));
    bool IsHeard(const Zone& zone) const;

    void OnHoverEntered(const Host::HoverEnterArgs& args);
    void OnHoverExited(const Host::HoverExitArgs& args);
    void OnPressEntered(const Host::HoverEnterArgs& args);
    void OnPressExited(const Host::HoverExitArgs& args);
    void OnHoldEntered(const Host::HoverEnterArgs& args);
    void OnHoldExited(const Host::HoverExitArgs& args);

    void BeginPress(const Host::HoverEnterArgs& args);
    void EndPress();
    Host::Task<> LongHoldAsync(Host::CancellationToken token);
    Host::Task<bool> CountDownAsync(Host::CancellationToken token);

    void UpdateFocus();
    void FollowFinger();
    float FingerDepth() const;
    bool IsHeldByAvatar() const { return !m_fingers.empty() && m_fingers.front().hand && IsHeld(); }
    void JumpOut();
    void ReturnLater();
    void MovePart(float z, float delay, Host::Ease ease);
    void PutPart(float z);

    // The parts. Distances are in metres along z, and durations in seconds.
    Host::Ref<Host::Transform> m_alwaysTransformable;  // jumps out, and follows the finger
    Host::Ref<Host::Transform> m_pressTransformable;   // moves with it, but only during a press
    Zone m_hoverInteractable;
    Zone m_pressInteractable;
    Zone m_holdInteractable;
    Host::Ref<HoverOnlyInteractor> m_holdDetectInteractor;

    float m_jumpoutDistance = 0.15f;  // limited to the depth of the hover zone
    float m_hoverDistance = 0.075f;
    float m_pressDistance = 0.025f;       // how far the part can be pushed in
    float m_handLimitOffsetDistance = 1;  // how much further the press zone reaches
    bool m_disableHandLimit = false;      // lets the avatar's hand sink into the button
    bool m_isFocusable = false;
    float m_focusDistance = 1.5f;
    bool m_isPressable = true;
    float m_apparentlyHeldOffset = 0.001f;  // distance of the detector from the hover zone
    float m_releaseReturnDelayDuration = 0.3f;
    float m_jumpoutDuration = 0.15f;  // also the duration of the return
    Host::Ease m_jumpoutEnterEase = Host::Ease::OutCubic;
    Host::Ease m_jumpoutExitEase = Host::Ease::InCubic;

    bool m_isLongHoldable = false;
    float m_longHoldCompletionDuration = 4;
    int m_longHoldLoopTiming = static_cast<int>(Host::FramePoint::Update);  // the `FramePoint` at which it is timed
    Host::Ref<Host::SpriteVisual> m_gageRenderer;
    std::string m_gageParamName = "_FillAmount";  // the float of the gauge's material that takes the progress
    Host::Ref<FNSound::FNSSource> m_longHoldStartSound;

    float m_pressHapticIntensity = 0.2f;
    float m_pressHapticDuration = 0.01f;

    Host::AuthoredEvent<> m_focusEnteredEvent;
    Host::AuthoredEvent<> m_focusExitedEvent;
    Host::AuthoredEvent<> m_hoverEnteredEvent;
    Host::AuthoredEvent<> m_hoverExitedEvent;
    Host::AuthoredEvent<> m_pressEnteredEvent;
    Host::AuthoredEvent<> m_pressExitedEvent;
    Host::AuthoredEvent<> m_holdEnteredEvent;
    Host::AuthoredEvent<> m_holdExitedEvent;
    Host::AuthoredEvent<> m_longHoldCompletedEvent;
    Host::AuthoredEvent<> m_longHoldCancelledEvent;
    Host::AuthoredEvent<float> m_longHoldProgressedEvent;

    // Set at the start.
    bool m_isReady = false;
    Host::Ref<Host::Material> m_gageMaterial;
    Host::Ref<Host::Collider> m_hoverCollider;
    Host::Ref<Host::Collider> m_pressCollider;
    Host::Ref<Host::Collider> m_holdCollider;
    float m_alwaysTransformableZMin = 0;
    float m_alwaysTransformableZOrigin = 0;
    float m_alwaysTransformableZMax = 0;
    glm::vec3 m_pressTransformableOrigin{0};

    // The current touch.
    Host::Ref<Host::InteractionManager> m_interactionManager;
    Host::HoverEnterArgs m_earlyPress;  // of a hand that has not hovered yet
    std::int64_t m_earlyPressFrame = 0;
    std::vector<Finger> m_fingers;   // all that press; the part follows the first
    float m_previousHandHeight = 0;  // that one's depth in the last frame
    Host::Tween m_partTween;
    Host::CancellationSource m_longHold;

    Host::Subject<Host::HoverEnterArgs> m_onHoverEntered;
    Host::Subject<Host::HoverExitArgs> m_onHoverExited;
    Host::Subject<Host::HoverEnterArgs> m_onPressEntered;
    Host::Subject<Host::HoverExitArgs> m_onPressExited;
    Host::Subject<Host::HoverEnterArgs> m_onHoldEntered;
    Host::Subject<Host::HoverExitArgs> m_onHoldExited;
    Host::Subject<Host::Unit> m_onLongHoldCompleted;
    Host::Subject<Host::Unit> m_onLongHoldCancelled;
    Host::ReactiveValue<float> m_reactiveLongHoldProgress;
    Host::ReactiveValue<bool> m_reactiveIsFocused;
};

}  // namespace Fennic::Solvane::Interaction::CustomDirect
