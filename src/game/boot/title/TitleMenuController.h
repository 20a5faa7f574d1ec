// The title's menu: seven buttons, and the panels for options, help, languages and the community. It starts no game
// itself, but publishes that the player has chosen to continue or to enter the memory room:
//
//     m_menu->OnContinueButtonPushedAsObservable().Subscribe([this] { StartGame(); }).AddTo(this);
//     co_await m_menu->ShowAsync(token);
//
// The menu changes its panel by playing a state of its animator to the end, with the lasers off.
#pragma once

#include "game/menus/MenuTransition.h"
#include "host/objects/Component.h"
#include "host/services/TextRef.h"
#include "host/streams/Stream.h"

#include <glm/vec3.hpp>

namespace Fennic::Solvane::SubMenu {
class ExtraContentSubMenu;
}
namespace Fennic::Solvane::SystemMenu::UIView {
class MenuButton;
}

namespace Fennic::Solvane::TitleMenu {

class TitleMenuController final : public Host::Component {
    HOST_TYPE(TitleMenuController, Host::Component, HOST_FIELD(m_topMenuContent), HOST_FIELD(m_continueButton),
              HOST_FIELD(m_memoryRoomButton), HOST_FIELD(m_optionButton), HOST_FIELD(m_helpButton),
              HOST_FIELD(m_languageButton), HOST_FIELD(m_discordButton), HOST_FIELD(m_quitButton),
              HOST_FIELD(m_quitQuestion), HOST_FIELD(m_firstButtonLocalPosition),
              HOST_FIELD(m_secondButtonLocalPosition), HOST_FIELD(m_helpMenuReturnButton),
              HOST_FIELD(m_discordMenuReturnButton), HOST_FIELD(m_discordMenuEnterButton),
              HOST_FIELD(m_extraContentSubMenu), HOST_FIELD(m_animator), HOST_FIELD(m_frameInStateName),
              HOST_FIELD(m_frameOutStateName), HOST_FIELD(m_topMenuToOptionStateName),
              HOST_FIELD(m_optionToTopMenuStateName), HOST_FIELD(m_topMenuToHelpStateName),
              HOST_FIELD(m_helpToTopMenuStateName), HOST_FIELD(m_topMenuToLanguageStateName),
              HOST_FIELD(m_languageToTopMenuStateName), HOST_FIELD(m_topMenuToDiscordStateName),
              HOST_FIELD(m_discordToTopMenuStateName), HOST_FIELD(m_memoryRoomButtonReleasedEffect),
              HOST_FIELD(m_memoryRoomButtonAnimator), HOST_FIELD(m_memoryButtonFirstReleaseStateName),
              HOST_FIELD(m_startDelayDuration), HOST_FIELD(m_modalDisplayDelayDuration),
              HOST_FIELD(m_japaneseDiscordUrl), HOST_FIELD(m_otherLanguagesDiscordUrl),
              HOST_FIELD(m_defaultAlwaysDiscordMessageLocalizedString), HOST_FIELD(m_noBrowserText))

    using Token = Host::CancellationToken;

public:
    /// Published when the button was clicked and the menu has left the screen.
    Host::Observable<Host::Unit> OnContinueButtonPushedAsObservable() const { return m_continueButtonPushedSubject; }
    Host::Observable<Host::Unit> OnMemoryRoomButtonPushedAsObservable() const {
        return m_memoryRoomButtonPushedSubject;
    }

    /// Brings the menu onto the screen.
    Host::Task<> ShowAsync(Token token);

    /// Shows or hides the memory room's button. When shown, it takes the second slot and the continue button the first;
    /// otherwise the continue button takes the second.
    void ShowMemoryRoomButton(bool isActive);
    /// Plays the animation that reveals the memory room's button, with a pause before and after it. The clip itself has
    /// to show the button and its effect, and to move the continue button to the first slot.
    Host::Task<> ShowMemoryRoomButtonFirstTimeAsync(Token token);
    /// Sets the reveal animation to its end, for a menu that was hidden after the reveal and is shown again.
    void KeepMemoryRoomButton() const;

    /// Whether the story has a community in the language of the texts. Without one, its button is hidden.
    bool HasCommunity() const { return !CommunityLink().empty(); }

    /// Sets the text of the community panel.
    void UpdateExtraContentString(const Host::TextRef& localizedString);

    // ---- Play one state of the animator ----

