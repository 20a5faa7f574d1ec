/*
 * Looks the rig's transforms up through the platform hub at the moment of the call, so nothing is
 * cached, and brackets a move of the tracking space between the teleport's `Begin` and `End`.
 */
#include "engine/player/TrackingSpace.h"

#include "host/interaction/RigTeleport.h"
#include "host/objects/SceneObject.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Velin::TrackingSpace {

using Platform::VRPlatformManager;

Host::Transform& Root() {
    return *VRPlatformManager::Instance()->MyTransform();
}

Host::Transform& Head() {
    return *VRPlatformManager::Instance()->HeadObject()->MyTransform();
}

Host::Transform& LeftHand() {
    return *VRPlatformManager::Instance()->LeftHandObject()->MyTransform();
}

Host::Transform& RightHand() {
    return *VRPlatformManager::Instance()->RightHandObject()->MyTransform();
}

// The component is looked up once and kept, so that `End` goes to the one that got `Begin`.
Jump::Jump() : m_teleport(Root().Self()->Get<Host::RigTeleport>()) {
    if (m_teleport) {
        m_teleport->Begin();
    }
}

Jump::~Jump() {
    if (m_teleport) {
        m_teleport->End();
    }
}

}  // namespace Fennic::Velin::TrackingSpace
