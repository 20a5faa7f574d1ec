// The menu of the first run, with a panel for the languages and one for the options. It only shows and hides them; the
// toggles on them write the settings by themselves:
//
//     co_await m_menu->ShowLanguageMenuAsync(token);
//     co_await m_menu->WaitForLanguageMenuNextButtonClicked(token);
//     co_await m_menu->HideLanguageMenuAsync(token);
//
// "Menus/FirstRun" is a template of this menu. Its scene needs the installer "Menus/TitleMenuCommonInstaller".
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"

#include <string>
#include <vector>

namespace Host {
class PointerSource;
class StateAnimator;
}  // namespace Host

namespace Fennic::Solvane::LightPath {

/// A button that a flow can wait for.
class AwaitableButton final : public Host::Component {
    HOST_TYPE(AwaitableButton, Host::Component, HOST_FIELD(m_eventWrapper))

public:
    /// Completes at the next click.
    Host::Task<> OnClickAsync(Host::CancellationToken token);

private:
    Host::Ref<Host::PointerSource> m_eventWrapper;
};

}  // namespace Fennic::Solvane::LightPath

namespace Fennic::Solvane::PreTitle {

class PreTitleMenuController final : public Host::Component {
    HOST_TYPE(PreTitleMenuController, Host::Component, HOST_FIELD(m_topMenuContent),
              HOST_FIELD(m_languageAwaitableButton), HOST_FIELD(m_optionAwaitableButtons), HOST_FIELD(m_animator),
              HOST_FIELD(m_frameInStateName), HOST_FIELD(m_frameOutStateName), HOST_FIELD(m_topMenuToOptionStateName),
              HOST_FIELD(m_optionToTopMenuStateName), HOST_FIELD(m_topMenuToLanguageStateName),
              HOST_FIELD(m_languageToTopMenuStateName))

    using Token = Host::CancellationToken;

public:
    // ---- One panel: show, wait, hide. Hiding deactivates this component's object, and showing activates it ----

    Host::Task<> ShowLanguageMenuAsync(Token token) { return ShowAsync(m_topMenuToLanguageStateName, token); }
    Host::Task<> WaitForLanguageMenuNextButtonClicked(Token token);
    Host::Task<> HideLanguageMenuAsync(Token token) { return HideAsync(m_languageToTopMenuStateName, token); }

    Host::Task<> ShowOptionMenuAsync(Token token) { return ShowAsync(m_topMenuToOptionStateName, token); }
    Host::Task<> WaitForOptionMenuNextButtonClicked(Token token);
    Host::Task<> HideOptionMenuAsync(Token token) { return HideAsync(m_optionToTopMenuStateName, token); }

    // ---- Play one state of the animator to its end, with the lasers off ----

    Host::Task<> PlayAnimationAsync(const std::string& stateName, Token token);
    Host::Task<> FrameInAsync(Token token) { return PlayAnimationAsync(m_frameInStateName, token); }
    Host::Task<> FrameOutAsync(Token token) { return PlayAnimationAsync(m_frameOutStateName, token); }
    Host::Task<> TopMenuToOptionMenuAsync(Token token) { return PlayAnimationAsync(m_topMenuToOptionStateName, token); }
    Host::Task<> OptionMenuToTopMenuAsync(Token token) { return PlayAnimationAsync(m_optionToTopMenuStateName, token); }
    Host::Task<> TopMenuToLanguageMenuAsync(Token token) {
        return PlayAnimationAsync(m_topMenuToLanguageStateName, token);
    }
    Host::Task<> LanguageMenuToTopMenuAsync(Token token) {
        return PlayAnimationAsync(m_languageToTopMenuStateName, token);
    }

protected:
    void OnStarted() override;

private:
    Host::Task<> ShowAsync(std::string toPanelStateName, Token token);
    Host::Task<> HideAsync(std::string fromPanelStateName, Token token);

    Host::Ref<Host::SceneObject> m_topMenuContent;  // the frame with both panels
    Host::Ref<LightPath::AwaitableButton> m_languageAwaitableButton;
    std::vector<Host::Ref<LightPath::AwaitableButton>> m_optionAwaitableButtons;  // any of them ends the wait
    Host::Ref<Host::StateAnimator> m_animator;
    std::string m_frameInStateName = "TIT_FrameIn";
    std::string m_frameOutStateName = "TIT_FrameOut";
    std::string m_topMenuToOptionStateName = "TIT_TopMenu_To_Option";
    std::string m_optionToTopMenuStateName = "TIT_Option_To_TopMenu";
    std::string m_topMenuToLanguageStateName = "TIT_TopMenu_To_Language";
    std::string m_languageToTopMenuStateName = "TIT_Language_To_TopMenu";

    bool m_wasShown = false;  // set by the first `Show...`; `OnStarted` hides the menu only if it is false
};

}  // namespace Fennic::Solvane::PreTitle
