// Holds the tables of scenario lines that the story needs at the moment, in the player's text language:
//
//     const auto line = co_await VelinManager::Texts()->Scenario().GetOrLoadTextAsync(1101, 110105, token);
#pragma once

#include "engine/core/data/ScenarioTextKey.h"
#include "engine/text/tables/TextDataContainer.h"

namespace Fennic::Velin {

class TextDataContainerScenario final : public BaseTextDataContainerMultiple<DataScenarioText, ParamTextScenario, int> {
public:
    /// The text language of the player's options. Each load reads it anew.
    Language CurrentLanguage() const;

    using BaseTextDataContainerMultiple::TryGetText;
    bool TryGetText(const ScenarioTextKey& key, Row& row) const {
        return TryGetText(key.IndexData, key.IndexParam, row);
    }

    /// Releases all tables, so that they are loaded again in the current language. The argument is not stored.
    void SetLanguage(Language /*language*/) { ReleaseData(); }

    /// Makes the held tables exactly these. Of overlapping calls the one that began last counts.
    Host::Task<> OnPreload(std::vector<int> preloads, Host::CancellationToken token = {});

private:
    std::string InternalGetAddressByIndex(int index) const override;

    std::vector<int> m_newestPreloads;
};

}  // namespace Fennic::Velin
