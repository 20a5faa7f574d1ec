/*
 * Runs one spawn of the model as a single coroutine: fill the panel's gauge, show the handles,
 * then follow the hands each frame until they are far enough apart. Touch and grip events only set
 * flags on the two handles; the frame loop reads these and moves the prop. The recorded start is
 * the basis of every pose and scale on the way, so it must be set before the loop runs. Despawning
 * cancels the coroutine at its waits and triggers a separate clean-up, which also serves a flow
 * that has finished.
 */
#include "game/investigation/trial/props/ExpansionLabProp.h"

#include "engine/core/hub/VelinEventHelper.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/player/interaction/InteractionTrigger.h"
#include "foundation/animation/Easing.h"
#include "foundation/animation/MaterialTweens.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/investigation/trial/TrialInteraction.h"
#include "game/menus/MenuFeedback.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/physics/Collider.h"
#include "host/picture/visuals/Visual.h"
#include "host/tweens/TransformTweens.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Velin::Props::Inspection {
namespace {

using Platform::VRPlatformManager;
using Platform::VRDefine::HandType;
using Solvane::PlayMenuCue;

constexpr float LandingHeight = 0.1f;  // metres
constexpr float GaugeDrainRate = 2;

// The 360 degrees about x amount to no turn, which leaves a half turn about the vertical axis.
glm::quat TargetRotation() {
    return Host::EulerRotation({360, 180, 0});
}

bool IsInGame() {
    return VelinEventHelper::IsViewedCompletely(SystemSceneLayerType::InGame);
}

// Without the check, `None` would pass for the right hand.
UInput::TargetHandType GetTargetHandType(HandType handType) {
    if (handType != HandType::Left && handType != HandType::Right) {
        throw Host::ArgumentOutOfRangeException("handType", std::to_underlying(handType));
    }
    return handType == HandType::Left ? UInput::TargetHandType::Left : UInput::TargetHandType::Right;
}

// Only a collider directly below the tracked hand of that side counts, so the left hand cannot
// work the right handle.
bool IsPalmOf(HandType side, const Host::Ref<Host::Collider>& collider) {
    const Host::Transform& tracker = side == HandType::Left ? TrackingSpace::LeftHand() : TrackingSpace::RightHand();
    return collider && collider->Place()->Parent().Get() == &tracker;
}

float HandDistance() {
    return glm::distance(TrackingSpace::LeftHand().Position(), TrackingSpace::RightHand().Position());
}

void Buzz(HandType hand) {
    VRPlatformManager::Platform()->Vibrate(hand, 0.5f, 0.1f, 1);
}

/// The hands vanish at once, and fade back in.
void SetAreHandsHidden(bool areHidden) {
    if (const auto avatar = Solvane::Interaction::PlayerHands::CurrentAvatar()) {
        avatar->SetHandMaxAlpha(AlphaType::Type_ExpansionLab, HandType::Both, areHidden ? 0 : 1, areHidden);
    }
}

}  // namespace

// ---- The flow ----

Host::Task<> ExpansionLabProp::PlayOnSpawnAsync(Token despawned) {
    PlayMenuCue("SE_cmn_sinmon_panelON");
    StartAfresh();
    // Stays registered after the coroutine has ended, because the clean-up is due at the despawn
    // and not at the finish.
    m_ending = despawned.Register([this] { EndFlow(); });

    co_await TrialInteraction::WaitForPlayersTurnAsync(despawned);
    co_await GetInteractHandAsync(despawned);
    SetIsPanelOn(false);
    m_touchPanelAnimator->Fire(DECIDE_KEY);
    ShowHandles();
    // Runs alongside the appearance that has just started, and does not wait for its end.
    co_await Host::Delay(m_enableHandleDelay, despawned);
    co_await TrialInteraction::ReportAsync(0, despawned);

    co_await TrialInteraction::WaitForPlayersTurnAsync(despawned);
    // The handles react only from here on, once the sequence has had its report and given the turn
    // back. The listeners keep references to the elements of `m_handles`, which is a member array
    // and so does not move.
    std::ranges::for_each(m_handles, [this](Handle& handle) { SetupGrabCollier(handle); });
    while (!m_hasFinished) {
        co_await Host::NextFrame(despawned);
        // Under a menu the model stands still, even in the middle of a pull.
        if (IsInGame()) {
            UpdateExpansion();
        }
    }
}

