// Lets scene objects, timelines and buttons in content reserve a layer mode; see `CameraStateController`.
#pragma once

#include "host/objects/Component.h"
#include "platform/VRDefine.h"

namespace Fennic::Platform {

class LayerModeReservationProxy final : public Host::Component {
    HOST_TYPE(LayerModeReservationProxy, Host::Component, HOST_FIELD(m_layerMode), HOST_OPERATION(ReserveLayerMode),
              HOST_OPERATION(DisposeLayerMode))

public:
    void ReserveLayerMode();

    /// Ends the reservation. Destroying the component does the same.
    void DisposeLayerMode();

protected:
    void OnDestroyed() override { DisposeLayerMode(); }

private:
    VRDefine::LayerMode m_layerMode = VRDefine::LayerMode::InFade;
};

}  // namespace Fennic::Platform
