/*
 * Runs a push button made of a hover, a press and a hold zone, laid one behind the other along
 * local z. A hand in the hover zone makes the moving part jump out; once it presses, `OnFrame`
 * moves the part with the first finger and `OnLateFrame` holds the hands back. The hold zone
 * starts the long hold, which counts in a task of its own. `EndPress` lets go of the fingers and
 * puts the pressed part back. Until `StartAsync` has set `m_isReady`, frames do nothing.
 */
#include "game/interaction/controls/CustomDirectInteractable.h"

#include "engine/player/avatar/EntityAvatarPart.h"
#include "foundation/core/Required.h"
#include "game/interaction/controls/HoverOnlyInteractable.h"
#include "game/interaction/controls/StartControl.h"
#include "game/interaction/hands/PlayerHands.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/TouchInteractor.h"
#include "host/picture/Camera.h"
#include "host/tweens/TransformTweens.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::Interaction::CustomDirect {
namespace {

constexpr float MIN_LONG_HOLD_DURATION = 0.001f;
// Negative z is the side of the hover zone, so the gauge sits slightly before the part.
constexpr float GAGE_Z_POS_OFFSET = -0.0005f;

glm::vec3 WithZ(const glm::vec3& vector, float z) {
    return {vector.x, vector.y, z};
}

/// Gives the zone's first collider its middle and depth along z, and returns it.
Host::Ref<Host::Collider> LayOut(const Host::Interactable& zone, float middle, float depth) {
    const auto colliders = zone.Colliders();
    if (colliders.empty()) {
        throw Host::MissingComponentException(fmt::format("The zone \"{}\" has no collider.", zone.ObjectName()));
    }
    // Only z is replaced, so the width, height and sideways place come from content. The scale
    // equals the depth for a collider that is one unit deep.
    Host::Transform& place = *colliders.front()->Place();
    place.SetLocalPosition(WithZ(place.LocalPosition(), middle));
    place.SetLocalScale(WithZ(place.LocalScale(), depth));
    return colliders.front();
}

}  // namespace

// ---- Its start ----

Host::Task<> CustomDirectInteractable::StartAsync() {
    co_await PlayerHands::WaitForHubsAsync(Lifetime());
    m_isReady = StartControl(*this, [this] {
        m_gageMaterial = Required(*this, m_gageRenderer).OwnMaterial();
        m_gageMaterial->SetFloat(m_gageParamName, 0);
        // The colliders and the part's limits have to be there before the first event can arrive,
        // so the layout precedes the listening.
        LayOutZones();
        Listen();
    });
}

void CustomDirectInteractable::LayOutZones() {
    // The zones share z = 0 as the border between hover and press. With a hover distance of 0.1, a
    // press distance of 0.02 and a hand limit offset of 0.01, hover spans -0.1 to 0, press 0 to
    // 0.03, and hold 0.015 to 0.025.
    const float pressDepth = m_pressDistance + m_handLimitOffsetDistance;
    m_hoverCollider = LayOut(Required(*this, m_hoverInteractable), -m_hoverDistance / 2, m_hoverDistance);
    m_pressCollider = LayOut(Required(*this, m_pressInteractable), pressDepth / 2, pressDepth);
    m_holdCollider = LayOut(Required(*this, m_holdInteractable), m_pressDistance, m_handLimitOffsetDistance);

    const Host::Transform& hoverZone = *m_hoverCollider->Place();
    Host::Transform& detector = *Required(*this, m_holdDetectInteractor).Place();
    // The detector gets the size of the hover zone but reaches further in by
    // `m_apparentlyHeldOffset`.
    detector.SetLocalPosition(hoverZone.LocalPosition() + Host::Axis::Forward * m_apparentlyHeldOffset);
    detector.SetLocalScale(hoverZone.LocalScale());

    m_pressTransformableOrigin = Required(*this, m_pressTransformable).LocalPosition();
    m_alwaysTransformableZOrigin = Required(*this, m_alwaysTransformable).LocalPosition().z;
    // The jump goes towards the hand, and no further than the hover zone is deep: a jump of 0.15
    // with a hover distance of 0.1 ends 0.1 before the origin.
    m_alwaysTransformableZMin = m_alwaysTransformableZOrigin - std::min(m_jumpoutDistance, m_hoverDistance);
    m_alwaysTransformableZMax = m_alwaysTransformableZOrigin + m_pressDistance;
}

