// Two presenters that show a dialog, and a component that lets a scene react to its answers. The presenters stand on
// the object of their `DialogModel`; the template "Menus/Dialog" has a `SwitchAnimatorDialogPresenter`.
#pragma once

#include "game/menus/DialogModel.h"
#include "host/objects/AuthoredEvent.h"

#include <string>

namespace Host {
class StateAnimator;
}

namespace Fennic::Solvane::SystemMenu::UIView {
class MenuButton;
}

namespace Fennic::Solvane::UI::Dialog {

/// Shows the dialog by setting the parameters of an animator, and turns the clicks of two buttons into answers. A
/// dialog that offers fewer answers keeps the other buttons inactive.
class SwitchAnimatorDialogPresenter final : public Host::Component {
    HOST_TYPE(SwitchAnimatorDialogPresenter, Host::Component, HOST_FIELD(m_animator), HOST_FIELD(m_openParameter),
              HOST_FIELD(m_yesTriggerParameter), HOST_FIELD(m_noTriggerParameter), HOST_FIELD(m_yesButton),
              HOST_FIELD(m_noButton))

protected:
    void OnCreated() override;

private:
    void OnSwitched(bool isOpen);
    void OnAnswered(DialogResponseType response);

    Host::Ref<Host::StateAnimator> m_animator;  // required
    std::string m_openParameter = "Open";       // a bool that is true while the dialog is open
    std::string m_yesTriggerParameter = "Yes";
    std::string m_noTriggerParameter = "No";
    Host::Ref<SystemMenu::UIView::MenuButton> m_yesButton;  // required
    Host::Ref<SystemMenu::UIView::MenuButton> m_noButton;   // required
};

/// Raises one authored event when the dialog opens, and another when it closes.
class SwitchEventDialogPresenter final : public Host::Component {
    HOST_TYPE(SwitchEventDialogPresenter, Host::Component, HOST_FIELD(m_openEvent), HOST_FIELD(m_closeEvent))

protected:
    void OnCreated() override;

private:
    Host::AuthoredEvent<> m_openEvent;
    Host::AuthoredEvent<> m_closeEvent;
};

/// Raises an authored event for each yes and each no of a dialog, while this component is enabled.
class DialogEvent final : public Host::Component {
    HOST_TYPE(DialogEvent, Host::Component, HOST_FIELD(m_dialog), HOST_FIELD(m_yesEvent), HOST_FIELD(m_noEvent))

protected:
    void OnCreated() override;

private:
    void OnAnswered(DialogResponseType response);

    Host::Ref<DialogBase> m_dialog;  // required
    Host::AuthoredEvent<> m_yesEvent;
    Host::AuthoredEvent<> m_noEvent;
};

}  // namespace Fennic::Solvane::UI::Dialog
