// Two words for one thing meet here. The engine picks texts and voices by its `Language`, which the player's options
// keep; the host picks string tables by `Locale`. The options are the source of truth, and the host's locale follows
// them on request. The project's container offers these interfaces; menus use `LocalizationConfigurator`.
//
// Whatever reads the options throws `LocalizationInitializationException` before the engine is ready.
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

// ---- From one to the other ----

/// One row of the authored table that pairs them.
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

/// The first row that matches counts.
class ILocaleConverter {
public:
    virtual ~ILocaleConverter() = default;

    /// The empty locale when the language has no row.
    virtual Host::Locale ConvertToLocale(Language language) const = 0;

    /// Returns whether the locale has a row. Without one, `language` becomes `defaultLanguage`.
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

    /// The locale of the host's string tables.
    virtual Host::Locale CurrentTextLocale() const = 0;
};

/// Both operations do nothing for a language without a row.
class ITextLocaleSelector {
public:
    virtual ~ITextLocaleSelector() = default;

    /// Writes the language into the options. It neither saves them nor changes a text that is shown.
    virtual void SelectTextLocale(Language language) = 0;

    /// Moves the host to the locale of the options, and ends when its texts are there.
    virtual Host::Task<> ReloadTextLocaleAsync() = 0;
};

/// The locale whose texts have just taken over.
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
