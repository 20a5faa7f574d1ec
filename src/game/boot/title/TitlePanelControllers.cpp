/*
 * Handles the way out of the title's two side panels. The language panel compares the current
 * languages with those noted at its start: equal ones lead straight back to the top menu,
 * different ones open the dialog, whose yes starts a reload behind a black screen. The option
 * panel saves first and then closes. Both run their work as a task bound to the component's
 * lifetime, and each keeps a flag that turns away further clicks while that task is under way.
 */
#include "game/boot/title/TitlePanelControllers.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "foundation/core/ReserveScope.h"
#include "foundation/data/ColorDefine.h"
#include "game/boot/localization/LocalizationConfigurator.h"
#include "game/boot/title/TitleMenuController.h"
#include "game/menus/MenuButton.h"
#include "game/menus/settings/IConfigSaveController.h"
#include "host/frame/Finally.h"

namespace Fennic::Solvane::TitleMenu {

using UI::Dialog::DialogResponseType;
using Velin::VelinManager;

// ---- The language panel ----

void TitleLanguageMenuController::OnStarted() {
    // Nothing updates this pair later, so it stays the measure for the whole life of the panel: a
    // player who changes a language and then changes it back is not asked.
    m_lastTextLanguage = m_textLocaleProvider->CurrentTextLanguage();
    m_lastVoiceLanguage = m_voiceLocaleProvider->CurrentVoiceLanguage();
    m_languageMenuReturnButton->OnClickedAsObservable().Subscribe([this] { OnClickReturnButton(); }).AddTo(this);
    m_modal->Subscribe([this](DialogResponseType response) { OnModalResponse(response); }).AddTo(this);
}

bool TitleLanguageMenuController::ValidateReloadTitleRequired() const {
    return m_textLocaleProvider->CurrentTextLanguage() != m_lastTextLanguage ||
           m_voiceLocaleProvider->CurrentVoiceLanguage() != m_lastVoiceLanguage;
}

void TitleLanguageMenuController::OnClickReturnButton() {
    if (m_isTitleReloading) {
        return;
    }
    if (ValidateReloadTitleRequired()) {
        OpenReturnToTitleModal();
    } else {
        ReturnToTopMenu();
    }
}

void TitleLanguageMenuController::ReturnToTopMenu() {
    m_titleMenuController->LanguageMenuToTopMenuAsync(Lifetime()).Forget();
}

void TitleLanguageMenuController::OnModalResponse(DialogResponseType response) {
    // Another response leaves the panel as it is, with the new choice still set, so the next click
    // on the return button asks again.
    if (response == DialogResponseType::Yes) {
        ReloadTitle();
    }
}

void TitleLanguageMenuController::ReloadTitle() {
    if (!m_isTitleReloading) {
        LiftBlackOnFailureAsync(ReloadTitleAsync(Lifetime())).Forget();
    }
}

Host::Task<> TitleLanguageMenuController::ReloadTitleAsync(Host::CancellationToken token) {
    bool isLeaving = false;
    m_isTitleReloading = true;
    // Runs however the coroutine ends, also by an exception. Until `isLeaving` is set it clears
    // the flag, so the panel can be used again; afterwards the flag stays true and clicks remain
    // ignored. `isLeaving` is captured by reference and must therefore be declared before this
    // guard.
    const Host::Finally ended([&] { m_isTitleReloading = isLeaving; });
    const LasersOff lasersOff;

    co_await VelinManager::Screen()->FadeScreenSequenceBlinkAsync(ColorDefine::Black, m_reloadTitleFadeDuration, token);
    token.ThrowIfCancelled();  // a cancelled fade ends normally
    const ReserveScope busy(VelinManager::Busy()->CreateToken(Velin::BusyPriorityType::BaseRoutine, this));
    const bool isLoaded = co_await m_localizationConfigurator->ReloadNewTextLocaleAsync();
    // The options are saved whether or not the texts were loaded. Neither this call nor the load
    // takes the token, so a cancellation is noticed only after both.
    co_await m_configSaveController->SaveAsync();
    token.ThrowIfCancelled();
    if (!isLoaded) {  // the panel shows the language that still holds
        // Released by hand, since the scope would otherwise keep the game busy until the fade back
        // has ended.
        busy.Release();
        co_await VelinManager::Screen()->FadeScreenSequenceBlinkAsync(ColorDefine::TransparentBlack,
                                                                      m_reloadTitleFadeDuration, token);
        co_return;
    }
    isLeaving = true;
    VelinManager::Instance()->ForceTitle();
}

// ---- The option panel ----

void TitleOptionMenuController::OnStarted() {
    for (const auto& button : m_optionMenuReturnButtons) {
        button->OnClickedAsObservable().Subscribe([this] { OnClickReturnButton(); }).AddTo(this);
    }
}

void TitleOptionMenuController::OnClickReturnButton() {
    if (!m_isReturning) {
        ReturnAsync(Lifetime()).Forget();
    }
}

Host::Task<> TitleOptionMenuController::ReturnAsync(Host::CancellationToken token) {
    // Set before the first wait, so that a second click during the save finds it and starts no
    // second return.
    m_isReturning = true;
    const Host::Finally ended([this] { m_isReturning = false; });
    // If the save throws, the panel is not closed, and the guard above clears the flag for another
    // try.
    co_await m_configSaveController->SaveAsync();
    token.ThrowIfCancelled();
    co_await m_titleMenuController->OptionMenuToTopMenuAsync(token);
}

}  // namespace Fennic::Solvane::TitleMenu