// A model that has been pulled goes back first, unless somebody has put it in a new place since.
void ExpansionLabProp::StartAfresh() {
    if (m_start) {
        // Only the pose depends on whether the prop was moved. The scales go back in either case,
        // because pulling has changed them.
        const Host::Pose pose = m_leftAt == Place()->Position() ? m_start->pose : Place()->GetPose();
        ForceUpdateTransform(pose.position, pose.rotation, m_start->scale);
        m_scaler->SetLocalScale(m_start->scalerScale);
        m_touchPanelAnimator->Reset(DECIDE_KEY);
        m_touchPanelAnimator->SetEnabled(false);  // starts anew in its first state
        m_touchPanelAnimator->SetEnabled(true);
    }
    // Has to follow the reset above. Otherwise an opened model would record its final scale as the
    // start, and the next pull would begin from there.
    m_start = {Place()->GetPose(), Place()->LocalScale(), m_scaler->LocalScale()};
    m_hasFinished = false;
    HideHandles();
    SetIsPanelOn(true);
    m_gaugeRenderer->OwnMaterial()->SetFloat("_FillAmount", 0);
}

// A despawn can come in the middle of a grip. The listeners are gone then and no release would be
// heard, so the avatar's hands are brought back here.
void ExpansionLabProp::EndFlow() {
    m_listening.Clear();
    m_appearing.Kill();
    SetAreHandsHidden(false);
    if (!Lifetime().IsCancelled()) {
        m_leftAt = Place()->Position();
    }
}

// ---- The panel ----

/// Returns the hand that has filled the gauge.
Host::Task<HandType> ExpansionLabProp::GetInteractHandAsync(Token token) {
    // The handlers below write to these locals by reference. Their subscriptions are locals too,
    // declared later and so destroyed first, and none outlives the wait.
    HandType hand = HandType::None;
    float holdTime = 0;
    const auto isHeard = [token] { return !token.IsCancelled() && IsInGame(); };
    const auto entering = m_touchPanelTrigger->OnInteractorEnteredAsObservable().Where(isHeard).Subscribe(
        [&](const EventArgsInteract& touch) {
            // Throws for anything but a left or right hand, before the state below is touched.
            const bool isLeft = GetTargetHandType(touch.HandType()) == UInput::TargetHandType::Left;
            hand = touch.HandType();
            holdTime = 0;
            (isLeft ? OnStartHoldLeft : OnStartHoldRight).Invoke();
        });
    // A hand that leaves under a menu has left all the same.
    const auto leaving = m_touchPanelTrigger->OnInteractorExitAsObservable()
                             .Where([token] { return !token.IsCancelled(); })
                             .Subscribe([&] {
                                 hand = HandType::None;
                                 OnEndHoldLeft.Invoke();
                                 OnEndHoldRight.Invoke();
                             });
    for (;;) {
        co_await Host::NextFrame(token);
        const bool isHeld = hand != HandType::None;
        // With a hold duration of 2 seconds, one second of holding fills half the gauge, and it
        // drains in half a second. The draining is only for the eye, since a hand that enters
        // starts again at 0.
        holdTime = std::max(0.0f, holdTime + Host::Clock::FrameTime() * (isHeld ? 1 : -GaugeDrainRate));
        // A hand is required even when the time suffices, or a duration of 0 would fill the gauge
        // by itself.
        const bool isFull = isHeld && holdTime >= m_touchHoldDuration;
        m_gaugeRenderer->OwnMaterial()->SetFloat("_FillAmount",
                                                 isFull ? 1 : Host::InverseLerp(0, m_touchHoldDuration, holdTime));
        if (isFull) {
            co_return hand;
        }
        if (isHeld) {
            VRPlatformManager::Platform()->Vibrate(hand, 0.1f, 0.05f, 0.5f);
        }
    }
}

void ExpansionLabProp::SetIsPanelOn(bool isOn) const {
    m_touchPanelTrigger->SetInteractable(isOn);
    m_touchPanelTrigger->MyCollider()->SetEnabled(isOn);
}

// ---- The handles ----

void ExpansionLabProp::ShowHandles() {
    PlayMenuCue("SE_cmn_ARitem_on");
    m_sphere->SetActive(true);
    Host::Sequence together;
    // The model changes its scale at once, while the handles wait for their delay before they fade
    // in.
    together.Insert(0, Host::TweenScale(m_scaler, m_scaleBeforeExpansion, m_despawnTouchDuration));
    for (const auto& visual : m_handleRenderers) {
        together.Insert(m_spawnHandleDelay,
                        TweenFloat(visual->OwnMaterial(), m_handleAlphaPropertyName, 1, m_spawnHandleDuration));
    }
    m_appearing = together.LinkTo(this);
    m_appearing.Play();
}

