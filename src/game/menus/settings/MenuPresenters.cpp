/*
 * Wires the option, language and help panels to the services behind them. `InitializeAsync` awaits
 * the presenter's own `WaitForServiceAsync` and then calls its `Bind`, which makes the
 * subscriptions through `Connect`. They all go into one group in the base class, which `Dispose`
 * empties. In the presenters that work both ways, a choice travels from the panel to the service,
 * and the service's reactive value comes back to an `Update` method of the panel.
 */
#include "game/menus/settings/MenuPresenters.h"

#include "game/boot/localization/LocalizationConfigurator.h"
#include "game/menus/settings/OptionSubMenu.h"
#include "game/menus/settings/SettingServices.h"
#include "game/menus/settings/SubMenus.h"
#include "host/frame/Waits.h"

namespace Fennic::Solvane::SubMenu {

Host::Task<> BaseMenuPresenter::InitializeAsync() {
    co_await WaitForServiceAsync(m_disposed.Token());
    Bind();
}

void BaseMenuPresenter::Dispose() {
    // The cancellation is for a presenter that still waits and has no connections yet, the
    // clearing for one that is already bound.
    m_disposed.Cancel();
    m_compositeDisposable.Clear();
}

// ---- Movement ----

Host::Task<> MovementMenuPresenter::WaitForServiceAsync(Host::CancellationToken token) {
    // This starts the service as well as waiting for it, and `HelpMenuPresenter` depends on that.
    return m_movementSettingService->InitializeAsync(token);
}

void MovementMenuPresenter::Bind() {
    // The view comes first: should the panel emit anything while it takes over the service's
    // values, no connection carries that back to the service as a choice.
    BindToView();
    BindToService();
}

void MovementMenuPresenter::BindToView() {
    const MovementSettingService& service = *m_movementSettingService;
    Connect(service.ReactiveTurnMode(), m_optionMenu, &OptionSubMenu::UpdateTurnModeToggleValue);
    Connect(service.ReactiveIsTurnFade(), m_optionMenu, &OptionSubMenu::UpdateTurnFadeToggleValue);
    Connect(service.ReactiveVignetteStrength(), m_optionMenu, &OptionSubMenu::UpdateVignetteStrengthToggleValue);
    Connect(service.ReactiveTurnAngle(), m_optionMenu, &OptionSubMenu::UpdateSnapTurnAngleToggleValue);
    Connect(service.ReactiveTurnSpeed(), m_optionMenu, &OptionSubMenu::UpdateSmoothTurnSpeedSliderValue);
    Connect(service.ReactiveMovementType(), m_optionMenu, &OptionSubMenu::UpdateMovementTypeToggleValue);
}

void MovementMenuPresenter::BindToService() {
    using Service = MovementSettingService;
    // A plain reference is enough for the sources, which are read only during this call. The
    // target stays a `Ref`, because `Connect` copies it into each subscription.
    const OptionSubMenu& menu = *m_optionMenu;
    const auto& service = m_movementSettingService;
    Connect(menu.OnTurnModeChangedAsObservable(), service, &Service::UpdateTurnMode);
    Connect(menu.OnTurnFadeChangedAsObservable(), service, &Service::UpdateIsTurnFade);
    Connect(menu.OnVignetteStrengthChangedAsObservable(), service, &Service::UpdateMovementVignetteStrength);
    Connect(menu.OnSnapTurnAngleChangedAsObservable(), service, &Service::UpdateTurnAngle);
    Connect(menu.OnSmoothTurnSpeedChangedAsObservable(), service, &Service::UpdateTurnSpeed);
    // The panel reports this choice as one pair, but the service takes two arguments, so a lambda
    // unpacks it. `std::invoke` in `Connect` calls it just like a member function.
    Connect(menu.OnMovementTypeChangedAsObservable(), service,
            [](Service& target, const auto& choice) { target.UpdateMovementMode(choice.first, choice.second); });
}

// ---- Subtitles ----

Host::Task<> SubtitleMenuPresenter::WaitForServiceAsync(Host::CancellationToken token) {
    return m_settingService->InitializeAsync(token);
}

void SubtitleMenuPresenter::Bind() {
    using Service = SubtitleSettingService;
    const auto& menu = m_optionSubMenu;
    Connect(m_settingService->ReactiveIsSubtitleDisplay(), menu, &OptionSubMenu::UpdateSubtitleDisplayValue);
    Connect(m_settingService->ReactiveIsSubtitleFollow(), menu, &OptionSubMenu::UpdateSubtitleFollowValue);
    Connect(menu->OnSubtitleDisplayChangedAsObservable(), m_settingService, &Service::UpdateSubtitleDisplay);
    // The panel's "position" and the service's "follow" are the same option: this line carries the
    // choice out, and `ReactiveIsSubtitleFollow` brings the result back.
    Connect(menu->OnSubtitlePositionChangedAsObservable(), m_settingService, &Service::UpdateSubtitleFollow);
}

// ---- Languages ----

Host::Task<> LanguageMenuPresenter::WaitForServiceAsync(Host::CancellationToken token) {
    return Host::WaitUntil([this] { return m_configurator->Initialized(); }, token);
}

void LanguageMenuPresenter::Bind() {
    using Configurator = Localization::LocalizationConfigurator;
    const auto& menu = m_languageSubMenu;
    Connect(m_configurator->TextLocaleProperty(), menu, &LanguageSubMenu::UpdateTextToggleValue);
    Connect(m_configurator->VoiceLocaleProperty(), menu, &LanguageSubMenu::UpdateVoiceToggleValue);
    Connect(menu->OnChangeTextLocaleAsObservable(), m_configurator, &Configurator::SetNewTextLocale);
    Connect(menu->OnChangeVoiceLocaleAsObservable(), m_configurator, &Configurator::SetNewVoiceLocale);
}

// ---- Help ----

Host::Task<> HelpMenuPresenter::WaitForServiceAsync(Host::CancellationToken token) {
    // Only watches the flag. If nobody initialises the service, the wait lasts until `Dispose` and
    // the help keeps its authored text.
    return Host::WaitUntil([this] { return m_movementSettingService->IsInitialized(); }, token);
}

void HelpMenuPresenter::Bind() {
    // One direction only, since this presenter takes no choices from the help panel.
    Connect(m_movementSettingService->ReactiveMovementType(), m_helpMenu, &HelpSubMenu::UpdateMovementModeText);
}

}  // namespace Fennic::Solvane::SubMenu
