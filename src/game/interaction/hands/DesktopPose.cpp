/*
 * Sets the object's local pose once, on creation, if the platform hub exists by then and no VR is
 * loaded.
 */
#include "game/interaction/hands/DesktopPose.h"

#include "host/objects/Transform.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::Interaction {

void DesktopPose::OnCreated() {
    if (const auto& hub = Platform::VRPlatformManager::Instance(); hub && !hub->IsVRLoaded()) {
        Place()->SetLocalPosition(m_position);
        Place()->SetLocalEulerAngles(m_rotation);
    }
}

}  // namespace Fennic::Solvane::Interaction
