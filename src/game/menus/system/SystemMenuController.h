// The menu that the left controller's menu button opens in the middle of the game: continue, options, help, and back to
// the title. While it is open the game is paused, the world is sepia, and the player has luminous hands.
//
//     VelinManager::SystemMenuController()->Open();
//
// One opening, closing or return to the title runs at a time. A `Close` during the opening follows it, and all other
// calls meanwhile are ignored. A flow that fails is logged, and leaves the menu closed and the game running.
//
// When the story has failed, nothing but a message comes up, and its button leads to the title.
#pragma once

#include "engine/text/interface/BaseGameMenuController.h"
#include "host/objects/AuthoredEvent.h"
#include "host/services/TextRef.h"

#include <string>
#include <vector>

namespace Host {
class StateAnimator;
}

namespace FNSound {
class FNSSource;
}

namespace Fennic::Solvane {
class MenuStopper;
}

namespace Fennic::Solvane::ConfigSave {
class IConfigSaveController;
}

namespace Fennic::Solvane::SystemMenu::UIView {
class MenuButton;
}

namespace Fennic::Solvane::SystemMenu {

class SystemMenuEffector;

class SystemMenuController final : public Velin::BaseGameMenuController {
    HOST_TYPE(SystemMenuController, Velin::BaseGameMenuController, HOST_FIELD(m_backgroundContent),
              HOST_FIELD(m_menuContent), HOST_FIELD(m_rewindClockContent), HOST_FIELD(m_openSound),
              HOST_FIELD(m_closeSound), HOST_FIELD(m_notAvailableSound), HOST_FIELD(m_luminousAvatarIndex),
              HOST_FIELD(m_continueButton), HOST_FIELD(m_optionButton), HOST_FIELD(m_helpButton),
              HOST_FIELD(m_returnTitleButton), HOST_FIELD(m_optionMenuReturnButtons),
              HOST_FIELD(m_helpMenuReturnButton), HOST_FIELD(m_returnTitleLocalizedString),
              HOST_FIELD(m_storyFailedLocalizedString), HOST_FIELD(m_animator), HOST_FIELD(m_topMenuToOptionStateName),
              HOST_FIELD(m_optionToTopMenuStateName), HOST_FIELD(m_topMenuToHelpStateName),
              HOST_FIELD(m_helpToTopMenuStateName), HOST_FIELD(m_normalStateName),
              HOST_FIELD(m_returnTitleFadeDuration), HOST_FIELD(m_systemMenuEffector), HOST_FIELD(m_forceTitleEvent),
              HOST_INJECT(m_menuStopper), HOST_INJECT(m_configSaveController), HOST_OPERATION(Open),
              HOST_OPERATION(Close), HOST_OPERATION(UpdateOpenability))

    using Button = Host::Ref<UIView::MenuButton>;

public:
    void UpdateOpenability(bool isOpenable) override { m_isOpenable = isOpenable; }
    bool IsOpen() const override;

    /// Opens the menu. If the `MenuStopper` or the story forbids that, only plays `m_notAvailableSound`, and not even
    /// that in a silent scene.
    void Open() override;

    /// Both fade through black and save the options, even if the menu is already closed.
    void Close() override;
    void ForceClose() override { Close(); }

protected:
    Host::Task<> InitializeAsync() override;
    Host::Task<> DisposeAsync() override { co_return; }

private:
    enum class Flow { None, Opening, Closing, Leaving };

    void Bind();
    void OnMenuButtonPressed();
    Host::Task<> PlayAnimationAsync(const std::string& stateName);
    Host::Task<> LeaveOptionsAsync();
    Host::Task<> AskReturnTitleAsync();

    Host::Task<> RunAsync(Flow flow, Host::Task<> (SystemMenuController::*steps)());
    Host::Task<> OpenAsync();
    Host::Task<> CloseAsync();
    Host::Task<> ReturnTitleAsync();
    Host::Task<> OnStoryFailedAsync(Host::CancellationToken token);
    Host::Task<> LeaveFailedStoryAsync();
    Host::Task<> EnterSceneLayerAsync();
    Host::Task<> WaitForSceneLayerAsync();
    Host::Task<> WaitForFullViewAsync();

    void SetIsShown(bool isShown);
    void SetIsPaused(bool isPaused);
    void ReleasePlayer();
    void Abandon();

    Host::Ref<Host::SceneObject> m_backgroundContent;
    Host::Ref<Host::SceneObject> m_menuContent;         // the panels and their buttons
    Host::Ref<Host::SceneObject> m_rewindClockContent;  // shown from the press until the menu appears
    Host::Ref<FNSound::FNSSource> m_openSound;
    Host::Ref<FNSound::FNSSource> m_closeSound;
    Host::Ref<FNSound::FNSSource> m_notAvailableSound;
    int m_luminousAvatarIndex = 2800;  // a row of the character table

    Button m_continueButton;
    Button m_optionButton;
    Button m_helpButton;
    Button m_returnTitleButton;
    std::vector<Button> m_optionMenuReturnButtons;  // each saves the options, and leads back to the top menu
    Button m_helpMenuReturnButton;
    Host::TextRef m_returnTitleLocalizedString;  // the question before the return
    Host::TextRef m_storyFailedLocalizedString;  // tells the player that the story cannot go on

    Host::Ref<Host::StateAnimator> m_animator;
    std::string m_topMenuToOptionStateName = "TIT_TopMenu_To_Option";
    std::string m_optionToTopMenuStateName = "TIT_Option_To_TopMenu";
    std::string m_topMenuToHelpStateName = "TIT_TopMenu_To_Help";
    std::string m_helpToTopMenuStateName = "TIT_Help_To_TopMenu";
    std::string m_normalStateName = "TIT_Normal";  // the plain top menu, played in the dark of each closing

    float m_returnTitleFadeDuration = 0.5f;  // in seconds
    Host::Ref<SystemMenuEffector> m_systemMenuEffector;
    Host::AuthoredEvent<> m_forceTitleEvent;  // raised in the dark, just before the title is loaded

    Host::Ref<MenuStopper> m_menuStopper;
    Host::Ref<ConfigSave::IConfigSaveController> m_configSaveController;

    bool m_isOpenable = true;
    Flow m_flow = Flow::None;
    bool m_isCloseWaiting = false;
};

}  // namespace Fennic::Solvane::SystemMenu