void CustomDirectInteractable::Listen() {
    using Button = CustomDirectInteractable;
    ListenTo(m_hoverInteractable, &Button::OnHoverEntered, &Button::OnHoverExited);
    ListenTo(m_pressInteractable, &Button::OnPressEntered, &Button::OnPressExited);
    ListenTo(m_holdInteractable, &Button::OnHoldEntered, &Button::OnHoldExited);
    // The first value raises neither event. A change that comes while the button is inactive or
    // not focusable is dropped, not raised later.
    m_reactiveIsFocused.Skip(1)
        .Where([this] { return IsActiveAndEnabled() && m_isFocusable; })
        .Subscribe([this](bool isFocused) { (isFocused ? m_focusEnteredEvent : m_focusExitedEvent).Invoke(); })
        .AddTo(this);
    m_reactiveLongHoldProgress.Where([this] { return static_cast<bool>(m_gageMaterial); })
        .Subscribe([this](float progress) { m_gageMaterial->SetFloat(m_gageParamName, progress); })
        .AddTo(this);
}

void CustomDirectInteractable::ListenTo(const Zone& zone,
                                        void (CustomDirectInteractable::*entered)(const Host::HoverEnterArgs&),
                                        void (CustomDirectInteractable::*exited)(const Host::HoverExitArgs&)) {
    const auto onEntered = [=, this](const Host::HoverEnterArgs& args) {
        if (IsHeard(zone)) {
            (this->*entered)(args);
        }
    };
    const auto onExited = [=, this](const Host::HoverExitArgs& args) {
        if (IsHeard(zone)) {
            (this->*exited)(args);
        } else if (IsActiveAndEnabled() && zone == m_pressInteractable) {
            EndPress();  // or the part and the hand would stay stuck to a zone that was switched off
        } else if (IsActiveAndEnabled() && zone == m_hoverInteractable) {
            // The exit handler is passed over here, so no hover event is raised, but the part must
            // not stay out.
            ReturnLater();
        }
    };
    zone->HoverEntered().Add(onEntered).AddTo(this);
    zone->HoverExited().Add(onExited).AddTo(this);
}

bool CustomDirectInteractable::IsHeard(const Zone& zone) const {
    // While the button is not pressable only the hover zone is heard, so the part still jumps out
    // but nothing can be pressed.
    return zone && zone->IsEnabled() && IsActiveAndEnabled() && (m_isPressable || zone == m_hoverInteractable);
}

// ---- Switches ----

void CustomDirectInteractable::UpdateInteractAbility(bool isEnable) {
    m_hoverInteractable->SetEnabled(isEnable);
    // Without this test, switching the interaction back on would also bring back pressing that
    // `UpdatePressAbility` has switched off.
    if (m_isPressable) {
        m_pressInteractable->SetEnabled(isEnable);
        m_holdInteractable->SetEnabled(isEnable);
        m_holdDetectInteractor->SetEnabled(isEnable && !m_fingers.empty());
    }
}

void CustomDirectInteractable::UpdatePressAbility(bool isPressable) {
    // The flag changes first, so an exit caused by switching off the zone goes unheard and ends in
    // `EndPress`, without the press exit events.
    m_isPressable = isPressable;
    m_pressInteractable->SetEnabled(isPressable);
}

void CustomDirectInteractable::IgnorePresentHands() {
    HoverOnlyInteractable::IgnorePresentHands(m_hoverInteractable);
    HoverOnlyInteractable::IgnorePresentHands(m_pressInteractable);
}

void CustomDirectInteractable::ForceCancelInteract() {
    const auto manager = m_interactionManager;
    // The manager is known from the first hover on; before that there is no heard hover to cancel.
    if (!manager) {
        return;
    }
    for (const Finger& finger : m_fingers) {
        if (const auto touch = finger.interactor.As<Host::TouchInteractor>()) {
            // Here and below the zones go from the innermost outwards, as a hand that draws back
            // would leave them.
            for (const auto& collider : {m_holdCollider, m_pressCollider, m_hoverCollider}) {
                touch->ForceRemoveCollider(collider);
            }
        }
    }
    if (m_holdDetectInteractor) {
        m_holdDetectInteractor->SetEnabled(false);  // ends its hover, and keeps it from beginning anew
    }
    for (const Zone& zone : {m_holdInteractable, m_pressInteractable, m_hoverInteractable}) {
        manager->CancelHover(zone);
    }
}

