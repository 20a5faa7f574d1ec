#include "game/boot/localization/LocalizationConfigurator.h"

namespace Fennic::Solvane::Localization {

LocalizationConfigurator::LocalizationConfigurator(Host::Ref<ILocaleConverter> localeConverter,
                                                   Host::Ref<ITextLocaleProvider> textLocaleProvider,
                                                   Host::Ref<ITextLocaleSelector> textLocaleSelector,
                                                   Host::Ref<IVoiceLocaleProvider> voiceLocaleProvider,
                                                   Host::Ref<IVoiceLocaleSelector> voiceLocaleSelector)
    : m_localeConverter(std::move(localeConverter)),
      m_textLocaleProvider(std::move(textLocaleProvider)),
      m_textLocaleSelector(std::move(textLocaleSelector)),
      m_voiceLocaleProvider(std::move(voiceLocaleProvider)),
      m_voiceLocaleSelector(std::move(voiceLocaleSelector)) {}

Host::Task<> LocalizationConfigurator::InitializeAsync() {
    if (m_initialized) {
        co_return;
    }
    m_textLocaleProperty.SetForced(m_localeConverter->ConvertToLocale(m_textLocaleProvider->CurrentTextLanguage()));
    m_voiceLocaleProperty.SetForced(m_localeConverter->ConvertToLocale(m_voiceLocaleProvider->CurrentVoiceLanguage()));
    m_initialized = true;
    co_await ReloadNewTextLocaleAsync();
}

void LocalizationConfigurator::SetNewTextLocale(const Host::Locale& newLocale) {
    if (m_initialized) {
        m_textLocaleSelector->SelectTextLocale(LanguageOf(newLocale));
        m_textLocaleProperty.SetForced(newLocale);
    }
}

void LocalizationConfigurator::SetNewVoiceLocale(const Host::Locale& newLocale) {
    if (m_initialized) {
        m_voiceLocaleSelector->SelectVoiceLocale(LanguageOf(newLocale));
        m_voiceLocaleProperty.SetForced(newLocale);
    }
}

Language LocalizationConfigurator::LanguageOf(const Host::Locale& locale) const {
    Language language = DEFAULT_LANGUAGE;
    m_localeConverter->ConvertToVelin(locale, language, DEFAULT_LANGUAGE);
    return language;
}

}  // namespace Fennic::Solvane::Localization
