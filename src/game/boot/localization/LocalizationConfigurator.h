// Through this class menus read and change the languages of texts and voices. There is one for the whole run:
//
//     co_await m_configurator->InitializeAsync();                     // once the engine is ready
//     m_configurator->SetNewTextLocale(Host::Localisation::Find("fr"));
//     if (co_await m_configurator->ReloadNewTextLocaleAsync()) { ... }    // from here on the texts are French
//
// It writes the player's options, and leaves saving them to the caller.
#pragma once

#include "game/boot/localization/LocaleInterfaces.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"

namespace Fennic::Solvane::Localization {

class LocalizationConfigurator {
public:
    /// The language for a locale that has no row in the conversion table, and for one whose texts cannot be read at the
    /// start. A stored language that has no row or is not offered gives way to the story's own default, or to this one
    /// if that is not offered either: the story may have no voices in it.
    static constexpr Language DEFAULT_LANGUAGE = Language::English;

    LocalizationConfigurator(Host::Ref<ILocaleConverter> localeConverter,
                             Host::Ref<ITextLocaleProvider> textLocaleProvider,
                             Host::Ref<ITextLocaleSelector> textLocaleSelector,
                             Host::Ref<IVoiceLocaleProvider> voiceLocaleProvider,
                             Host::Ref<IVoiceLocaleSelector> voiceLocaleSelector);

    /// The locales that were chosen last. Every choice is published, even if the locale stays the same. Empty before
    /// `InitializeAsync`.
    Host::ReadOnlyValue<Host::Locale> TextLocaleProperty() const { return m_textLocaleProperty.ReadOnly(); }
    Host::ReadOnlyValue<Host::Locale> VoiceLocaleProperty() const { return m_voiceLocaleProperty.ReadOnly(); }

    bool Initialized() const { return m_initialized; }

    /// Reads the languages from the player's options, and completes when texts are loaded. A second call does nothing.
    Host::Task<> InitializeAsync();

    /// Write the language to the player's options. Both do nothing before `InitializeAsync`. The texts on the screen
    /// change only with `ReloadNewTextLocaleAsync`.
    void SetNewTextLocale(const Host::Locale& newLocale);
    void SetNewVoiceLocale(const Host::Locale& newLocale);

    /// Loads the texts of the language in the options. If they cannot be read, logs why, writes the last readable
    /// language back to the options, and returns false. Save the options only after this, or the next start meets the
    /// same failure.
    Host::Task<bool> ReloadNewTextLocaleAsync();

private:
    Language LanguageOf(const Host::Locale& locale) const;

    Host::Ref<ILocaleConverter> m_localeConverter;
    Host::Ref<ITextLocaleProvider> m_textLocaleProvider;
    Host::Ref<ITextLocaleSelector> m_textLocaleSelector;
    Host::Ref<IVoiceLocaleProvider> m_voiceLocaleProvider;
    Host::Ref<IVoiceLocaleSelector> m_voiceLocaleSelector;

    Host::ReactiveValue<Host::Locale> m_textLocaleProperty;
    Host::ReactiveValue<Host::Locale> m_voiceLocaleProperty;
    Language m_readableLanguage = DEFAULT_LANGUAGE;
    bool m_initialized = false;
};

}  // namespace Fennic::Solvane::Localization
