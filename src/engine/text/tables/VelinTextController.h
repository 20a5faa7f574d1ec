// The engine's text service: scenario lines, window texts and choice texts in the player's text language.
//
//     const auto line = co_await VelinManager::Texts()->Scenario().GetOrLoadTextAsync(1101, 110105, token);
//     const auto description = VelinManager::Texts()->Window().GetText(110110);
//     VelinManager::Texts()->LanguageReloadedAsObservable().Subscribe([this] { ReadAgain(); }).AddTo(this);
//
// The window and choice tables are loaded while the engine starts, scenario tables when a preload request lists them.
//
// Begin here to read about texts. `tables/` holds the texts themselves, `windows/` shows the lines of the story,
// `interface/` is the rig that carries the windows and the choice UI, and `loading/` is the loading screen.
#pragma once

#include "engine/core/hub/BaseVelinController.h"
#include "engine/text/tables/TextDataContainerScenario.h"
#include "host/frame/RunSlot.h"

#include <vector>

namespace Fennic::Velin {

class VelinTextController final : public BaseVelinInGameController {
public:
    /// Returns the text language from the player's options.
    Language CurrentLanguage() const;

    TextDataContainerScenario& Scenario() { return m_textsScenario; }
    TextDataContainerWindows& Window() { return m_textsWindow; }
    TextDataContainerDescription<DataSelectionText>& Selection() { return m_textsSelection; }

    /// Fires when the window and choice tables have been loaded again after a change of the text language. Until then
    /// they are empty. The engine is not busy during this time.
    Host::Observable<Language> LanguageReloadedAsObservable() const { return m_subjectLanguageReloaded; }

    /// Loads the window and choice tables, and begins to follow the preload requests.
    Host::Task<> InitializeAsync();

    /// Releases the scenario tables, and begins to follow the preload requests.
    Host::Task<> InitScenarioTextAsync(Language lang);

    /// Loads the listed scenario tables and releases all others. The engine is busy until they are loaded.
    void OnPreloadScenarioText(std::vector<int> indexes);

    Host::Task<> LoadWindowTextAsync(Language lang);
    Host::Task<> LoadSelectionTextAsync(Language lang);

    void OnVelinStart() override;
    void OnVelinClose() override;

private:
    Host::Task<> ReloadAsync(Language lang);

    TextDataContainerScenario m_textsScenario;
    TextDataContainerWindows m_textsWindow;
    TextDataContainerDescription<DataSelectionText> m_textsSelection;

    Host::Subscription m_preloadRequests;
    Host::Subscription m_languageChanges;
    Host::RunSlot m_reloading;
    Host::Subject<Language> m_subjectLanguageReloaded;
};

}  // namespace Fennic::Velin
