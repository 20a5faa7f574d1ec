// Each presenter connects one panel with its service, in both directions: the service's values mark the buttons, and
// the player's choices go to the service. The container of the menu's scene makes them:
//
//     Bind<Host::EntryPoint, Host::Disposable>().To<SubMenu::MovementMenuPresenter>();
//
// A panel keeps its authored look until the service is ready.
#pragma once

#include "host/frame/Task.h"
#include "host/injection/EntryPoint.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"

namespace Fennic::Solvane::Localization {
class LocalizationConfigurator;
}

namespace Fennic::Solvane::SubMenu {

class HelpSubMenu;
class LanguageSubMenu;
class MovementSettingService;
class OptionSubMenu;
class SubtitleSettingService;

class BaseMenuPresenter : public Host::Object, public Host::EntryPoint, public Host::Disposable {
public:
    void Initialize() final { InitializeAsync().Forget(); }

    /// Waits for the service, and connects it with the panel.
    Host::Task<> InitializeAsync();

    /// Ends the connections, or the wait before them.
    void Dispose() final;

protected:
    virtual Host::Task<> WaitForServiceAsync(Host::CancellationToken token) = 0;
    virtual void Bind() = 0;

    /// Hands each item of `source` to an operation of `target`, until this presenter is disposed of.
    template <class Item, class Target, class Operation>
    void Connect(const Host::Observable<Item>& source, const Host::Ref<Target>& target, Operation operation) {
        source.Subscribe([target, operation](const Item& item) { std::invoke(operation, *target, item); })
            .AddTo(m_compositeDisposable);
    }

private:
    Host::CancellationSource m_disposed;
    Host::SubscriptionGroup m_compositeDisposable;
};

/// Serves the Movement tab.
class MovementMenuPresenter final : public BaseMenuPresenter {
public:
    MovementMenuPresenter(Host::Ref<OptionSubMenu> optionMenu, Host::Ref<MovementSettingService> movementSettingService)
        : m_optionMenu(std::move(optionMenu)), m_movementSettingService(std::move(movementSettingService)) {}

private:
    Host::Task<> WaitForServiceAsync(Host::CancellationToken token) override;
    void Bind() override;
    void BindToView();
    void BindToService();

    Host::Ref<OptionSubMenu> m_optionMenu;
    Host::Ref<MovementSettingService> m_movementSettingService;
};

/// Serves the SubTitles tab.
class SubtitleMenuPresenter final : public BaseMenuPresenter {
public:
    SubtitleMenuPresenter(Host::Ref<SubtitleSettingService> settingService, Host::Ref<OptionSubMenu> optionSubMenu)
        : m_settingService(std::move(settingService)), m_optionSubMenu(std::move(optionSubMenu)) {}

private:
    Host::Task<> WaitForServiceAsync(Host::CancellationToken token) override;
    void Bind() override;

    Host::Ref<SubtitleSettingService> m_settingService;
    Host::Ref<OptionSubMenu> m_optionSubMenu;
};

/// Serves the language panel, once somebody has initialised the configurator.
class LanguageMenuPresenter final : public BaseMenuPresenter {
public:
    LanguageMenuPresenter(Host::Ref<LanguageSubMenu> languageSubMenu,
                          Host::Ref<Localization::LocalizationConfigurator> localizationConfigurator)
        : m_languageSubMenu(std::move(languageSubMenu)), m_configurator(std::move(localizationConfigurator)) {}

private:
    Host::Task<> WaitForServiceAsync(Host::CancellationToken token) override;
    void Bind() override;

    Host::Ref<LanguageSubMenu> m_languageSubMenu;
    Host::Ref<Localization::LocalizationConfigurator> m_configurator;
};

/// Keeps the help's texts for the sticks in line with the style of movement. It relies on a `MovementMenuPresenter` to
/// initialise the service.
class HelpMenuPresenter final : public BaseMenuPresenter {
public:
    HelpMenuPresenter(Host::Ref<HelpSubMenu> helpMenu, Host::Ref<MovementSettingService> movementSettingService)
        : m_helpMenu(std::move(helpMenu)), m_movementSettingService(std::move(movementSettingService)) {}

private:
    Host::Task<> WaitForServiceAsync(Host::CancellationToken token) override;
    void Bind() override;

    Host::Ref<HelpSubMenu> m_helpMenu;
    Host::Ref<MovementSettingService> m_movementSettingService;
};

}  // namespace Fennic::Solvane::SubMenu
