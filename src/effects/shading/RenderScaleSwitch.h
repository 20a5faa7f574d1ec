// Draws the picture with fewer pixels while it is enabled, for scenes that would be too slow otherwise:
//
//     { "$type": "RenderScaleSwitch", "m_RenderScale": 0.8 }
//
// It restores the scale that it found, so switches that overlap have to go off in reverse order.
#pragma once

#include "host/objects/Component.h"

namespace Fennic {

class RenderScaleSwitch final : public Host::Component {
    HOST_TYPE(RenderScaleSwitch, Host::Component, HOST_FIELD(m_RenderScale))

private:
    void OnEnabled() override;
    void OnDisabled() override;

    float m_RenderScale = 0.9f;  // pixels drawn along each edge for one that is shown
    float m_CachedScale = 0.9f;
};

}  // namespace Fennic