    Host::Task<> FrameInAsync(Token token) { return PlayAnimationAsync(m_frameInStateName, token); }
    Host::Task<> FrameOutAsync(Token token) { return PlayAnimationAsync(m_frameOutStateName, token); }
    Host::Task<> TopMenuToOptionMenuAsync(Token token) { return PlayAnimationAsync(m_topMenuToOptionStateName, token); }
    Host::Task<> OptionMenuToTopMenuAsync(Token token) { return PlayAnimationAsync(m_optionToTopMenuStateName, token); }
    Host::Task<> TopMenuToHelpMenuAsync(Token token) { return PlayAnimationAsync(m_topMenuToHelpStateName, token); }
    Host::Task<> HelpMenuToTopMenuAsync(Token token) { return PlayAnimationAsync(m_helpToTopMenuStateName, token); }
    Host::Task<> TopMenuToLanguageMenuAsync(Token token) {
        return PlayAnimationAsync(m_topMenuToLanguageStateName, token);
    }
    Host::Task<> LanguageMenuToTopMenuAsync(Token token) {
        return PlayAnimationAsync(m_languageToTopMenuStateName, token);
    }
    Host::Task<> TopMenuToDiscordMenuAsync(Token token) {
        return PlayAnimationAsync(m_topMenuToDiscordStateName, token);
    }
    Host::Task<> DiscordMenuToTopMenuAsync(Token token) {
        return PlayAnimationAsync(m_discordToTopMenuStateName, token);
    }

    Host::Task<> PlayAnimationAsync(const std::string& stateName, Token token) const {
        return PlayMenuStateAsync(m_animator, stateName, token);
    }

protected:
    void OnStarted() override;

private:
    using Button = Host::Ref<SystemMenu::UIView::MenuButton>;

    void OnClick(const Button& button, Host::Task<> (TitleMenuController::*reaction)(Token));
    Host::Task<> OnContinueButtonClicked(Token token) { return LeaveAsync(m_continueButtonPushedSubject, token); }
    Host::Task<> OnMemoryRoomButtonClicked(Token token) { return LeaveAsync(m_memoryRoomButtonPushedSubject, token); }
    Host::Task<> AskQuitAsync(Token token);
    Host::Task<> LeaveAsync(Host::Subject<Host::Unit>& pushed, Token token);
    Host::Task<> OpenCommunityPanelAsync(Token token);
    Host::Task<> VisitCommunityAsync(Token token);
    const std::string& CommunityLink() const;

    Host::Ref<Host::SceneObject> m_topMenuContent;  // all of the menu; it is hidden at the start
    Button m_continueButton;
    Button m_memoryRoomButton;
    Button m_optionButton;
    Button m_helpButton;
    Button m_languageButton;
    Button m_discordButton;
    Button m_quitButton;
    Host::TextRef m_quitQuestion;
    glm::vec3 m_firstButtonLocalPosition{0, 0.54f, 0};
    glm::vec3 m_secondButtonLocalPosition{0, 0.36f, 0};
    Button m_helpMenuReturnButton;  // those of the option and language panels are in TitlePanelControllers.h

    Host::Ref<Host::StateAnimator> m_animator;
    std::string m_frameInStateName = "TIT_FrameIn";
    std::string m_frameOutStateName = "TIT_FrameOut";
    std::string m_topMenuToOptionStateName = "TIT_TopMenu_To_Option";
    std::string m_optionToTopMenuStateName = "TIT_Option_To_TopMenu";
    std::string m_topMenuToHelpStateName = "TIT_TopMenu_To_Help";
    std::string m_helpToTopMenuStateName = "TIT_Help_To_TopMenu";
    std::string m_topMenuToLanguageStateName = "TIT_TopMenu_To_Language";
    std::string m_languageToTopMenuStateName = "TIT_Language_To_TopMenu";
    std::string m_topMenuToDiscordStateName = "TIT_TopMenu_To_Discord";
    std::string m_discordToTopMenuStateName = "TIT_Discord_To_TopMenu";

    // The reveal of the memory room's button.
    Host::Ref<Host::SceneObject> m_memoryRoomButtonReleasedEffect;
    Host::Ref<Host::StateAnimator> m_memoryRoomButtonAnimator;
    std::string m_memoryButtonFirstReleaseStateName = "TIT_MemoryButton_First_Release";
    float m_startDelayDuration = 0.5f;         // seconds before it
    float m_modalDisplayDelayDuration = 2.5f;  // seconds after it

    // The community panel.
    Button m_discordMenuReturnButton;
    Button m_discordMenuEnterButton;
    Host::Ref<SubMenu::ExtraContentSubMenu> m_extraContentSubMenu;
    std::string m_japaneseDiscordUrl;  // both links may be empty
    std::string m_otherLanguagesDiscordUrl;
    Host::TextRef m_defaultAlwaysDiscordMessageLocalizedString;  // shown when the player opens the panel himself
    Host::TextRef m_noBrowserText;                               // shown when the link could not be opened

    Host::Subject<Host::Unit> m_continueButtonPushedSubject;
    Host::Subject<Host::Unit> m_memoryRoomButtonPushedSubject;
};

}  // namespace Fennic::Solvane::TitleMenu
