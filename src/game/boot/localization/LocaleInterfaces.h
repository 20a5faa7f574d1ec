// The languages of texts and voices. The engine picks texts and voices by its `Language`, which the player's options
// store; the host picks string tables by `Locale`. The options are the source of truth, and the host's locale follows
// them when `ReloadTextLocaleAsync` is called. The project's container binds these interfaces; menus use
// `LocalizationConfigurator`.
//
// Operations that read the options throw `LocalizationInitializationException` until the engine is ready.
#pragma once

#include "engine/core/VelinDefine.h"
#include "host/base/Errors.h"
#include "host/frame/Subscription.h"
#include "host/frame/Task.h"
#include "host/services/Locale.h"

#include <functional>
#include <vector>

namespace Fennic::Solvane::Localization {

using Velin::Language;

class LocalizationInitializationException : public Host::Exception {
public:
    using Exception::Exception;
};

// ---- Converting between `Language` and `Locale` ----

/// One row of the authored conversion table: a locale of the host, and the engine's language for it.
struct LocaleConversionData {
    HOST_TYPE(LocaleConversionData, void, HOST_FIELD(locale), HOST_FIELD(language))

    Host::Locale locale;
    Language language = Language::Japanese;
};

class ILocaleConversionTableProvider {
public:
    virtual ~ILocaleConversionTableProvider() = default;

    /// Throws `LocalizationInitializationException` until the boot has checked the rows.
    virtual const std::vector<LocaleConversionData>& ConversionTable() const = 0;
};

/// Converts by the conversion table. If several rows match, the first one counts.
class ILocaleConverter {
public:
    virtual ~ILocaleConverter() = default;

    /// Returns the empty locale if the language has no row.
    virtual Host::Locale ConvertToLocale(Language language) const = 0;

    /// Sets `language` to that of the locale, and returns whether the locale has a row. Without one, `language` becomes
    /// `defaultLanguage`.
    virtual bool ConvertToVelin(const Host::Locale& locale, Language& language, Language defaultLanguage) const = 0;
};

// ---- Texts ----

class ITextLocaleProvider {
public:
    virtual ~ITextLocaleProvider() = default;
    virtual Language CurrentTextLanguage() const = 0;
};

class IPackageTextLocaleProvider {
public:
    virtual ~IPackageTextLocaleProvider() = default;

    /// Returns the locale that the host has selected for its string tables.
    virtual Host::Locale CurrentTextLocale() const = 0;
};

/// Both operations do nothing for a language that has no row in the conversion table.
class ITextLocaleSelector {
public:
    virtual ~ITextLocaleSelector() = default;

    /// Writes the language into the options. It neither saves them nor changes a text that is shown.
    virtual void SelectTextLocale(Language language) = 0;

    /// Switches the host to the locale of the options' text language. Completes when the texts of that locale are
    /// loaded.
    virtual Host::Task<> ReloadTextLocaleAsync() = 0;
};

/// Published when the host has switched its texts to `locale`.
struct TextLocaleChangeData {
    Host::Locale locale;
};

template <class T>
class ILocaleChangeSubscriber {
public:
    virtual ~ILocaleChangeSubscriber() = default;
    virtual Host::Subscription Subscribe(std::function<void(const T&)> onNext) = 0;
};

// ---- Voices ----

class IVoiceLocaleProvider {
public:
    virtual ~IVoiceLocaleProvider() = default;
    virtual Language CurrentVoiceLanguage() const = 0;
};

class IVoiceLocaleSelector {
public:
    virtual ~IVoiceLocaleSelector() = default;

    /// Writes Japanese or English into the options. There are no other voices, so any other language is ignored.
    virtual void SelectVoiceLocale(Language language) = 0;
};

}  // namespace Fennic::Solvane::Localization
