// A button of the archive's window, with one object for each of its three looks. The window listens to its touch
// button.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <string>

namespace Fennic::Solvane::Interaction::CustomDirect {
class CustomDirectInteractable;
}

namespace Fennic::Solvane::Archive::Presentation::UIView::Infra {

class ArchiveButton final : public Host::Component {
    HOST_TYPE(ArchiveButton, Host::Component, HOST_FIELD(m_customDirectInteractable), HOST_FIELD(m_normalStateButton),
              HOST_FIELD(m_hoverStateButton), HOST_FIELD(m_activateStateButton), HOST_FIELD(m_hoverSoundCueName))

    using TouchButton = Host::Ref<Interaction::CustomDirect::CustomDirectInteractable>;

public:
    enum class ButtonState { Normal, Hover, Activate };

    const TouchButton& CustomDirectInteractable() const { return m_customDirectInteractable; }

    void UpdateButtonState(ButtonState buttonState);

    void Show();

    /// Hides the button, and ends a touch that is in progress.
    void Hide();

    /// Calls `Show` or `Hide`, unless the button is already in that state.
    void SetIsShown(bool isShown);

protected:
    void OnCreated() override;

private:
    TouchButton m_customDirectInteractable;
    Host::Ref<Host::SceneObject> m_normalStateButton;
    Host::Ref<Host::SceneObject> m_hoverStateButton;
    Host::Ref<Host::SceneObject> m_activateStateButton;
    std::string m_hoverSoundCueName = "SE_cmn_infomenu_hover";
};

}  // namespace Fennic::Solvane::Archive::Presentation::UIView::Infra
