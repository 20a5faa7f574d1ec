/*
 * Names the component itself as owner in both calls; the release accepts a missing camera
 * controller, because destruction also leads there and the manager may be gone.
 */
#include "platform/LayerModeReservationProxy.h"

#include "platform/CameraStateController.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Platform {

void LayerModeReservationProxy::ReserveLayerMode() {
    VRPlatformManager::CameraState()->ReserveLayerMode(m_layerMode, this);
}

void LayerModeReservationProxy::DisposeLayerMode() {
    if (const auto camera = VRPlatformManager::CameraState()) {
        camera->DisposeLayerMode(this);
    }
}

}  // namespace Fennic::Platform
