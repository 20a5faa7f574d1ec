// Decides which hand is the primary one, with which the player points: the one whose trigger was released last. Only
// its laser is on. Code that shows a menu can reserve whether lasers are visible:
//
//     VRPlatformManager::Trackers()->ReserveLaserVisibleState(VRDefine::LaserVisibleState::AlwaysShow, this);
//     VRPlatformManager::Trackers()->DisposeLaserVisibleState(this);
//
// The highest reserved state wins.
#pragma once

#include "foundation/core/ReservePriorityList.h"
#include "platform/VRDefine.h"
#include "platform/devices/BaseVRPlatform.h"

namespace Host {
class Transform;
}

namespace Fennic::Platform {

class HandTracker;
class HeadTracker;

/// The parts of the player's rig, as authored on the object of `VRPlatformManager`.
class TrackerComponents {
    HOST_TYPE(TrackerComponents, void, HOST_FIELD(_head), HOST_FIELD(_offset), HOST_FIELD(_leftHand),
              HOST_FIELD(_rightHand))

public:
    const Host::Ref<HeadTracker>& Head() const { return _head; }
    const Host::Ref<Host::Transform>& Offset() const { return _offset; }
    const Host::Ref<HandTracker>& LeftHand() const { return _leftHand; }
    const Host::Ref<HandTracker>& RightHand() const { return _rightHand; }

private:
    Host::Ref<HeadTracker> _head;
    Host::Ref<Host::Transform> _offset;
    Host::Ref<HandTracker> _leftHand;
    Host::Ref<HandTracker> _rightHand;
};

class TrackerController {
public:
    TrackerController(const TrackerComponents& trackers, Host::Ref<BaseVRPlatform> platform);

    // ---- The primary hand ----

    /// Returns the primary hand. At the start this is the right one.
    VRDefine::HandType PrimaryHand() const { return m_primaryHand; }
    Host::Observable<VRDefine::HandType> PrimaryHandChangedAsObservable() const { return m_subjectPrimaryHandChanged; }

    /// Sets the primary hand. `None` is allowed; `Both` throws `ArgumentOutOfRangeException`.
    void ChangePrimaryHand(VRDefine::HandType target);

    VRDefine::ControllerType GetPrimaryControllerType() const;
    VRDefine::ControllerType GetSecondaryControllerType() const;

    // ---- Reservations: one for each source ----

    void ReserveLaserVisibleState(VRDefine::LaserVisibleState target, const Host::Identity& source);
    void DisposeLaserVisibleState(const Host::Identity& source);

    void AddTrackingPermission(const Host::Identity& key, VRDefine::HandDeviceTrackingPermission value);
    void RemoveTrackingPermission(const Host::Identity& key);

    /// Returns the highest reserved permission, or `Default` if there is none.
    VRDefine::HandDeviceTrackingPermission GetTrackingPermission() const;

private:
    void FollowHand(const Host::Ref<HandTracker>& hand);
    void FollowButton(const Host::Ref<HandTracker>& hand, VRDefine::Buttons button);

    Host::Ref<BaseVRPlatform> m_platform;
    VRDefine::HandType m_primaryHand = VRDefine::HandType::None;
    Host::Subject<VRDefine::HandType> m_subjectPrimaryHandChanged;
    ReservePriorityList m_reserveLaserVisible{static_cast<int>(VRDefine::LaserVisibleState::MAX)};
    ReservePriorityList m_reservesTrackingPermittion{static_cast<int>(VRDefine::HandDeviceTrackingPermission::MAX)};
    Host::SubscriptionGroup m_subscriptions;
};

}  // namespace Fennic::Platform
