/*
 * Binds the services of localization, with one binding for a class that has several interfaces, so
 * that users of different interfaces share one object and its state.
 */
#include "game/boot/localization/LocalizationInstaller.h"

#include "game/boot/localization/LocaleServices.h"
#include "game/boot/localization/LocalizationConfigurator.h"

namespace Fennic::Solvane::Localization::Infrastructures {

void LocalizationInstaller::InstallBindings() {
    using BootInitialization::ILocalizationInitializer;
    using Changes = ILocaleChangeSubscriber<TextLocaleChangeData>;

    Bind<Changes, Host::EntryPoint, Host::Disposable>().To<SelectedLocaleChangeSubscriber>();
    // Both interfaces must lead to the same object: the check run through the first unlocks the
    // rows read through the second.
    Bind<ILocalizationInitializer, ILocaleConversionTableProvider>().To<LazyLocalizationInitializer>(m_conversionTable);
    Bind<ILocaleConverter>().To<ConvertibleLocaleConverter>();
    Bind<ITextLocaleSelector, ITextLocaleProvider, IPackageTextLocaleProvider>().To<ConvertibleTextLocaleSelector>();
    Bind<IVoiceLocaleSelector, IVoiceLocaleProvider>().To<VelinVoiceLocaleSelector>();
    Bind<LocalizationConfigurator>().To<LocalizationConfigurator>();
}

}  // namespace Fennic::Solvane::Localization::Infrastructures
