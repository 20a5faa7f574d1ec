/*
 * Connects the title menu's buttons to coroutines, which run under this component's lifetime
 * token. Continue and the memory room go through `LeaveAsync`, which takes the menu off the screen
 * before it tells the subscribers. The other buttons change the panel, ask whether to quit, or
 * open the community's link. The title's entry point decides when the menu is shown and whether
 * the memory room's button is placed at once or revealed.
 */
#include "game/boot/title/TitleMenuController.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/StateConfig.h"
#include "engine/state/VelinStateController.h"
#include "game/menus/DialogFacade.h"
#include "game/menus/MenuButton.h"
#include "game/menus/settings/SubMenus.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"
#include "host/services/Application.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/VRPlatformOculus.h"

namespace Fennic::Solvane::TitleMenu {

void TitleMenuController::OnStarted() {
    m_topMenuContent->SetActive(false);
    m_memoryRoomButtonReleasedEffect->SetActive(false);
    m_discordButton->SetDisplayState(HasCommunity());

    OnClick(m_continueButton, &TitleMenuController::OnContinueButtonClicked);
    OnClick(m_memoryRoomButton, &TitleMenuController::OnMemoryRoomButtonClicked);
    OnClick(m_optionButton, &TitleMenuController::TopMenuToOptionMenuAsync);
    OnClick(m_helpButton, &TitleMenuController::TopMenuToHelpMenuAsync);
    OnClick(m_languageButton, &TitleMenuController::TopMenuToLanguageMenuAsync);
    OnClick(m_discordButton, &TitleMenuController::OpenCommunityPanelAsync);
    OnClick(m_quitButton, &TitleMenuController::AskQuitAsync);
    OnClick(m_helpMenuReturnButton, &TitleMenuController::HelpMenuToTopMenuAsync);
    OnClick(m_discordMenuReturnButton, &TitleMenuController::DiscordMenuToTopMenuAsync);
    OnClick(m_discordMenuEnterButton, &TitleMenuController::VisitCommunityAsync);
}

// The reactions share one signature, so a member pointer is enough to connect a button. No caller
// awaits the task, hence `Forget`, and `AddTo` ends the subscription with this component.
void TitleMenuController::OnClick(const Button& button, Host::Task<> (TitleMenuController::*reaction)(Token)) {
    button->OnClickedAsObservable().Subscribe([this, reaction] { (this->*reaction)(Lifetime()).Forget(); }).AddTo(this);
}

// ---- Coming and going ----

Host::Task<> TitleMenuController::ShowAsync(Token token) {
    // This is no coroutine, so the content is active as soon as the call returns, even before the
    // task is awaited. `ReturnToMenuAsync` relies on that when it sets the button's pose in
    // between.
    m_topMenuContent->SetActive(true);
    return FrameInAsync(token);
}

Host::Task<> TitleMenuController::LeaveAsync(Host::Subject<Host::Unit>& pushed, Token token) {
    co_await FrameOutAsync(token);
    m_topMenuContent->SetActive(false);
    // Comes last, so that subscribers find the menu gone. If the animation throws, they are not
    // told.
    pushed.Publish();
}

// With a headset, its runtime ends the session, and the program with it.
Host::Task<> TitleMenuController::AskQuitAsync(Token token) {
    using namespace UI::Dialog;
    const auto answer =
        co_await DialogFacade::Instance()->OpenAsync(DialogType::Dialog, 0, m_quitQuestion, true, token);
    if (answer != DialogResponseType::Yes) {
        co_return;
    }
    // The cast gives nothing for any other platform, and the program then quits by itself.
    if (const auto headset = Platform::VRPlatformManager::Platform().As<Platform::VRPlatformOculus>()) {
        headset->OnBackFromRoot();
    } else {
        Host::Application::Quit();
    }
}

// ---- The memory room's button ----

void TitleMenuController::ShowMemoryRoomButton(bool isActive) {
    // With the default positions, true puts continue at a height of 0.54 above the memory room's
    // button at 0.36. False puts continue at 0.36, in the same place as the other button, which is
    // then hidden.
    m_continueButton->Place()->SetLocalPosition(isActive ? m_firstButtonLocalPosition : m_secondButtonLocalPosition);
    m_memoryRoomButton->Place()->SetLocalPosition(m_secondButtonLocalPosition);
    m_memoryRoomButton->SetDisplayState(isActive);
}

Host::Task<> TitleMenuController::ShowMemoryRoomButtonFirstTimeAsync(Token token) {
    // Also covers the two pauses, 0.5 and 2.5 seconds by default, in which no animation is
    // playing.
    const LasersOff lasersOff;
    co_await Host::Delay(m_startDelayDuration, token);
    co_await PlayMenuStateAsync(m_memoryRoomButtonAnimator, m_memoryButtonFirstReleaseStateName, token);
    co_await Host::Delay(m_modalDisplayDelayDuration, token);
}

void TitleMenuController::KeepMemoryRoomButton() const {
    // Starts the state at 1, its end, so the final pose appears without a second reveal.
    m_memoryRoomButtonAnimator->Play(m_memoryButtonFirstReleaseStateName, 0, 1);
}

// ---- The community panel ----

void TitleMenuController::UpdateExtraContentString(const Host::TextRef& localizedString) {
    m_extraContentSubMenu->UpdateContentString(localizedString);
}

Host::Task<> TitleMenuController::OpenCommunityPanelAsync(Token token) {
    // The panel may still hold a piece of news or the text about the missing browser, so the
    // default is set anew on each click.
    UpdateExtraContentString(m_defaultAlwaysDiscordMessageLocalizedString);
    return TopMenuToDiscordMenuAsync(token);
}

Host::Task<> TitleMenuController::VisitCommunityAsync(Token token) {
    if (!co_await Host::Application::OpenLink(CommunityLink(), token)) {
        UpdateExtraContentString(m_noBrowserText);
    }
}

const std::string& TitleMenuController::CommunityLink() const {
    const bool isJapanese = Velin::VelinManager::States()->Config()->LanguageText == Velin::Language::Japanese;
    // Looked up on each call, so it follows the language of the texts: Korean, for example, gets
    // the second link. An empty result means that there is no community.
    return isJapanese ? m_japaneseDiscordUrl : m_otherLanguagesDiscordUrl;
}

}  // namespace Fennic::Solvane::TitleMenu
