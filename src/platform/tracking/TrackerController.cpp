/*
 * Connects the platform's input with both hands and decides which hand is primary. The constructor
 * subscribes each hand to the laser reservations, two buttons, its tracking state and changes of
 * the primary hand. A hand that lets go of its last held button becomes primary; this is published
 * to both hands, which update their lasers. Laser visibility and tracking permission each come
 * from a list of reservations.
 */
#include "platform/tracking/TrackerController.h"

#include "host/base/Text.h"
#include "platform/laser/LaserController.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Platform {

using VRDefine::ControllerType;
using VRDefine::HandDeviceTrackingPermission;
using VRDefine::HandType;
using VRDefine::LaserVisibleState;

namespace {

// `ForceDisabled` hides the laser and sets the hand's disabled flag. `AlwaysShow` shows it without
// automatic disappearance, and other states show it with automatic disappearance.
void ShowLaser(HandTracker& hand, LaserVisibleState state) {
    const bool isAllowed = state != LaserVisibleState::ForceDisabled;
    hand.Laser()->SetIsAutoDisappear(isAllowed && state != LaserVisibleState::AlwaysShow);
    hand.Laser()->SetIsVisibleLaser(isAllowed);
    hand.SetFlagDisabledLaser(!isAllowed);
}

}  // namespace

TrackerController::TrackerController(const TrackerComponents& trackers, Host::Ref<BaseVRPlatform> platform)
    : m_platform(std::move(platform)) {
    FollowHand(trackers.RightHand());
    FollowHand(trackers.LeftHand());
    // This has to follow both subscriptions, or the hands would miss the change. The stored hand
    // is still `None`, so `Right` passes the check for equality and is published.
    ChangePrimaryHand(HandType::Right);
}

void TrackerController::FollowHand(const Host::Ref<HandTracker>& hand) {
    const HandType type = hand->HandType();
    m_reserveLaserVisible.ReactiveCurrentPriority()
        .TakeUntilDestroyed(hand.Get())
        .Subscribe([hand](int priority) { ShowLaser(*hand, static_cast<LaserVisibleState>(priority)); })
        .AddTo(m_subscriptions);
    FollowButton(hand, VRDefine::Buttons::TriggerAction);
    FollowButton(hand, VRDefine::Buttons::Decide);
    m_platform->HandTrackerStateChangedObservable(type)
        .TakeUntilDestroyed(hand.Get())
        .Subscribe(
            [hand](VRDefine::TrackerState state) { hand->SetFlagTracked(state == VRDefine::TrackerState::Tracking); })
        .AddTo(m_subscriptions);
    m_subjectPrimaryHandChanged.TakeUntilDestroyed(hand.Get())
        .Subscribe([hand](HandType primary) { hand->OnPrimaryHandChanged(primary); })
        .AddTo(m_subscriptions);
    // The delegate holds the platform itself and not this controller, because it is not part of
    // `m_subscriptions` and may be called after the controller is gone.
    hand->Laser()->SetDelegateVibrate([platform = m_platform, type](float duration, float power) {
        constexpr float Frequency = 0.5f;
        platform->Vibrate(type, duration, power, Frequency);
    });
}

void TrackerController::FollowButton(const Host::Ref<HandTracker>& hand, VRDefine::Buttons button) {
    m_platform->ButtonAsObservable(hand->HandType(), button)
        .SkipCurrent()
        .TakeUntilDestroyed(hand.Get())
        .Subscribe([this, hand] {
            // He may let go of one of the buttons that count while he still holds another.
            const auto isHeld = [&](VRDefine::Buttons each) { return m_platform->GetButton(hand->HandType(), each); };
            // With both buttons down, releasing the trigger leaves this true and the primary hand
            // as it was. Releasing the other one too makes it false.
            const bool isPulled = isHeld(VRDefine::Buttons::TriggerAction) || isHeld(VRDefine::Buttons::Decide);
            hand->Laser()->OnTriggerChanged(isPulled);
            if (!isPulled) {
                ChangePrimaryHand(hand->HandType());
            }
        })
        .AddTo(m_subscriptions);
}

void TrackerController::ChangePrimaryHand(HandType target) {
    if (target == m_primaryHand) {
        return;
    }
    if (target == HandType::Both) {
        throw Host::ArgumentOutOfRangeException(
            Host::Format("ChangePrimaryHand cannot process given value of '{0}'", target));
    }
    // Stored before it is published, so that subscribers who ask for `PrimaryHand` get the new
    // one.
    m_primaryHand = target;
    m_subjectPrimaryHandChanged.Publish(target);
}

ControllerType TrackerController::GetPrimaryControllerType() const {
    return m_platform->GetHandControllerType(m_primaryHand == HandType::None ? HandType::Right : m_primaryHand);
}

ControllerType TrackerController::GetSecondaryControllerType() const {
    // `None` counts as right for the primary controller, so here it gives the left one, as `Right`
    // does.
    return m_platform->GetHandControllerType(m_primaryHand == HandType::Left ? HandType::Right : HandType::Left);
}

void TrackerController::ReserveLaserVisibleState(LaserVisibleState target, const Host::Identity& source) {
    m_reserveLaserVisible.AddReserve(static_cast<int>(target), source);
}

void TrackerController::DisposeLaserVisibleState(const Host::Identity& source) {
    m_reserveLaserVisible.RemoveReserve(source);
}

void TrackerController::AddTrackingPermission(const Host::Identity& key, HandDeviceTrackingPermission value) {
    m_reservesTrackingPermittion.AddReserve(static_cast<int>(value), key);
}

void TrackerController::RemoveTrackingPermission(const Host::Identity& key) {
    m_reservesTrackingPermittion.RemoveReserve(key);
}

HandDeviceTrackingPermission TrackerController::GetTrackingPermission() const {
    // A negative priority is raised to 0 before the cast: -1 gives 0, while 2 stays 2.
    return static_cast<HandDeviceTrackingPermission>(std::max(m_reservesTrackingPermittion.CurrentPriority(), 0));
}

}  // namespace Fennic::Platform
