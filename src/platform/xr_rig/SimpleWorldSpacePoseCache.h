// Computes the world poses of the player's head and hands once per frame, from their tracked poses and the locomotion
// space. Also returns the locomotion space as it was at that time.
#pragma once

#include "host/objects/Component.h"
#include "platform/xr_rig/ExecutionOrder.h"
#include "platform/xr_rig/ILocomotionSpace.h"
#include "platform/xr_rig/IUserPose.h"

namespace Fennic::Platform {

class SimpleWorldSpacePoseCache final : public ILocomotionSpace, public IWorldSpaceUserPose {
public:
    SimpleWorldSpacePoseCache(Host::Ref<IUserPose> userPose, Host::Ref<ILocomotionSpace> locomotionSpace);

    void UpdateCache();

    PosRotScale Root() const override { return m_root; }
    PosRotScale Offset() const override { return m_offset; }
    PosRot WorldHead() const override { return m_worldHead; }
    PosRot WorldLeftHandGrip() const override { return m_worldLeftHandGrip; }
    PosRot WorldRightHandGrip() const override { return m_worldRightHandGrip; }

private:
    Host::Ref<IUserPose> m_userPose;
    Host::Ref<ILocomotionSpace> m_locomotionSpace;
    PosRotScale m_root;
    PosRotScale m_offset;
    PosRot m_worldHead;
    PosRot m_worldLeftHandGrip;
    PosRot m_worldRightHandGrip;
};

class SimpleWorldSpacePoseCacheUpdater final : public Host::Component {
    HOST_TYPE(SimpleWorldSpacePoseCacheUpdater, Host::Component, HOST_INJECT(m_cache),
              HOST_ORDER(ExecutionOrder::WorldSpacePoseCache))

protected:
    void OnFrame() override { m_cache->UpdateCache(); }

private:
    Host::Ref<SimpleWorldSpacePoseCache> m_cache;
};

}  // namespace Fennic::Platform
