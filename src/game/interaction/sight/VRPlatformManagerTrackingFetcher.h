// Makes its object follow the player's head or one of his hands, without being a child of the rig. While there is no
// platform hub it stands still.
#pragma once

#include "host/objects/Component.h"

namespace Fennic::Solvane::TrackingFetcher {

class VRPlatformManagerTrackingFetcher final : public Host::Component {
    HOST_TYPE(VRPlatformManagerTrackingFetcher, Host::Component, HOST_FIELD(m_poseType))

public:
    HOST_INNER_ENUM(PoseType, HeadTracker, LeftHandTracker, RightHandTracker)

protected:
    void OnCreated() override { m_followed = m_poseType; }
    void OnFrame() override;

private:
    PoseType m_poseType = PoseType::HeadTracker;  // read once, at creation; an invalid value means the head
    PoseType m_followed = PoseType::HeadTracker;
};

}  // namespace Fennic::Solvane::TrackingFetcher
