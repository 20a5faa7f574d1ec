/*
 * Caches clips in two levels: a combined key of character and motion type selects a list, and the
 * clip's name selects the entry. An update clears all marks, sets them again by adding or keeping
 * clips, and then disposes of the rest. This order matters, because disposal looks only at the
 * marks.
 */
#include "engine/characters/data/AdditionalMotionDataListManager.h"

namespace Fennic::Velin {

using Manager = AdditionalMotionDataListManager;

// ---- One list ----

void Manager::AdditionalMotionDataList::AddMotionData(const Clip& clip) {
    // Marks an existing entry first and inserts only when there is none, so a known name keeps its
    // old clip. The clip must not be empty, since its name is read.
    if (!SetKeepData(clip->Name())) {
        _additionalList.try_emplace(clip->Name(), clip, true);
    }
}

Manager::Clip Manager::AdditionalMotionDataList::GetAnimationClip(std::string_view name) const {
    const auto found = _additionalList.find(name);
    // The mark plays no part here: an unmarked clip can still be found until it is disposed of.
    return found == _additionalList.end() ? nullptr : found->second.GetClip();
}

bool Manager::AdditionalMotionDataList::SetKeepData(std::string_view name) {
    const auto found = _additionalList.find(name);
    if (found == _additionalList.end()) {
        return false;
    }
    found->second.SetKeepData(true);
    return true;
}

void Manager::AdditionalMotionDataList::SetAllUnloadFlags() {
    for (auto& [name, data] : _additionalList) {
        data.SetKeepData(false);
    }
}

void Manager::AdditionalMotionDataList::DisposeMotionData() {
    std::erase_if(_additionalList, [](const auto& entry) { return !entry.second.IsKeepData(); });
}

// ---- All lists ----

void Manager::AddMotionData(int charaId, MotionConst::MotionType motionType, const Clip& clip) {
    // Creates the list on first use. The lookups below use `find`, so asking for an unknown key
    // adds nothing.
    _additionalMotionDictionary[KeyOf(charaId, motionType)].AddMotionData(clip);
}

Manager::Clip Manager::GetAnimationClip(int charaId, MotionConst::MotionType motionType,
                                        std::string_view motionName) const {
    const auto list = _additionalMotionDictionary.find(KeyOf(charaId, motionType));
    return list == _additionalMotionDictionary.end() ? nullptr : list->second.GetAnimationClip(motionName);
}

bool Manager::SetKeepMorionData(int charaId, MotionConst::MotionType motionType, std::string_view motionName) {
    const auto list = _additionalMotionDictionary.find(KeyOf(charaId, motionType));
    return list != _additionalMotionDictionary.end() && list->second.SetKeepData(motionName);
}

void Manager::SetAllUnloadFlags() {
    for (auto& [key, list] : _additionalMotionDictionary) {
        list.SetAllUnloadFlags();
    }
}

void Manager::DisposeMotionDataList() {
    for (auto& [key, list] : _additionalMotionDictionary) {
        // Only entries go; a list that becomes empty stays in the dictionary for later additions.
        list.DisposeMotionData();
    }
}

void MotionDataAsset::SetMotionData(std::string name, Host::Ref<Host::MotionClip> clip) {
    _animName = std::move(name);
    _animClip = std::move(clip);
}

}  // namespace Fennic::Velin
