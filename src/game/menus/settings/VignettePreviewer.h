// Lets the player see a vignette before he chooses it: while the laser is on its button, the screen shows that
// strength, as walking will. Each button of the group has one.
//
// While it is enabled, the preview takes the place of the game's own vignettes.
#pragma once

#include "host/objects/Component.h"

namespace Fennic::Solvane::SubMenu {

class FloatValueToggleButton;

class VignettePreviewer final : public Host::Component {
    HOST_TYPE(VignettePreviewer, Host::Component, HOST_FIELD(m_vignetteToggleButton), HOST_FIELD(m_isFlashDuration),
              HOST_OPERATION(StartVignettePreview), HOST_OPERATION(EndVignettePreview))

public:
    /// Show and hide the preview. Without `m_isFlashDuration` it fades like the vignette of walking. Both do nothing in
    /// a game without vignettes or locomotion.
    void StartVignettePreview();
    void EndVignettePreview();

protected:
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;

private:
    Host::Ref<FloatValueToggleButton> m_vignetteToggleButton;
    bool m_isFlashDuration = true;  // whether the preview appears and disappears at once
};

}  // namespace Fennic::Solvane::SubMenu
