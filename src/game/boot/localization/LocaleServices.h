// The classes behind the interfaces of LocaleInterfaces.h. `LocalizationInstaller` makes one of each.
#pragma once

#include "game/boot/IBootInitializer.h"
#include "game/boot/localization/LocaleInterfaces.h"
#include "host/injection/EntryPoint.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"

namespace Fennic::Solvane::Localization {

/// The boot step for languages. It waits for the host's texts, and fails when a row names a locale that the project
/// does not have.
class LazyLocalizationInitializer final : public BootInitialization::ILocalizationInitializer,
                                          public ILocaleConversionTableProvider {
public:
    // Only stores the rows. They are checked in `InitializeAsync`, and cannot be read through
    // `ConversionTable` before that.
    explicit LazyLocalizationInitializer(std::vector<LocaleConversionData> conversionTable)
        : m_conversionTable(std::move(conversionTable)) {}

    bool Initialized() const { return m_initialized; }

    Host::Task<> InitializeAsync() override;
    const std::vector<LocaleConversionData>& ConversionTable() const override;

private:
    // Stays in the authored order, which decides between several rows for the same language or
    // locale.
    std::vector<LocaleConversionData> m_conversionTable;
    bool m_initialized = false;
};

// Searches the provider's table from the front at each call and keeps no copy. It can therefore be
// built before the boot step has run, but converting throws until the rows are checked.
class ConvertibleLocaleConverter final : public ILocaleConverter {
public:
    explicit ConvertibleLocaleConverter(Host::Ref<ILocaleConversionTableProvider> tableProvider)
        : m_localeConversionTableProvider(std::move(tableProvider)) {}

    Host::Locale ConvertToLocale(Language language) const override;
    bool ConvertToVelin(const Host::Locale& locale, Language& language, Language defaultLanguage) const override;

private:
    Host::Ref<ILocaleConversionTableProvider> m_localeConversionTableProvider;
};

// Holds no language itself: the chosen one is in the engine's options, and the active locale is in
// the host. The two getters can therefore differ. After French is selected, `CurrentTextLanguage`
// gives French while `CurrentTextLocale` still gives the old locale, until `ReloadTextLocaleAsync`
// has switched the host.
class ConvertibleTextLocaleSelector final : public ITextLocaleSelector,
                                            public ITextLocaleProvider,
                                            public IPackageTextLocaleProvider {
public:
    explicit ConvertibleTextLocaleSelector(Host::Ref<ILocaleConverter> localeConverter)
        : m_localeConverter(std::move(localeConverter)) {}

    Language CurrentTextLanguage() const override;
    Host::Locale CurrentTextLocale() const override;
    void SelectTextLocale(Language language) override;
    Host::Task<> ReloadTextLocaleAsync() override;

private:
    Host::Ref<ILocaleConverter> m_localeConverter;
};

// Works on the engine's options alone. It needs no converter, because choosing a voice does not
// switch the host's locale.
class VelinVoiceLocaleSelector final : public IVoiceLocaleSelector, public IVoiceLocaleProvider {
public:
    Language CurrentVoiceLanguage() const override;
    void SelectVoiceLocale(Language language) override;
};

/// Passes on each change of the host's locale for as long as its container lives.
class SelectedLocaleChangeSubscriber final : public ILocaleChangeSubscriber<TextLocaleChangeData>,
                                             public Host::EntryPoint,
                                             public Host::Disposable {
public:
    Host::Subscription Subscribe(std::function<void(const TextLocaleChangeData&)> onNext) override;
    void Initialize() override;
    void Dispose() override { m_following = {}; }

private:
    // Subscribers attach to this stream and not to the host's, so they may subscribe before
    // `Initialize`, but hear nothing until it has run.
    Host::Subject<TextLocaleChangeData> m_subject;
    Host::Subscription m_following;
};

}  // namespace Fennic::Solvane::Localization
