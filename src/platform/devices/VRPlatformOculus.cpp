/*
 * Answers questions about buttons, sticks and tracking from the headset's controllers, and
 * switches to a desktop device when the controllers stay out of sight. The update handler that
 * OnInitialize registers runs LookForControllers, which creates or destroys m_standIn. While
 * m_standIn exists, the button, stick and tracking state queries are forwarded to it. Otherwise
 * ControlsOf maps a button to physical controls, and Ask puts one question about them to one hand
 * or to both. Recentring and vibration run as tasks over several frames.
 */
#include "platform/devices/VRPlatformOculus.h"

#include "foundation/core/IfThere.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/headset/Headset.h"
#include "host/input/Cursor.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "host/services/Application.h"
#include "host/streams/TimeStreams.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/AchivementsOculus.h"
#include "platform/tracking/HandTracker.h"

#include <algorithm>
#include <vector>

namespace Fennic::Platform {

using Host::HandControl;
using Host::Headset;

namespace {

using HandType = VRDefine::HandType;
using Buttons = VRDefine::Buttons;

using Controls = std::vector<HandControl>;

/// Any one of the controls does.
struct ButtonControls {
    Controls left;
    Controls right;
    bool isForBoth = true;  // whether one can ask about both hands at once
};

const ButtonControls& ControlsOf(Buttons button) {
    // An entry that ends in false answers no for Both, even while one hand holds the button.
    // OutGameMenu also has an empty list on the right, so there it is never held. The table is
    // static because callers receive a reference into it.
    static const std::map<Buttons, ButtonControls> all{
        {Buttons::PositionReset, {{HandControl::Stick}, {HandControl::Stick}}},
        {Buttons::TriggerOnly, {{HandControl::Trigger}, {HandControl::Trigger}}},
        {Buttons::TriggerAction, {{HandControl::Trigger}, {HandControl::Trigger, HandControl::PrimaryButton}}},
        {Buttons::GripAction, {{HandControl::Grip}, {HandControl::Grip}}},
        {Buttons::Cancel, {{HandControl::SecondaryButton, HandControl::Menu}, {HandControl::SecondaryButton}}},
        {Buttons::InGameMenu, {{HandControl::SecondaryButton}, {HandControl::SecondaryButton}}},
        {Buttons::OutGameMenu, {{HandControl::Menu}, {}, false}},
        {Buttons::Teleport, {{HandControl::StickUp}, {HandControl::StickUp}}},
        {Buttons::MoveUp, {{HandControl::StickUp}, {HandControl::StickUp}}},
        {Buttons::MoveDown, {{HandControl::StickDown}, {HandControl::StickDown}}},
        {Buttons::MoveLeft, {{HandControl::StickLeft}, {HandControl::StickLeft}}},
        {Buttons::MoveRight, {{HandControl::StickRight}, {HandControl::StickRight}}},
        {Buttons::ThumbGesture,
         {{HandControl::PrimaryButton, HandControl::SecondaryButton, HandControl::Stick},
          {HandControl::PrimaryButton, HandControl::SecondaryButton, HandControl::Stick},
          false}},
        {Buttons::IndexGesture, {{HandControl::Trigger}, {HandControl::Trigger}, false}},
        {Buttons::MiddleGesture, {{HandControl::Grip}, {HandControl::Grip}, false}},
        {Buttons::Decide, {{HandControl::PrimaryButton}, {HandControl::PrimaryButton}}},
    };
    // Buttons without an entry get two empty lists, for which each question answers no.
    static const ButtonControls none;
    const auto found = all.find(button);
    return found == all.end() ? none : found->second;
}

using Question = bool (*)(Host::Hand, const Controls&);

// The test is a template argument, so that each instance is a plain function that fits Question
// and can be handed to Ask.
template <bool (*Test)(Host::Hand, HandControl)>
bool Any(Host::Hand hand, const Controls& controls) {
    return std::ranges::any_of(controls, [&](HandControl control) { return Test(hand, control); });
}

bool WasHeld(Host::Hand hand, HandControl control) {
    // Works out the state before this frame from the present one. A control that is held now was
    // held before unless it has just gone down; one that is not held now was held before if it has
    // just gone up.
    return Headset::IsHeld(hand, control) ? !Headset::WentDown(hand, control) : Headset::WentUp(hand, control);
}

// A button stays held while he presses or releases a second one of its controls.
bool WentDown(Host::Hand hand, const Controls& controls) {
    // With SecondaryButton held, pressing Menu as well is no new press of Cancel on the left hand,
    // since one of its controls was already held. Swapping one for the other within a frame
    // reports neither a press nor a release.
    return Any<Headset::IsHeld>(hand, controls) && !Any<WasHeld>(hand, controls);
}
bool WentUp(Host::Hand hand, const Controls& controls) {
    return Any<WasHeld>(hand, controls) && !Any<Headset::IsHeld>(hand, controls);
}

bool Ask(HandType hand, Buttons button, Question question) {
    const ButtonControls& controls = ControlsOf(button);
    switch (hand) {
        case HandType::Left:
            return question(Host::Hand::Left, controls.left);
        case HandType::Right:
            return question(Host::Hand::Right, controls.right);
        case HandType::Both:
            // Each hand is asked separately, so a press on the right counts as a press for Both
            // even while the left already holds the button.
            return controls.isForBoth &&
                   (question(Host::Hand::Left, controls.left) || question(Host::Hand::Right, controls.right));
        default:
            // None is answered with no here, whereas VRPlatformNone throws for it.
            return false;
    }
}

/// For questions that only make sense about one hand.
std::optional<Host::Hand> OneHand(HandType hand) {
    if (hand == HandType::Left) {
        return Host::Hand::Left;
    }
    // Both and None give an empty result, and each caller picks its own fallback: GetAxisStick2D
    // asks for both hands, the tracking state takes the right one, and GetAxis1D returns 0.
    return hand == HandType::Right ? std::optional(Host::Hand::Right) : std::nullopt;
}

}  // namespace

// ---- The device ----

bool VRPlatformOculus::IsQuest() const {
    return m_headsetType >= 8 && m_headsetType <= 4095;
}

VRDefine::ControllerType VRPlatformOculus::GetHandControllerType(HandType /*hand*/) const {
    return VRDefine::ControllerType::OculusTouch;
}

// The watcher skips the count that it finds at the start, so that only later recentrings by the
// headset are passed on.
void VRPlatformOculus::OnInitialize() {
    m_headsetType = Headset::ModelCode();
    // Before the rig takes over the head's new pose, and with it the player's body.
    Host::Watch([] { return Headset::RecentreCount(); }, Host::FramePoint::PreUpdate)
        .SkipCurrent()
        .Subscribe([] { VRPlatformManager::Instance()->OnHardwareRecentered(); })
        .AddTo(this);
    Host::EveryUpdate()
        .Subscribe([this] {
            LookForControllers();
            if (IsAvailableRecenter() && IsRecenterDown()) {
                EmitRecenterAsync().Forget();
            }
        })
        .AddTo(this);
}

// ---- Without controllers ----

void VRPlatformOculus::LookForControllers() {
    constexpr double Patience = 5;  // seconds; a controller that is only hidden comes back sooner, or is in use
    const double now = Host::Clock::UnscaledTime();
    const bool isWorn = Headset::IsRunning() && Host::Application::HasFocus().Value();
    const float pressed = std::max(Headset::GripValue(Host::Hand::Both), Headset::TriggerValue(Host::Hand::Both));
    if (Headset::IsTracked(Host::Hand::Both) || pressed > 0 || (!isWorn && !m_standIn)) {
        m_controllersSeenAt = now;
    }
    const bool areOff = now - m_controllersSeenAt > Patience;
    if (isWorn && areOff != static_cast<bool>(m_standIn)) {
        areOff ? BeginStandIn() : EndStandIn();
    }
}

void VRPlatformOculus::BeginStandIn() {
    // Without a desktop device m_standIn stays empty, so the controllers keep being asked, and
    // this call repeats each frame while they are off.
    if (!m_desktop) {
        return;
    }
    m_standIn = Host::Clone(m_desktop, Place());
    // Queries are forwarded as soon as m_standIn is set, and the desktop device can answer them
    // only after its initialisation.
    m_standIn->OnInitialize();
    const auto trackers = VRPlatformManager::Trackers();
    // Kept before the change, so that EndStandIn can give the player his own primary hand back.
    m_handBefore = trackers->PrimaryHand();
    trackers->ChangePrimaryHand(HandType::Right);  // the mouse points with no other
    SetActiveIfThere(m_controllersOffSign, true);
}

void VRPlatformOculus::EndStandIn() {
    // m_standIn is emptied before the destruction, so that no query made meanwhile reaches the
    // dying device.
    Host::DestroyNow(std::exchange(m_standIn, nullptr)->Self());
    SetActiveIfThere(m_controllersOffSign, false);
    Host::Cursor::SetIsLocked(false);
    Host::Cursor::SetIsVisible(true);
    VRPlatformManager::Instance()->RightHandObject()->MyTransform()->SetLocalPose({});
    VRPlatformManager::Trackers()->ChangePrimaryHand(m_handBefore);
}

// ---- Recentring ----

Host::Task<> VRPlatformOculus::EmitRecenterAsync() {
    constexpr float HoldSeconds = 0.5f;
    // With frames of 0.2 seconds, the button is checked at 0, 0.2 and 0.4, and the view is
    // recentred at 0.6. Letting go at one of these checks ends the task without recentring.
    // Unscaled time keeps the hold equally long when the game is slowed or paused.
    for (float elapsed = 0; elapsed <= HoldSeconds; elapsed += Host::Clock::UnscaledFrameTime()) {
        if (!IsRecenterPushing()) {
            co_return;
        }
        co_await Host::NextFrame(Lifetime());
    }
    VRPlatformManager::Instance()->Recenter();
}

void VRPlatformOculus::OnBackFromRoot() {
    Headset::ShowQuitDialog();
}

void VRPlatformOculus::UnlockAchievement(int id) {
    AchivementsOculus::UnlockAchivement(id).Forget();
}

// ---- Buttons, sticks, fingers ----

bool VRPlatformOculus::GetButton(HandType hand, Buttons button) const {
    return m_standIn ? m_standIn->GetButton(hand, button) : Ask(hand, button, Any<Headset::IsHeld>);
}

bool VRPlatformOculus::GetButtonPressed(HandType hand, Buttons button) const {
    return m_standIn ? m_standIn->GetButtonPressed(hand, button) : Ask(hand, button, WentDown);
}

bool VRPlatformOculus::GetButtonReleased(HandType hand, Buttons button) const {
    return m_standIn ? m_standIn->GetButtonReleased(hand, button) : Ask(hand, button, WentUp);
}

bool VRPlatformOculus::GetTouch(HandType hand, Buttons button) const {
    // Grip is left out, so the middle finger bends only by a real press. Both also gives false,
    // because the table refuses it for these two gestures.
    const bool isFelt = button == Buttons::ThumbGesture || button == Buttons::IndexGesture;
    return isFelt && Ask(hand, button, Any<Headset::IsTouched>);
}

float VRPlatformOculus::GetAxis1D(HandType hand, Buttons button) const {
    const auto one = OneHand(hand);
    if (one && button == Buttons::IndexGesture) {
        return Headset::TriggerValue(*one);
    }
    return one && button == Buttons::MiddleGesture ? Headset::GripValue(*one) : 0;
}

glm::vec2 VRPlatformOculus::GetAxisStick2D(HandType hand) const {
    return m_standIn ? m_standIn->GetAxisStick2D(hand) : Headset::Stick(OneHand(hand).value_or(Host::Hand::Both));
}

float VRPlatformOculus::GetFingerCurl(HandType hand, VRDefine::FingerType finger) const {
    // A finger that merely rests on its control counts as bent, so the result is either 0 or 1
    // with nothing between.
    const auto isBent = [&](Buttons button) { return GetButton(hand, button) || GetTouch(hand, button); };
    switch (finger) {
        case VRDefine::FingerType::Thumb:
            return isBent(Buttons::ThumbGesture) ? 1 : 0;
        case VRDefine::FingerType::Index:
            return isBent(Buttons::IndexGesture) ? 1 : 0;
        case VRDefine::FingerType::Middle:
            return isBent(Buttons::MiddleGesture) ? 1 : 0;
        default:
            return 0;
    }
}

// ---- Tracking ----

VRDefine::TrackerState VRPlatformOculus::InternalGetHandTrackerState(HandType hand) const {
    if (m_standIn) {
        return m_standIn->GetHandTrackerState(hand);
    }
    return Headset::IsTracked(OneHand(hand).value_or(Host::Hand::Right)) ? VRDefine::TrackerState::Tracking
                                                                         : VRDefine::TrackerState::NotTracked;
}

void VRPlatformOculus::SetHMDTrackingEnable(bool isEnable) {
    Headset::SetPositionTracking(isEnable);
    Headset::SetRotationTracking(isEnable);
}

void VRPlatformOculus::SetTrackingOrigin(VRDefine::TrackingOriginMode trackingOriginMode) {
    switch (trackingOriginMode) {
        case VRDefine::TrackingOriginMode::Standing:
            Headset::SetOrigin(Host::TrackingOrigin::Floor);
            break;
        case VRDefine::TrackingOriginMode::Seated:
            Headset::SetOrigin(Host::TrackingOrigin::Eye);
            break;
        // Leaves the headset's origin as it is, but the mode is still published below.
        case VRDefine::TrackingOriginMode::MAX:
            break;
        default:
            throw Host::ArgumentOutOfRangeException("trackingOriginMode", static_cast<int>(trackingOriginMode));
    }
    // Set after the switch, so that an invalid mode throws before subscribers hear of it.
    m_trackingOriginModeSubject.Set(trackingOriginMode);
}

// ---- Vibration ----

void VRPlatformOculus::Vibrate(HandType hand, float duration, float amplitude, float frequency) {
    if (hand == HandType::Both) {
        Vibrate(HandType::Right, duration, amplitude, frequency);
        Vibrate(HandType::Left, duration, amplitude, frequency);
    } else if (OneHand(hand)) {
        // An earlier run must be cancelled first. It would otherwise wake up later and send the
        // rest of its own vibration over the new one.
        ForceStopVibrate(hand);
        // The source is stored under the hand, where ForceStopVibrate finds it to cancel this run.
        const auto& run = m_vibrations[hand] = Host::CancellationSource();
        VibrateAsync(hand, duration, amplitude, frequency, run.Token()).Forget();
    }
}

Host::Task<> VRPlatformOculus::VibrateAsync(HandType hand, float duration, float amplitude, float frequency,
                                            Host::CancellationToken token) {
    constexpr float LongestCommandSeconds = 2;  // the device forgets a command after a while
    // The loop below sends nothing for such a duration, so the call acts as a stop. OneHand has a
    // value here, because Vibrate starts this task only for Left or Right.
    if (duration <= 0) {
        Headset::SetVibration(*OneHand(hand), 0, 0);
    }
    // A vibration of 5 seconds sends commands for 5, 3 and 1 seconds and waits 2, 2 and 1 seconds
    // between them. Each command covers the whole rest, so a late frame leaves no gap before the
    // next one.
    for (float remaining = duration; remaining > 0; remaining -= LongestCommandSeconds) {
        Headset::SetVibration(*OneHand(hand), frequency, amplitude, remaining);  // ends by itself, between two frames
        co_await Host::Delay(std::min(remaining, LongestCommandSeconds), token, {.isUnscaled = true});
    }
}

void VRPlatformOculus::ForceStopVibrate(HandType hand) {
    if (hand == HandType::Both) {
        ForceStopVibrate(HandType::Left);
        ForceStopVibrate(HandType::Right);
    } else if (const auto run = m_vibrations.extract(hand)) {
        // Extracting the entry makes a second stop do nothing. An entry outlives a run that ended
        // by itself; then there is nothing left to cancel, and the controller is just set to zero
        // once more.
        run.mapped().Cancel();
        Headset::SetVibration(*OneHand(hand), 0, 0);
    }
}

}  // namespace Fennic::Platform
