/*
 * Searches and lists cues by plain walks through the categories, in stored order. Cues() gathers
 * pointers to the stored cues, and CueNames and FindAll build on it. Such pointers hold until
 * CueCategories or one of the Cues vectors changes.
 */
#include "sound/library/data/ADXAcbData.h"

#include <algorithm>

namespace FNSound {

const ADXAcbData::CueData* ADXAcbData::CueCategory::Find(std::string_view name) const {
    const auto found = std::ranges::find(Cues, name, &CueData::Name);
    return found == Cues.end() ? nullptr : &*found;
}

int ADXAcbData::CueCategory::FindIndex(std::string_view name) const {
    const CueData* const found = Find(name);
    // Works because Find returns a pointer into Cues itself, not to a copy: the third cue gives 2.
    return found ? static_cast<int>(found - Cues.data()) : -1;
}

std::vector<std::string> ADXAcbData::CueCategory::CueNames() const {
    std::vector<std::string> names;
    std::ranges::transform(Cues, std::back_inserter(names), &CueData::Name);
    return names;
}

std::vector<const ADXAcbData::CueData*> ADXAcbData::Cues() const {
    std::vector<const CueData*> cues;
    for (const CueCategory& category : CueCategories) {
        std::ranges::transform(category.Cues, std::back_inserter(cues), [](const CueData& cue) { return &cue; });
    }
    return cues;
}

std::vector<std::string> ADXAcbData::CueNames() const {
    std::vector<std::string> names;
    std::ranges::transform(Cues(), std::back_inserter(names), &CueData::Name);
    return names;
}

std::vector<std::string> ADXAcbData::SubCategoryNames() const {
    std::vector<std::string> names;
    std::ranges::transform(CueCategories, std::back_inserter(names), &CueCategory::Name);
    return names;
}

const ADXAcbData::CueData* ADXAcbData::FindAll(std::string_view cueName) const {
    const auto cues = Cues();
    const auto found = std::ranges::find(cues, cueName, &CueData::Name);
    // The list is local, but its elements point to cues in the categories, so the result outlives
    // it.
    return found == cues.end() ? nullptr : *found;
}

}  // namespace FNSound
