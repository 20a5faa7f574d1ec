/*
 * Loads the window, choice and scenario texts for the player's text language and reloads them when
 * that language changes. Start begins the initial load and then watches the language; close ends
 * the subscriptions before disposing the containers. Window and choice tables load at once,
 * whereas scenario tables wait for preload requests or a direct lookup.
 */
#include "engine/text/tables/VelinTextController.h"

#include "engine/core/data/VelinAddress.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/loading/PreloadController.h"
#include "engine/state/StateConfig.h"
#include "engine/state/VelinStateController.h"
#include "host/streams/TimeStreams.h"

namespace Fennic::Velin {

Language VelinTextController::CurrentLanguage() const {
    return VelinManager::States()->Config()->LanguageText;
}

void VelinTextController::OnVelinStart() {
    VelinManager::Busy()->ProcessBusyForget(InitializeAsync(), BusyPriorityType::MinorRoutine, this);
    // The initial load already covers the current language, so only later changes trigger a
    // reload.
    m_languageChanges = Host::Watch([this] { return CurrentLanguage(); })
                            .SkipCurrent()
                            .TakeUntilDestroyed(this)
                            .Subscribe([this](Language lang) { ReloadAsync(lang).Forget(); });
}

void VelinTextController::OnVelinClose() {
    // Dropped first, so that no request or language change starts a load in a container that is
    // already disposed.
    m_preloadRequests = {};
    m_languageChanges = {};
    m_textsScenario.Dispose();
    m_textsSelection.Dispose();
    m_textsWindow.Dispose();
}

Host::Task<> VelinTextController::InitializeAsync() {
    const Language lang = CurrentLanguage();
    return Host::WhenAll(InitScenarioTextAsync(lang), LoadWindowTextAsync(lang), LoadSelectionTextAsync(lang));
}

Host::Task<> VelinTextController::InitScenarioTextAsync(Language lang) {
    m_textsScenario.SetLanguage(lang);
    // Storing the subscription keeps it alive until close; each request passes on the full list of
    // tables to hold, not just additions.
    m_preloadRequests = VelinManager::Preloads()
                            ->PreloadRequestedAsObservable(PreloadDefine::IntType::ScenarioText)
                            .Subscribe([this](const PreloadKeys<int>& indexes) { OnPreloadScenarioText(*indexes); });
    return {};
}

void VelinTextController::OnPreloadScenarioText(std::vector<int> indexes) {
    VelinManager::Busy()->ProcessBusyForget(m_textsScenario.OnPreload(std::move(indexes)),
                                            BusyPriorityType::MinorRoutine, this);
}

Host::Task<> VelinTextController::LoadWindowTextAsync(Language lang) {
    return m_textsWindow.LoadTextAsync(VelinAddress::GetAddressWindowText(lang));
}

Host::Task<> VelinTextController::LoadSelectionTextAsync(Language lang) {
    return m_textsSelection.LoadTextAsync(VelinAddress::GetAddressSelectionText(lang));
}

Host::Task<> VelinTextController::ReloadAsync(Language lang) {
    const auto run = m_reloading.Start(Lifetime());
    // Only releases the scenario tables; they return in the new language when next requested.
    m_textsScenario.SetLanguage(lang);
    co_await Host::WhenAll(LoadWindowTextAsync(lang), LoadSelectionTextAsync(lang));
    // A window or choice load displaced by a newer one ends normally without storing a table, so
    // finishing the wait does not prove that this run is still current. The check keeps a
    // cancelled run from announcing its language.
    run.Token().ThrowIfCancelled();
    m_subjectLanguageReloaded.Publish(lang);
}

}  // namespace Fennic::Velin
