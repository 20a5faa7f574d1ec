// The presets of several data sets, sorted by the sequence to which they belong. If a sequence has more than one, the
// first is used.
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
    /// Skips data sets and presets that are empty.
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

    /// Returns the preset of exactly this sequence, or null.
    Preset FindByID(int id) const {
        const auto found = m_data.find(id);
        return found == m_data.end() ? nullptr : found->second;
    }

    /// Returns the preset with the greatest id that is not above `id`, or null if there is none.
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