void CustomDirectInteractable::OnDisabled() {
    if (!m_isReady) {
        return;
    }
    ForceCancelInteract();
    EndPress();
    if (m_alwaysTransformable) {
        // `MovePart` starts no glide on a button that is not active, so the part is put at rest at
        // once.
        PutPart(m_alwaysTransformableZOrigin);
    }
}

Reach CustomDirectInteractable::ReachOf(const Host::Interactable& /*interactable*/) const {
    if (!m_isReady) {
        return {};
    }
    const Host::Transform& zone = *m_hoverCollider->Place();
    // The press distance is in the units of the zone's parent: 0.02 under a parent scaled by 2 is
    // 0.04 in the world. The point returned below is the hover zone's inner end, where pressing
    // begins.
    const float scale = zone.Parent() ? zone.Parent()->WorldScale().z : 1;
    return {ReachKind::Push, zone.PointToWorld({0, 0, 0.5f}), zone.Forward(), m_pressDistance * scale};
}

// ---- The zones ----

void CustomDirectInteractable::OnHoverEntered(const Host::HoverEnterArgs& args) {
    m_interactionManager = args.manager;
    // Only the first hand raises the events; a second one joins the hover silently.
    if (m_hoverInteractable->Hovering().size() == 1) {
        m_hoverEnteredEvent.Invoke();
        m_onHoverEntered.Publish(args);
    }
    // The handlers above may have ended the hover, so the state is asked for again.
    if (IsHovered() && !IsHeld()) {
        JumpOut();
    }
    // In a long frame a hand enters both zones at once, and the inner one may be told first.
    if (m_earlyPressFrame == Host::Clock::FrameCount() && m_earlyPress.interactor == args.interactor && IsPressed()) {
        // Taking the stored arguments out keeps one early entry from starting two presses. An
        // entry from an earlier frame is left unused, since it did not come through the hover zone
        // in time.
        BeginPress(std::exchange(m_earlyPress, {}));
    }
}

void CustomDirectInteractable::OnHoverExited(const Host::HoverExitArgs& args) {
    if (IsHovered()) {
        return;  // the other hand is still there
    }
    m_hoverExitedEvent.Invoke();
    m_onHoverExited.Publish(args);
    // A held part stays with its finger; `EndPress` sends it back later.
    if (!IsHeld()) {
        ReturnLater();
    }
}

void CustomDirectInteractable::OnPressEntered(const Host::HoverEnterArgs& args) {
    // A press has to come through the hover zone. A hand that gets in from the side or from behind
    // is only remembered, and counts if its hover entry follows in the same frame.
    if (args.interactor->IsHovering(m_hoverInteractable)) {
        BeginPress(args);
    } else {
        m_earlyPress = args;
        m_earlyPressFrame = Host::Clock::FrameCount();
    }
}

void CustomDirectInteractable::BeginPress(const Host::HoverEnterArgs& args) {
    // The third value is how far the finger is behind the part at the touch; `OnLateFrame` passes
    // it on so that the hand is held at that same depth.
    m_fingers.push_back({args.interactor, PlayerHands::SpawnedHand(PlayerHands::SideOf(args.interactor)),
                         PlayerHands::DepthBehind(*m_alwaysTransformable, *args.interactor->Place())});
    // A second finger is recorded and its hand held back, but the first one moves the part and has
    // raised the events.
    if (m_fingers.size() > 1) {
        return;
    }
    // The part moves by differences in depth, so it needs this start value; an old one would make
    // it leap in the first frame.
    m_previousHandHeight = FingerDepth();
    m_pressEnteredEvent.Invoke();
    m_onPressEntered.Publish(args);
    PlayerHands::Vibrate(args.interactor, {.intensity = m_pressHapticIntensity, .duration = m_pressHapticDuration});
}

