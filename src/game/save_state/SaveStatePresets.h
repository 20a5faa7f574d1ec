// The presets of all data sets by the sequence that they belong to. Of several for one sequence the first counts.
#pragma once

#include "game/save_state/DataStorylineSet.h"
#include "host/objects/Ref.h"

#include <iterator>
#include <map>

namespace Fennic::Solvane::States::Storyline {

template <class TDataSet>
class SaveStatePresets {
    using Preset = std::shared_ptr<typename TDataSet::Param>;

public:
    /// Content may leave out sets and presets.
    explicit SaveStatePresets(const std::vector<Host::Ref<TDataSet>>& dataSets) {
        for (const Host::Ref<TDataSet>& dataSet : dataSets) {
            if (!dataSet) {
                continue;
            }
            for (const Preset& preset : dataSet->Params()) {
                if (preset) {
                    m_data.try_emplace(preset->ID, preset);
                }
            }
        }
    }

    /// Empty when there is none.
    Preset FindByID(int id) const {
        const auto found = m_data.find(id);
        return found == m_data.end() ? nullptr : found->second;
    }

    /// That of the greatest id up to this one; empty when all are greater.
    Preset FindNearestOrLess(int id) const {
        const auto next = m_data.upper_bound(id);
        return next == m_data.begin() ? nullptr : std::prev(next)->second;
    }

private:
    std::map<int, Preset> m_data;
};

using SaveStateFlags = SaveStatePresets<Data::DataStorylineFlagSet>;
using SaveStateVariables = SaveStatePresets<Data::DataStorylineVariableSet>;

}  // namespace Fennic::Solvane::States::Storyline
