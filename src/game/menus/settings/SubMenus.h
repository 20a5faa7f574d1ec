// The smaller panels that the menus share: languages, help, and the title's extra text. Like `OptionSubMenu` they are
// views, which a presenter connects with the settings (MenuPresenters.h).
#pragma once

#include "game/menus/settings/ToggleButtons.h"

#include <optional>

namespace Fennic::Solvane::SubMenu {

/// One group of toggles for the language of the texts, and one for that of the voices.
class LanguageSubMenu final : public Host::Component {
    HOST_TYPE(LanguageSubMenu, Host::Component, HOST_FIELD(m_textLocaleToggleList), HOST_FIELD(m_voiceLocaleToggleList))

public:
    Host::Observable<Host::Locale> OnChangeTextLocaleAsObservable() const {
        return SelectionsOf(m_textLocaleToggleList);
    }
    Host::Observable<Host::Locale> OnChangeVoiceLocaleAsObservable() const {
        return SelectionsOf(m_voiceLocaleToggleList);
    }

    void UpdateTextToggleValue(const Host::Locale& locale) { MarkSelected(m_textLocaleToggleList, locale); }
    void UpdateVoiceToggleValue(const Host::Locale& locale) { MarkSelected(m_voiceLocaleToggleList, locale); }

private:
    ToggleGroup<LanguageToggleButton> m_textLocaleToggleList;
    ToggleGroup<LanguageToggleButton> m_voiceLocaleToggleList;
};

/// Explains the controllers. What the two sticks do depends on the style of movement. A presenter tells it on the page
/// "Help"; a sign in a scene watches the setting itself:
///
///     { "$type": "StateWatcherValue", "m_evaluateInLoop": true,
///       "m_valutTarget": { "SourceType": "Config", "SourceTypeSecondary": 2 },
///       "m_eventOnEvaluateChanged": [ { "to": "#sign", "call": "ShowMovementMode", "pass": true } ] }
class HelpSubMenu final : public Host::Component {
    HOST_TYPE(HelpSubMenu, Host::Component, HOST_FIELD(m_leftSmoothMovementLocalizedString),
              HOST_FIELD(m_leftTeleportMovementLocalizedString), HOST_FIELD(m_rightSmoothMovementLocalizedString),
              HOST_FIELD(m_rightTeleportMovementLocalizedString), HOST_FIELD(m_leftMovementLocalizedStringEvent),
              HOST_FIELD(m_rightMovementLocalizedStringEvent), HOST_OPERATION(ShowMovementMode))

public:
    void UpdateMovementModeText(Velin::StickManipulationModeType manipulationModeType);

    /// The same, with the style as content reads it: as a number.
    void ShowMovementMode(int mode) { UpdateMovementModeText(static_cast<Velin::StickManipulationModeType>(mode)); }

private:
    Host::TextRef m_leftSmoothMovementLocalizedString;
    Host::TextRef m_leftTeleportMovementLocalizedString;
    Host::TextRef m_rightSmoothMovementLocalizedString;
    Host::TextRef m_rightTeleportMovementLocalizedString;
    Host::Ref<Host::TextBinder> m_leftMovementLocalizedStringEvent;
    Host::Ref<Host::TextBinder> m_rightMovementLocalizedStringEvent;
};

/// A panel with one text.
class ExtraContentSubMenu final : public Host::Component {
    HOST_TYPE(ExtraContentSubMenu, Host::Component, HOST_FIELD(m_contentLocalizeStringEvent))

public:
    /// Without a text the panel shows nothing.
    void UpdateContentString(const std::optional<Host::TextRef>& contentLocalizedString);

private:
    Host::Ref<Host::TextBinder> m_contentLocalizeStringEvent;
};

}  // namespace Fennic::Solvane::SubMenu