void CustomDirectInteractable::OnPressExited(const Host::HoverExitArgs& args) {
    // This has to be asked before the erasing, which brings another finger to the front.
    const bool hasMovedPart = !m_fingers.empty() && m_fingers.front().interactor == args.interactor;
    std::erase_if(m_fingers, [&](const Finger& finger) { return finger.interactor == args.interactor; });
    if (!m_fingers.empty()) {
        // When the leading finger goes, the next one takes over from its own depth. Going from one
        // at 0.02 to one at 0.005 would otherwise throw the part back by 0.015.
        m_previousHandHeight = hasMovedPart ? FingerDepth() : m_previousHandHeight;
        return;
    }
    m_pressExitedEvent.Invoke();
    m_onPressExited.Publish(args);
    EndPress();
    m_longHold.Cancel();
    // `EndPress` sends the part back only when no hand hovers, so with one still there it has to
    // be sent out here.
    if (IsHovered()) {
        JumpOut();  // the other hand may still be before it
    }
}

void CustomDirectInteractable::OnHoldEntered(const Host::HoverEnterArgs& args) {
    if (!IsPressed()) {
        return;
    }
    m_holdEnteredEvent.Invoke();
    m_onHoldEntered.Publish(args);
    if (m_isLongHoldable && m_longHoldCompletionDuration > 0) {
        // The new source is in place before the old one is cancelled, so at most one countdown
        // goes on. The link to the lifetime ends it with the button too.
        std::exchange(m_longHold, Host::CancellationSource::Linked(Lifetime())).Cancel();
        LongHoldAsync(m_longHold.Token()).Forget();
    }
}

void CustomDirectInteractable::OnHoldExited(const Host::HoverExitArgs& args) {
    m_holdExitedEvent.Invoke();
    m_onHoldExited.Publish(args);
    // The cancelled countdown then raises the cancel events from `LongHoldAsync`.
    m_longHold.Cancel();
}

void CustomDirectInteractable::EndPress() {
    // Without fingers `OnFrame` stops moving the part and `OnLateFrame` lets go of the hands.
    m_fingers.clear();
    m_reactiveLongHoldProgress.Set(0);
    if (m_pressTransformable) {
        m_pressTransformable->SetLocalPosition(m_pressTransformableOrigin);
    }
    // A finger that has pushed through the hover zone may leave without passing it again.
    if (!IsHovered()) {
        ReturnLater();
    }
}

// ---- The long hold ----

Host::Task<> CustomDirectInteractable::LongHoldAsync(Host::CancellationToken token) {
    // A hold by something other than the avatar ends here, with no sound and neither a completed
    // nor a cancelled event.
    if (!IsHeldByAvatar()) {
        co_return;
    }
    if (m_longHoldStartSound) {
        m_longHoldStartSound->PlaySound();
    }
    const bool isComplete = co_await CountDownAsync(token);
    // The countdown returns normally when cancelled. This line tells a button that is going away
    // from a hold that was let go, and raises no events for the former.
    Lifetime().ThrowIfCancelled();
    m_reactiveLongHoldProgress.Set(0);
    if (isComplete) {
        m_longHoldCompletedEvent.Invoke();
        m_onLongHoldCompleted.Publish();
        // The finger may still be inside, but it is dropped, so it has to leave the press zone and
        // enter again to press once more.
        EndPress();
    } else {
        m_longHoldCancelledEvent.Invoke();
        m_onLongHoldCancelled.Publish();
    }
}

/// Returns whether the button was held for the whole time.
Host::Task<bool> CustomDirectInteractable::CountDownAsync(Host::CancellationToken token) {
    // The copy keeps a change of the setting from affecting a hold that has begun.
    const float duration = m_longHoldCompletionDuration;
    float elapsed = 0;
    while (!token.IsCancelled() && elapsed <= duration && IsHeldByAvatar()) {
        // After 0.5 of 2 seconds the progress is 0.25. The lower bound keeps a duration of zero
        // from dividing by zero.
        const float progress = std::min(elapsed / std::max(MIN_LONG_HOLD_DURATION, duration), 1.0f);
        m_reactiveLongHoldProgress.Set(progress);
        m_longHoldProgressedEvent.Invoke(progress);
        elapsed += Host::Clock::FrameTime();
        co_await Host::NextFrame(static_cast<Host::FramePoint>(m_longHoldLoopTiming));
    }
    // The last progress reported may be below 1: with a duration of 1 and frames of 0.3 it is 0.9,
    // and the next frame completes the hold at 1.2.
    co_return !token.IsCancelled() && elapsed >= duration;
}

