// One hand of the player, with its laser. The laser is on while the hand is tracked, it is the primary hand, and lasers
// are not disabled; see `TrackerController`.
#pragma once

#include "platform/VRDefine.h"
#include "platform/tracking/BaseTracker.h"

namespace Host {
class Collider;
}

namespace Fennic::Platform {

class HandObjectCollider;
class LaserController;

class HandTracker final : public BaseTracker {
    HOST_TYPE(HandTracker, BaseTracker, HOST_FIELD(_handType), HOST_FIELD(_laser), HOST_FIELD(_collider))

public:
    VRDefine::HandType HandType() const { return _handType; }

    const Host::Ref<LaserController>& Laser() const { return _laser; }
    float CurrentLaserLength() const;

    /// Returns the collider that authors have set. `ManagedCollider` returns the one found on the hand's child objects.
    const Host::Ref<Host::Collider>& Collider() const { return _collider; }
    const Host::Ref<HandObjectCollider>& ManagedCollider() const { return m_handCollider; }

    // ---- The conditions for the laser ----

    void SetFlagPrimaryHand(bool flag);
    void SetFlagTracked(bool flag);
    void SetFlagDisabledLaser(bool flag);
    void OnPrimaryHandChanged(VRDefine::HandType hand) { SetFlagPrimaryHand(hand == _handType); }
    void UpdateLaserEnable();

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    void SetFlag(bool& stored, bool flag);

    VRDefine::HandType _handType = VRDefine::HandType::Left;
    Host::Ref<LaserController> _laser;
    Host::Ref<Host::Collider> _collider;

    bool m_isTracked = false;
    bool m_isPrimaryHand = false;
    bool m_isDisabledLaser = false;
    Host::Ref<HandObjectCollider> m_handCollider;
};

}  // namespace Fennic::Platform
