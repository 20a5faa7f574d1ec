// The cue tables: finds a cue by its name across all cue sheets:
//
//     if (const auto* const cue = SoundManager::Data()->Find("BGM_title")) { ... cue->LengthMs ... }
//
// The sound manager attaches all sheets and then calls `CreateData` once. Pointers that come from here stay valid until
// it is called again.
#pragma once

#include "host/objects/Ref.h"
#include "sound/library/SoundDefine.h"
#include "sound/library/data/ADXAcbData.h"
#include "sound/library/data/ADXAcfData.h"

#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

namespace FNSound {

class FNSoundDataManager {
public:
    using CueData = ADXAcbData::CueData;
    using CueCategory = ADXAcbData::CueCategory;

    const Host::Ref<ADXAcfData>& AdxAcfData() const { return m_adxAcfData; }
    void SetAdxAcfData(const Host::Ref<ADXAcfData>& data) { m_adxAcfData = data; }

    // ---- Building the tables ----

    void ClearADXAcbData() { m_sheets.clear(); }
    void AttachADXAcbData(SoundDataType soundDataType, const Host::Ref<ADXAcbData>& data);

    /// Builds the tables from all attached sheets that still exist. If several cues have the same name, the first
    /// counts.
    void CreateData();

    // ---- One cue: returns null or an empty text if it is unknown ----

    const CueData* Find(std::string_view cueName) const;

    /// Searches only the cues of one type. Finds the cue even if an earlier sheet of another type has one with the same
    /// name.
    const CueData* Find(SoundDataType soundDataType, std::string_view cueName) const;

    /// Returns the name of the sheet that holds the cue in the current language. Empty if it has no recording in that
    /// language.
    std::string GetCueSheetName(std::string_view cueName) const;
    std::string GetCueSheetName(std::string_view cueName, EnumLanguage language) const;

    /// "X_ja" becomes "X_en" for English, and the other way round. Any other name stays as it is.
    std::string GetCueNameLanguageFromSuffix(const std::string& cueName, EnumLanguage language) const;

    const CueCategory* ParentCueCategory(std::string_view cueName) const;

    // ---- Lists: empty for an unknown type or category ----

    std::vector<std::string> CueNames(SoundDataType soundDataType) const;
    std::vector<const CueData*> GetAllCueData(SoundDataType soundDataType) const;
    std::vector<std::string> SubCategoryNames(SoundDataType soundDataType, bool sort) const;
    std::vector<std::string> CueNamesWithCueCategoryName(std::string_view cueCategoryName) const;

    /// Returns the comment of the first control with this name; empty if there is none.
    static std::string GetAisacCommnet(const std::vector<ADXAcbData::AisacData>& aisacs, std::string_view aisacName);

private:
    struct Entry {
        const CueData* cue;
        const CueCategory* category;
    };
    using Entries = std::unordered_map<std::string_view, Entry>;

    struct TypeTable {
        std::vector<const CueCategory*> categories;
        Entries cues;
    };

    const Entry* FindEntry(std::string_view cueName) const;
    const std::vector<const CueCategory*>& CategoriesOf(SoundDataType soundDataType) const;

    std::vector<std::pair<SoundDataType, Host::Ref<ADXAcbData>>> m_sheets;
    Host::Ref<ADXAcfData> m_adxAcfData;

    Entries m_cues;
    std::map<SoundDataType, TypeTable> m_types;
    std::vector<const CueCategory*> m_categories;
    std::vector<Host::Pin> m_pins;  // what the tables point into
};

}  // namespace FNSound