void ExpansionLabProp::HideHandles() {
    // Completing rather than killing takes the scaler to `m_scaleBeforeExpansion`, on which
    // `TargetScale` relies. It must come before the alpha is set, because the completed fade ends
    // at 1.
    m_appearing.Complete();
    m_sphere->SetActive(false);
    for (const auto& visual : m_handleRenderers) {
        visual->OwnMaterial()->SetFloat(m_handleAlphaPropertyName, 0);
    }
    for (Handle& handle : m_handles) {
        // Keeps the side and clears both flags, so no touch or grip carries over to the next use.
        handle = {handle.side};
        ColliderOf(handle)->SetEnabled(false);
        GetHand(handle.side)->SetActive(false);
    }
}

const Host::Ref<Host::SceneObject>& ExpansionLabProp::GetHand(HandType hand) const {
    if (hand != HandType::Left && hand != HandType::Right) {
        throw Host::InvalidOperationException("There are only a left and a right ghost hand.");
    }
    return hand == HandType::Left ? m_leftHand : m_rightHand;
}

const Host::Ref<Host::Collider>& ExpansionLabProp::ColliderOf(const Handle& handle) const {
    return handle.side == HandType::Left ? m_leftCollider : m_rightCollider;
}

void ExpansionLabProp::SetupGrabCollier(Handle& handle) {
    const auto& collider = ColliderOf(handle);
    const auto& grip = VelinManager::Inputs()->ButtonStatus(GetTargetHandType(handle.side), UInput::ButtonType::Grab);
    const auto isOwnHand = [&handle](const Host::Ref<Host::Collider>& other) { return IsPalmOf(handle.side, other); };
    const auto mayTouch = [] { return IsInGame() && TrialInteraction::IsPlayersTurn(); };

    collider->SetEnabled(true);
    // A touch begins only in the game and in the player's turn, but its end is always heard, so a
    // handle does not stay touched behind a menu.
    m_listening.Add(collider->EnteredAsObservable().Where(isOwnHand).Where(mayTouch).Subscribe(
        [this, &handle] { OnTouchChanged(handle, true); }));
    m_listening.Add(
        collider->LeftAsObservable().Where(isOwnHand).Subscribe([this, &handle] { OnTouchChanged(handle, false); }));
    // The hand must touch the handle at the moment the grip closes; one that arrives already
    // closed has to open first. Once held, the handle stays held until the grip opens, even if the
    // hand leaves the collider.
    m_listening.Add(grip.ActivatedAsObservable()
                        .Where([&handle] { return handle.isTouched && IsInGame(); })
                        .Subscribe([this, &handle] { OnGripChanged(handle, true); }));
    m_listening.Add(grip.DeactivatedAsObservable().Subscribe([this, &handle] { OnGripChanged(handle, false); }));
}

void ExpansionLabProp::OnTouchChanged(Handle& handle, bool isTouched) {
    handle.isTouched = isTouched;
    GetHand(handle.side)->SetActive(isTouched && !handle.isHeld);
    if (isTouched && !handle.isHeld) {
        Buzz(handle.side);
    }
}

void ExpansionLabProp::OnGripChanged(Handle& handle, bool isClosed) {
    handle.isHeld = isClosed;
    GetHand(handle.side)->SetActive(handle.isTouched && !isClosed);
    SetAreHandsHidden(isClosed);
    if (isClosed) {
        Buzz(handle.side);
    }
    // Holds only when the second grip closes, since a release has just cleared one flag. Each new
    // two-handed grip therefore measures its own starting distance.
    if (AreBothHeld()) {
        m_initialDistance = HandDistance();
        PlayMenuCue("SE_cmn_sinmon_roomhold");
    }
}

// ---- Pulling ----

void ExpansionLabProp::UpdateExpansion() {
    // The ghost hands stay at the handles, wherever the player's own hands are.
    for (const Handle& handle : m_handles) {
        GetHand(handle.side)->Place()->SetPosition(ColliderOf(handle)->Place()->Position());
    }
    // Letting go with either hand gives up the pull: the model glides back to its start over the
    // next frames.
    if (!AreBothHeld()) {
        return UpdateTransform(m_start->pose.position, m_start->pose.rotation, m_start->scale);
    }
    FollowHands();
    // Judged by the hands and not by the model, which may still lag behind through the smoothing;
    // `Finish` covers the rest in one jump.
    if (ShouldSuccess(HandDistance())) {
        Finish();
    }
}

