// The button of all menus. It vibrates the hand and plays a sound when the laser enters it, and publishes its clicks:
//
//     m_continueButton->OnClickedAsObservable().Subscribe([this] { Close(); }).AddTo(this);
//
// "Menus/Button" is a template of this button, with a plate and a label.
#pragma once

#include "game/menus/MenuFeedback.h"
#include "host/objects/Component.h"
#include "host/streams/Stream.h"

#include <string>

namespace Host {
class MeshVisual;
class PointerSource;
class StateAnimator;
}  // namespace Host

namespace Fennic::Solvane::SystemMenu::UIView {

class IButtonClickedTrigger {
public:
    virtual ~IButtonClickedTrigger() = default;

    /// Publishes each accepted click.
    virtual Host::Observable<Host::Unit> OnClickedAsObservable() const = 0;
};

class MenuButton final : public Host::Component, public IButtonClickedTrigger {
    HOST_TYPE(MenuButton, Host::Component, HOST_FIELD(m_eventWrapper), HOST_FIELD(m_disableDuration),
              HOST_FIELD(m_hoverCueName), HOST_FIELD(m_selectCueName), HOST_FIELD(m_vibrateDuration),
              HOST_FIELD(m_vibratePower), HOST_OPERATION(SetDisplayState))

public:
    Host::Observable<Host::Unit> OnClickedAsObservable() const override { return m_onClickSubject; }

    /// Activates or deactivates the button's object.
    void SetDisplayState(bool isActive);

protected:
    void OnStarted() override;

private:
    void Click();

    Host::Ref<Host::PointerSource> m_eventWrapper;
    float m_disableDuration = 1.5f;  // seconds after an accepted click in which others are ignored
    std::string m_hoverCueName = MenuFeedback::HoverCue;
    std::string m_selectCueName = MenuFeedback::SelectCue;
    float m_vibrateDuration = MenuFeedback::TickDuration;
    float m_vibratePower = MenuFeedback::TickPower;

    double m_ignoresUntil = 0;  // in real seconds since the start
    Host::Subject<Host::Unit> m_onClickSubject;
};

/// The glowing plate of a top menu's button. It plays one state while the laser is on it, and another otherwise.
class OutGameTopButton final : public Host::Component {
    HOST_TYPE(OutGameTopButton, Host::Component, HOST_FIELD(m_eventWrapper), HOST_FIELD(m_meshRenderer),
              HOST_FIELD(m_animator), HOST_FIELD(m_normalStateName), HOST_FIELD(m_hoverStateName))

protected:
    void OnStarted() override;

private:
    void Play(const std::string& stateName);

    Host::Ref<Host::PointerSource> m_eventWrapper;
    Host::Ref<Host::MeshVisual> m_meshRenderer;  // gets a material of its own, with emission switched on
    Host::Ref<Host::StateAnimator> m_animator;
    std::string m_normalStateName = "TIT_Panel_Normal";
    std::string m_hoverStateName = "TIT_Panel_Hover";
};

}  // namespace Fennic::Solvane::SystemMenu::UIView
