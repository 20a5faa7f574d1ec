// What happens when the player leaves the title's language panel or its option panel. The panels themselves change the
// options at every click. If leaving fails, the failure is logged and the panel can be used again.
#pragma once

#include "engine/core/VelinDefine.h"
#include "game/menus/DialogModel.h"
#include "host/frame/Task.h"

#include <vector>

namespace Fennic::Solvane::ConfigSave {
class IConfigSaveController;
}
namespace Fennic::Solvane::Localization {
class ITextLocaleProvider;
class IVoiceLocaleProvider;
class LocalizationConfigurator;
}  // namespace Fennic::Solvane::Localization
namespace Fennic::Solvane::SystemMenu::UIView {
class MenuButton;
}

namespace Fennic::Solvane::TitleMenu {

class TitleMenuController;

/// Closes the language panel if both languages are unchanged. Otherwise it asks the player, and on yes reloads the
/// title in the new languages.
class TitleLanguageMenuController final : public Host::Component {
    HOST_TYPE(TitleLanguageMenuController, Host::Component, HOST_FIELD(m_titleMenuController),
              HOST_FIELD(m_languageMenuReturnButton), HOST_FIELD(m_reloadTitleFadeDuration), HOST_FIELD(m_modal),
              HOST_INJECT(m_localizationConfigurator), HOST_INJECT(m_textLocaleProvider),
              HOST_INJECT(m_voiceLocaleProvider), HOST_INJECT(m_configSaveController),
              HOST_OPERATION(OnClickReturnButton), HOST_OPERATION(OpenReturnToTitleModal),
              HOST_OPERATION(ReturnToTopMenu), HOST_OPERATION(ReloadTitle))

public:
    bool IsTitleReloading() const { return m_isTitleReloading; }
    /// Whether the text or the voice language differs from the one with which the title was loaded.
    bool ValidateReloadTitleRequired() const;

    void OnClickReturnButton();
    void OpenReturnToTitleModal() { m_modal->Open(std::nullopt, true); }
    void ReturnToTopMenu();
    /// Fades to black, loads the new texts, saves the options, and returns to the title. With texts that cannot be
    /// read, the panel stays open in the old language.
    void ReloadTitle();

protected:
    void OnStarted() override;

private:
    void OnModalResponse(UI::Dialog::DialogResponseType response);
    Host::Task<> ReloadTitleAsync(Host::CancellationToken token);

    Host::Ref<TitleMenuController> m_titleMenuController;
    Host::Ref<SystemMenu::UIView::MenuButton> m_languageMenuReturnButton;
    float m_reloadTitleFadeDuration = 0.5f;      // seconds
    Host::Ref<UI::Dialog::DialogModel> m_modal;  // a dialog of the title scene, with the question as its text

    Host::Ref<Localization::LocalizationConfigurator> m_localizationConfigurator;
    Host::Ref<Localization::ITextLocaleProvider> m_textLocaleProvider;
    Host::Ref<Localization::IVoiceLocaleProvider> m_voiceLocaleProvider;
    Host::Ref<ConfigSave::IConfigSaveController> m_configSaveController;

    Velin::Language m_lastTextLanguage{};
    Velin::Language m_lastVoiceLanguage{};
    bool m_isTitleReloading = false;
};

/// Saves the options, and then closes the option panel.
class TitleOptionMenuController final : public Host::Component {
    HOST_TYPE(TitleOptionMenuController, Host::Component, HOST_FIELD(m_titleMenuController),
              HOST_FIELD(m_optionMenuReturnButtons), HOST_INJECT(m_configSaveController),
              HOST_OPERATION(OnClickReturnButton))

public:
    bool IsReturning() const { return m_isReturning; }

    /// Does nothing while a return is under way.
    void OnClickReturnButton();

protected:
    void OnStarted() override;

private:
    Host::Task<> ReturnAsync(Host::CancellationToken token);

    Host::Ref<TitleMenuController> m_titleMenuController;
    std::vector<Host::Ref<SystemMenu::UIView::MenuButton>> m_optionMenuReturnButtons;
    Host::Ref<ConfigSave::IConfigSaveController> m_configSaveController;
    bool m_isReturning = false;
};

}  // namespace Fennic::Solvane::TitleMenu