void ExpansionLabProp::FollowHands() {
    const glm::vec3 left = TrackingSpace::LeftHand().Position();
    const glm::vec3 right = TrackingSpace::RightHand().Position();
    const glm::vec3 middle = (left + right) / 2.0f + m_grabOffset;
    // The cross product is level and at right angles to the line between the hands, so a
    // difference in height does not tilt the model. A left hand at x = -1 and a right hand at x =
    // 1 give (0, 0, -2).
    const glm::quat rotation = Host::LookRotation(glm::cross(-Host::Axis::Up, left - right)) * m_start->pose.rotation;
    const float distance = HandDistance();
    // Hands that gripped 0.4 m apart and are now at 0.2 m give 0.75 of the starting scale. The
    // division is sound, as a distance below the initial one means that this is above 0.
    if (distance < m_initialDistance) {
        return UpdateTransform(
            middle, rotation,
            Host::Lerp(m_start->scale * MINIMUM_SCALE_RATE, m_start->scale, distance / m_initialDistance));
    }
    // From 0.4 m towards 0.8 m, a distance of 0.6 m is half the way, but t is only 0.125. The
    // model stays near the hands at first and rushes to its landing at the end. At t = 0 the pose
    // and scale match those of the branch above, so nothing jumps between them.
    const float t =
        Easing::EaseInCubic(0.0f, 1.0f, Host::InverseLerp(m_initialDistance, m_successHandDistance, distance));
    UpdateTransform(Host::Lerp(middle, Landing(), t), Host::Nlerp(rotation, TargetRotation(), t),
                    Host::Lerp(m_start->scale, TargetScale(), t));
}

// The anchor moves with the final rotation and scale, so the landing is worked out after them.
void ExpansionLabProp::Finish() {
    // Ends the frame loop, but the listeners stay until the despawn. Opening the grips can thus
    // still bring back the avatar's hands.
    m_hasFinished = true;
    HideHandles();
    ForceUpdateTransform(Place()->Position(), TargetRotation(), TargetScale());
    Place()->SetPosition(Landing());
    PlayMenuCue("SE_cmn_sinmon_roomIN");
    TrialInteraction::End(0);
}

// Uses the head's position at the time of the call, so the goal moves along with the player during
// the pull.
glm::vec3 ExpansionLabProp::Landing() const {
    const glm::vec3 head = TrackingSpace::Head().Position();
    return GetTargetPosition({head.x, LandingHeight, head.z});
}

glm::vec3 ExpansionLabProp::TargetScale() const {
    // Cancels the scaler: at 0.05 the prop grows to 20, and the product is 1. Only x is read, so
    // the scale before expansion should be uniform; 0 gives 1 instead of a division by zero.
    return glm::vec3(m_scaleBeforeExpansion.x != 0 ? 1 / m_scaleBeforeExpansion.x : 1);
}

glm::vec3 ExpansionLabProp::GetTargetPosition(const glm::vec3& point) const {
    // With the prop at 5, its anchor at 7 and the point at 10 on one axis, the prop goes to 8,
    // which carries the anchor to 10.
    return point - m_anchor->Position() + Place()->Position();
}

void ExpansionLabProp::UpdateTransform(const glm::vec3& position, const glm::quat& rotation, const glm::vec3& scale) {
    const float seconds = Host::Clock::FrameTime();
    Host::Transform& place = *Place();
    place.SetPosition(Host::SmoothDamp(place.Position(), position, m_positionVelocity, m_positionSmoothTime, seconds));
    // The turn has a fixed top speed: 90 degrees per second allow 1.8 degrees in a frame of 0.02
    // seconds.
    place.SetRotation(Host::RotateTowards(place.Rotation(), rotation, m_maxDegreesDelta * seconds));
    place.SetLocalScale(Host::SmoothDamp(place.LocalScale(), scale, m_scaleVelocity, m_scaleSmoothTime, seconds));
}

void ExpansionLabProp::ForceUpdateTransform(const glm::vec3& position, const glm::quat& rotation,
                                            const glm::vec3& scale) {
    Place()->SetPose({position, rotation});
    Place()->SetLocalScale(scale);
    // Speed left over from earlier smoothing would otherwise push the prop away from the pose just
    // set.
    m_positionVelocity = {};
    m_scaleVelocity = {};
}

}  // namespace Fennic::Velin::Props::Inspection
