// The table of one cue sheet: its cues by category, and the properties of each cue that the game needs.
#pragma once

#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace FNSound {

class ADXAcbData final : public Host::Object {
    HOST_TYPE(ADXAcbData, Host::Object, HOST_FIELD(Name), HOST_FIELD(CueCategories))

public:
    /// A parameter control that a cue reacts to.
    struct AisacData {
        HOST_TYPE(AisacData, void, HOST_FIELD(Name), HOST_FIELD(Comment))

        std::string Name;
        std::string Comment;
    };

    struct CueData {
        HOST_TYPE(CueData, void, HOST_FIELD(Name), HOST_FIELD(BlockNames), HOST_FIELD(BlockEndPoses),
                  HOST_FIELD(BlockNextIndexes), HOST_FIELD(Aisacs), HOST_FIELD(Comment), HOST_FIELD(UserData),
                  HOST_FIELD(LengthMs), HOST_FIELD(LengthMs_En), HOST_FIELD(isLoop), HOST_FIELD(is2D),
                  HOST_FIELD(isTime0))

        std::string Name;

        // Interactive music: where each block ends, in milliseconds, and which one follows.
        std::vector<std::string> BlockNames;
        std::vector<int> BlockEndPoses;
        std::vector<int> BlockNextIndexes;

        std::vector<AisacData> Aisacs;
        std::string Comment;
        std::string UserData;
        std::int64_t LengthMs = 100;
        std::int64_t LengthMs_En = 100;  // of the English recording
        bool isLoop = false;
        bool is2D = false;
        bool isTime0 = false;  // always starts at its beginning
    };

    /// A named group of cues. `FNSoundDataManager` finds it by name across all sheets.
    struct CueCategory {
        HOST_TYPE(CueCategory, void, HOST_FIELD(Name), HOST_FIELD(CueSheetName), HOST_FIELD(Cues))

        std::string Name;
        std::string CueSheetName;  // for speech, without the language's suffix
        std::vector<CueData> Cues;

        /// Returns the cue with this name, or null.
        const CueData* Find(std::string_view name) const;

        /// Returns the index of the cue with this name, or -1.
        int FindIndex(std::string_view name) const;
        std::vector<std::string> CueNames() const;
    };

    std::string Name;
    std::vector<CueCategory> CueCategories;

    // ---- Over all categories, in order ----

    int CuesCount() const { return static_cast<int>(Cues().size()); }
    std::vector<const CueData*> Cues() const;
    std::vector<std::string> CueNames() const;
    std::vector<std::string> SubCategoryNames() const;

    /// Returns the first cue with this name, or null.
    const CueData* FindAll(std::string_view cueName) const;
};

}  // namespace FNSound
