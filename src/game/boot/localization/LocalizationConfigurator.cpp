/*
 * Settles the stored languages on usable ones, publishes each choice as a locale, and has the host
 * load the texts. Choosing and loading are separate steps: the setters write the options and the
 * published value, and only a reload reaches the host. A reload that succeeds records its language
 * in m_readableLanguage, and one that fails goes back to the language recorded there.
 */
#include "game/boot/localization/LocalizationConfigurator.h"

#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/VelinManager.h"
#include "host/base/Log.h"

#include <algorithm>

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
    // The options may come from another version, with more languages.
    const auto& story = *Velin::VelinManager::Database();
    // Tries the stored language, then the story's default, and takes the first that is offered and
    // has a row. An empty list of offers excludes nothing. With French stored, Japanese and
    // English offered and Japanese as the default, French fails and Japanese is taken if it has a
    // row.
    const auto known = [&](Language stored, const std::vector<Language>& offered) {
        for (const Language each : {stored, story.DefaultLanguageOnNoData()}) {
            const bool isOffered = offered.empty() || std::ranges::count(offered, each) > 0;
            if (isOffered && !m_localeConverter->ConvertToLocale(each).IsEmpty()) {
                return each;
            }
        }
        return DEFAULT_LANGUAGE;
    };
    m_textLocaleSelector->SelectTextLocale(known(m_textLocaleProvider->CurrentTextLanguage(), story.TextLanguages()));
    m_voiceLocaleSelector->SelectVoiceLocale(
        known(m_voiceLocaleProvider->CurrentVoiceLanguage(), story.VoiceLanguages()));
    // Read back from the options, because a selector may have ignored the language it was given,
    // as the voice selector does with French.
    m_textLocaleProperty.SetForced(m_localeConverter->ConvertToLocale(m_textLocaleProvider->CurrentTextLanguage()));
    m_voiceLocaleProperty.SetForced(m_localeConverter->ConvertToLocale(m_voiceLocaleProvider->CurrentVoiceLanguage()));
    // Must be set before the reload: if the texts fail to load, the fallback goes through
    // `SetNewTextLocale`, which does nothing while this is false.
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

Host::Task<bool> LocalizationConfigurator::ReloadNewTextLocaleAsync() {
    // Remembered before the wait, since the options may be given another language while the texts
    // load.
    const Language chosen = m_textLocaleProvider->CurrentTextLanguage();
    try {
        co_await m_textLocaleSelector->ReloadTextLocaleAsync();
        m_readableLanguage = chosen;
        co_return true;
    } catch (const Host::CancelledException&) {
        // A cancelled load does not show that the texts are unreadable, so the choice is kept.
        throw;
    } catch (const std::exception&) {
        // There is nothing else to fall back to. On the first load a failure of French leads to
        // English, but a failure of English goes to the caller.
        if (chosen == m_readableLanguage) {
            throw;
        }
        Host::Log::Exception(std::current_exception(), nullptr);
    }
    // The fallback stands outside the handler because C++ does not allow `co_await` in one. If
    // this second load fails too, its exception reaches the caller.
    SetNewTextLocale(m_localeConverter->ConvertToLocale(m_readableLanguage));
    co_await m_textLocaleSelector->ReloadTextLocaleAsync();
    co_return false;
}

Language LocalizationConfigurator::LanguageOf(const Host::Locale& locale) const {
    Language language = DEFAULT_LANGUAGE;
    m_localeConverter->ConvertToVelin(locale, language, DEFAULT_LANGUAGE);
    return language;
}

}  // namespace Fennic::Solvane::Localization
