// Holds the tables of scenario lines that the story currently needs, in the player's text language:
//
//     const auto line = co_await VelinManager::Texts()->Scenario().GetOrLoadTextAsync(1101, 110105, token);
#pragma once

#include "engine/core/data/ScenarioTextKey.h"
#include "engine/text/tables/TextDataContainer.h"

namespace Fennic::Velin {

class TextDataContainerScenario final : public BaseTextDataContainerMultiple<DataScenarioText, ParamTextScenario, int> {
public:
    /// Returns the text language from the player's options. Each load uses its current value.
    Language CurrentLanguage() const;

    using BaseTextDataContainerMultiple::TryGetText;
    bool TryGetText(const ScenarioTextKey& key, Row& row) const {
        return TryGetText(key.IndexData, key.IndexParam, row);
    }

    /// Releases all tables, so that they are loaded again in the current language. The argument has no effect.
    void SetLanguage(Language /*language*/) { ReleaseData(); }

    /// Loads the listed tables and releases all others. If several calls overlap, the one that began last applies.
    Host::Task<> OnPreload(std::vector<int> preloads, Host::CancellationToken token = {});

private:
    std::string InternalGetAddressByIndex(int index) const override;

    std::vector<int> m_newestPreloads;
};

}  // namespace Fennic::Velin