// ---- Each frame ----

void CustomDirectInteractable::OnFrame() {
    if (!m_isReady) {
        return;
    }
    if (!m_fingers.empty()) {
        FollowFinger();
    }
    // Asking in each frame also switches the detector on again after `ForceCancelInteract`, once a
    // finger presses anew.
    m_holdDetectInteractor->SetEnabled(!m_fingers.empty() && m_isPressable && IsInteracting());
    if (m_isFocusable) {
        UpdateFocus();
    }
}

// The avatar has placed its hands in this frame; each is pushed back by as much as its finger is past the part.
void CustomDirectInteractable::OnLateFrame() {
    for (const Finger& finger : m_fingers) {
        if (finger.hand && !m_disableHandLimit) {
            PlayerHands::HoldBack(*finger.hand, *finger.interactor->Place(), *m_alwaysTransformable, finger.offset);
        }
    }
}

void CustomDirectInteractable::UpdateFocus() {
    // Without a hub the focus keeps its last value.
    if (const auto& hub = Platform::VRPlatformManager::Instance()) {
        const glm::vec3 way = hub->EyeCamera()->Place()->Position() - Place()->Position();
        // Height is left out: eyes 3 to the side and 4 in front are 5 away, however tall the
        // player is.
        m_reactiveIsFocused.Set(std::hypot(way.x, way.z) <= m_focusDistance);
    }
}

// ---- The moving part ----

void CustomDirectInteractable::FollowFinger() {
    const float depth = FingerDepth();
    // A finger that goes from 0.010 to 0.013 moves the part by 0.003. The depth is stored even
    // when the part is at its limit, so the part comes back as soon as the finger turns round.
    PutPart(m_alwaysTransformable->LocalPosition().z + depth - std::exchange(m_previousHandHeight, depth));
    // World positions are used, so the two parts need not have the same parent.
    m_pressTransformable->SetPosition(m_alwaysTransformable->Position());
    if (m_fingers.front().hand) {
        m_gageRenderer->Place()->SetLocalPosition({0, 0, m_alwaysTransformable->LocalPosition().z + GAGE_Z_POS_OFFSET});
    }
}

/// In the space of the part's parent, which stands still while the part moves.
float CustomDirectInteractable::FingerDepth() const {
    const glm::vec3 finger = m_fingers.front().interactor->Place()->Position();
    const auto parent = m_alwaysTransformable->Parent();
    return parent ? parent->PointToLocal(finger).z : finger.z;
}

void CustomDirectInteractable::JumpOut() {
    MovePart(m_alwaysTransformableZMin, 0, m_jumpoutEnterEase);
}

void CustomDirectInteractable::ReturnLater() {
    // During the delay a new hover can still replace the return, because `JumpOut` kills the
    // waiting tween.
    MovePart(m_alwaysTransformableZOrigin, m_releaseReturnDelayDuration, m_jumpoutExitEase);
}

// A handler of the event that leads here may have switched the button off or destroyed it.
void CustomDirectInteractable::MovePart(float z, float delay, Host::Ease ease) {
    m_partTween.Kill();
    if (m_alwaysTransformable && IsActiveAndEnabled()) {
        m_partTween = Host::TweenLocalPositionAlong(m_alwaysTransformable, Host::Axis::Forward, z, m_jumpoutDuration)
                          .Ease(ease)
                          .Delay(delay)
                          .LinkTo(this);
    }
}

void CustomDirectInteractable::PutPart(float z) {
    // A jump or return still under way would pull the part off the finger in the next frame.
    m_partTween.Kill();
    // With limits of -0.03 and 0.02, a finger that asks for 0.05 leaves the part at 0.02.
    const float within = Host::Clamp(z, m_alwaysTransformableZMin, m_alwaysTransformableZMax);
    m_alwaysTransformable->SetLocalPosition(WithZ(m_alwaysTransformable->LocalPosition(), within));
}

}  // namespace Fennic::Solvane::Interaction::CustomDirect
