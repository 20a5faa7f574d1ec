#include "platform/LayerModeReservationProxy.h"

#include "platform/CameraStateController.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Platform {

void LayerModeReservationProxy::ReserveLayerMode() {
    VRPlatformManager::CameraState()->ReserveLayerMode(m_layerMode, this);
}

void LayerModeReservationProxy::DisposeLayerMode() {
    if (VRPlatformManager::HasInstance()) {
        VRPlatformManager::CameraState()->DisposeLayerMode(this);
    }
}

}  // namespace Fennic::Platform
