/*
 * Swaps the global render scale for the component's own on enabling and puts the saved one back on
 * disabling, so the two calls have to alternate.
 */
#include "effects/shading/RenderScaleSwitch.h"

#include "host/picture/PictureSettings.h"

namespace Fennic {

void RenderScaleSwitch::OnEnabled() {
    Host::PictureSettings& settings = Host::PictureSettings::Current();
    m_CachedScale = settings.RenderScale();
    settings.SetRenderScale(m_RenderScale);
}

void RenderScaleSwitch::OnDisabled() {
    Host::PictureSettings::Current().SetRenderScale(m_CachedScale);
}

}  // namespace Fennic
