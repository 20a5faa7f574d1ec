/*
 * Builds lookup tables over the attached cue sheets and answers questions about cues from them.
 * CreateData makes one table for all cues and one per type; until it runs, attaching or clearing
 * sheets changes no answer. The tables hold pointers and name views into the sheets, not copies,
 * so the sheets must stay unchanged while the tables are in use. Lookups across all types go
 * through FindEntry, lists by type through CategoriesOf.
 */
#include "sound/library/data/FNSoundDataManager.h"

#include "sound/library/SoundManager.h"

#include <algorithm>

namespace FNSound {

using CueData = ADXAcbData::CueData;
using CueCategory = ADXAcbData::CueCategory;

void FNSoundDataManager::AttachADXAcbData(SoundDataType soundDataType, const Host::Ref<ADXAcbData>& data) {
    m_sheets.emplace_back(soundDataType, data);
}

void FNSoundDataManager::CreateData() {
    m_cues.clear();
    m_types.clear();
    m_categories.clear();
    m_pins.clear();
    for (const auto& [type, sheet] : m_sheets) {
        if (!sheet) {
            continue;
        }
        m_pins.push_back(Host::PinOf(*sheet));
        TypeTable& table = m_types[type];
        for (const CueCategory& category : sheet->CueCategories) {
            m_categories.push_back(&category);
            table.categories.push_back(&category);
            for (const CueData& cue : category.Cues) {
                // An existing entry is kept, so the order of attaching decides. If a sheet of type
                // A and then one of type B hold "x", m_cues has A's cue, while the table of each
                // type has its own.
                m_cues.try_emplace(cue.Name, &cue, &category);
                table.cues.try_emplace(cue.Name, &cue, &category);
            }
        }
    }
}

const FNSoundDataManager::Entry* FNSoundDataManager::FindEntry(std::string_view cueName) const {
    const auto found = m_cues.find(cueName);
    return found == m_cues.end() ? nullptr : &found->second;
}

const CueData* FNSoundDataManager::Find(std::string_view cueName) const {
    const Entry* const entry = FindEntry(cueName);
    return entry ? entry->cue : nullptr;
}

const CueData* FNSoundDataManager::Find(SoundDataType soundDataType, std::string_view cueName) const {
    const auto type = m_types.find(soundDataType);
    if (type == m_types.end()) {
        return nullptr;
    }
    const auto found = type->second.cues.find(cueName);
    return found == type->second.cues.end() ? nullptr : found->second.cue;
}

std::string FNSoundDataManager::GetCueSheetName(std::string_view cueName) const {
    // Without a sound manager there is no current language to ask for, and Japanese is taken.
    return GetCueSheetName(cueName,
                           SoundManager::HasInstance() ? SoundManager::Instance()->Language() : EnumLanguage::_ja);
}

// Sheet names that start with "voice" get a language suffix: "voice_a" becomes "voice_a_en" for
// English and "voice_a_ja" for any other language.
std::string FNSoundDataManager::GetCueSheetName(std::string_view cueName, EnumLanguage language) const {
    constexpr std::string_view SameInEnglish = "[sameEn]";  // a mark in the comment of cues without English speech
    const Entry* const entry = FindEntry(cueName);
    if (!entry) {
        return {};
    }
    const std::string& sheet = entry->category->CueSheetName;
    if (!sheet.starts_with("voice")) {
        return sheet;
    }
    if (language != EnumLanguage::_en) {
        return sheet + "_ja";
    }
    // The empty name makes VoiceManager::CheckVoice put the dummy cue in place of this one.
    return entry->cue->Comment.contains(SameInEnglish) ? "" : sheet + "_en";
}

// For English, "x_ja" loses its last 3 characters and gets the text of the language instead. The
// given name must be known, but the new one is not looked up, so a caller may get a name without a
// cue.
std::string FNSoundDataManager::GetCueNameLanguageFromSuffix(const std::string& cueName, EnumLanguage language) const {
    const std::string_view other = language == EnumLanguage::_en ? "_ja" : "_en";
    if (!cueName.ends_with(other) || !Find(cueName)) {
        return cueName;
    }
    return cueName.substr(0, cueName.size() - other.size()) + Host::EnumText(language);
}

const CueCategory* FNSoundDataManager::ParentCueCategory(std::string_view cueName) const {
    const Entry* const entry = FindEntry(cueName);
    return entry ? entry->category : nullptr;
}

const std::vector<const CueCategory*>& FNSoundDataManager::CategoriesOf(SoundDataType soundDataType) const {
    // Static, so that the reference returned for an unknown type stays valid.
    static const std::vector<const CueCategory*> none;
    const auto found = m_types.find(soundDataType);
    return found == m_types.end() ? none : found->second.categories;
}

std::vector<const CueData*> FNSoundDataManager::GetAllCueData(SoundDataType soundDataType) const {
    std::vector<const CueData*> cues;
    for (const CueCategory* const category : CategoriesOf(soundDataType)) {
        std::ranges::transform(category->Cues, std::back_inserter(cues), [](const CueData& cue) { return &cue; });
    }
    return cues;
}

std::vector<std::string> FNSoundDataManager::CueNames(SoundDataType soundDataType) const {
    std::vector<std::string> names;
    std::ranges::transform(GetAllCueData(soundDataType), std::back_inserter(names), &CueData::Name);
    return names;
}

std::vector<std::string> FNSoundDataManager::SubCategoryNames(SoundDataType soundDataType, bool sort) const {
    std::vector<std::string> names;
    std::ranges::transform(CategoriesOf(soundDataType), std::back_inserter(names), &CueCategory::Name);
    // Unsorted names keep the order of attaching. Either way, a name that several categories share
    // is listed once for each.
    if (sort) {
        std::ranges::sort(names);
    }
    return names;
}

std::vector<std::string> FNSoundDataManager::CueNamesWithCueCategoryName(std::string_view cueCategoryName) const {
    // Takes the first category with this name, of whatever type; the cues of later ones are not
    // added.
    const auto found = std::ranges::find(m_categories, cueCategoryName, &CueCategory::Name);
    return found == m_categories.end() ? std::vector<std::string>() : (*found)->CueNames();
}

std::string FNSoundDataManager::GetAisacCommnet(const std::vector<ADXAcbData::AisacData>& aisacs,
                                                std::string_view aisacName) {
    const auto found = std::ranges::find(aisacs, aisacName, &ADXAcbData::AisacData::Name);
    return found == aisacs.end() ? "" : found->Comment;
}

}  // namespace FNSound
