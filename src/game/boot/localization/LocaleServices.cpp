/*
 * Reads and writes the text and voice languages in the engine's options, converts between them and
 * the host's locales, and passes on the host's locale changes. The conversion table has to be
 * initialised before a conversion can succeed. A text language goes from the options through the
 * converter to the host, which then loads the texts.
 */
#include "game/boot/localization/LocaleServices.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/StateConfig.h"
#include "engine/state/VelinStateController.h"
#include "host/services/Localisation.h"

namespace Fennic::Solvane::Localization {
namespace {

using Host::Localisation;
using Velin::VelinManager;

void RequireEngine() {
    if (!VelinManager::IsExistAndInitialized()) {
        throw LocalizationInitializationException(
            "\"Velin\"の初期化が完了していません (the engine is not initialised)");
    }
}

Velin::StateConfig& Options() {
    RequireEngine();
    return *VelinManager::States()->Config();
}

}  // namespace

// ---- The table ----

Host::Task<> LazyLocalizationInitializer::InitializeAsync() {
    co_await Localisation::ReadyAsync();
    const auto isUnknown = [](const LocaleConversionData& row) {
        return Localisation::Find(row.locale.code).IsEmpty();
    };
    // One unknown row rejects the whole table, not just that row. The exception leaves before
    // m_initialized is set, so readers of the table get an error and not a partial list.
    if (std::ranges::any_of(m_conversionTable, isUnknown)) {
        m_conversionTable.clear();
        throw LocalizationInitializationException(
            "不正なLocaleがconversionTablesに指定されています (conversionTables names an unknown locale)");
    }
    m_initialized = true;
}

const std::vector<LocaleConversionData>& LazyLocalizationInitializer::ConversionTable() const {
    if (!m_initialized) {
        throw LocalizationInitializationException(
            "ConvertibleLocaleConverterの初期化が完了していません (the table of locales is not initialised)");
    }
    return m_conversionTable;
}

Host::Locale ConvertibleLocaleConverter::ConvertToLocale(Language language) const {
    const auto& rows = m_localeConversionTableProvider->ConversionTable();
    // With the rows ja/Japanese and en/English, English gives "en". French finds no row and gives
    // the empty locale, which the callers below test for.
    const auto row = std::ranges::find(rows, language, &LocaleConversionData::language);
    return row == rows.end() ? Host::Locale() : row->locale;
}

bool ConvertibleLocaleConverter::ConvertToVelin(const Host::Locale& locale, Language& language,
                                                Language defaultLanguage) const {
    const auto& rows = m_localeConversionTableProvider->ConversionTable();
    const auto row = std::ranges::find(rows, locale, &LocaleConversionData::locale);
    language = row == rows.end() ? defaultLanguage : row->language;
    return row != rows.end();
}

// ---- Texts ----

Language ConvertibleTextLocaleSelector::CurrentTextLanguage() const {
    return Options().LanguageText;
}

Host::Locale ConvertibleTextLocaleSelector::CurrentTextLocale() const {
    // The host's selection does not come from the options, but the check makes this getter fail
    // like the others until the engine is ready.
    RequireEngine();
    return Localisation::Selected();
}

void ConvertibleTextLocaleSelector::SelectTextLocale(Language language) {
    // The empty locale means that the host could not follow this language, so the options keep
    // their old value.
    if (!m_localeConverter->ConvertToLocale(language).IsEmpty()) {
        Options().LanguageText = language;
    }
}

Host::Task<> ConvertibleTextLocaleSelector::ReloadTextLocaleAsync() {
    if (const Host::Locale locale = m_localeConverter->ConvertToLocale(CurrentTextLanguage()); !locale.IsEmpty()) {
        // The selection must come before the wait, so that the wait covers the texts of the new
        // locale.
        Localisation::Select(locale);
        co_await Localisation::ReadyAsync();
    }
}

Host::Subscription SelectedLocaleChangeSubscriber::Subscribe(std::function<void(const TextLocaleChangeData&)> onNext) {
    return m_subject.Subscribe(std::move(onNext));
}

void SelectedLocaleChangeSubscriber::Initialize() {
    // The callback holds a plain pointer to this object, so the subscription is kept in
    // m_following, where `Dispose` can end it.
    m_following = Localisation::ChangedAsObservable().Subscribe(
        [this](const Host::Locale& locale) { m_subject.Publish({locale}); });
}

// ---- Voices ----

Language VelinVoiceLocaleSelector::CurrentVoiceLanguage() const {
    return Options().LanguageVoice;
}

void VelinVoiceLocaleSelector::SelectVoiceLocale(Language language) {
    // Fetched before the language is tested, so an engine that is not ready throws even for a
    // language that would be ignored.
    Velin::StateConfig& options = Options();
    if (language == Language::Japanese || language == Language::English) {
        options.LanguageVoice = language;
    }
}

}  // namespace Fennic::Solvane::Localization
