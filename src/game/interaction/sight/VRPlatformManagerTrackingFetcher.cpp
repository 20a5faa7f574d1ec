/*
 * Copies the pose of the chosen tracked object to the component's own transform in each frame.
 */
#include "game/interaction/sight/VRPlatformManagerTrackingFetcher.h"

#include "host/objects/Transform.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Solvane::TrackingFetcher {

void VRPlatformManagerTrackingFetcher::OnFrame() {
    // The hub is looked up anew in each frame and not kept, so following begins by itself once
    // there is one.
    const auto& hub = Platform::VRPlatformManager::Instance();
    if (!hub) {
        return;
    }
    const Host::Transform* const tracker = m_followed == PoseType::LeftHandTracker    ? hub->LeftHandObject()->Place()
                                           : m_followed == PoseType::RightHandTracker ? hub->RightHandObject()->Place()
                                                                                      : hub->HeadObject()->Place();
    Place()->SetPose(tracker->GetPose());
}

}  // namespace Fennic::Solvane::TrackingFetcher
