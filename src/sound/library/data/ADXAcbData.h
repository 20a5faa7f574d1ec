// One cue sheet as the game knows it: its cues by category, and what callers need to know of each.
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

    /// Cues that belong together. Its name is known across all sheets.
    struct CueCategory {
        HOST_TYPE(CueCategory, void, HOST_FIELD(Name), HOST_FIELD(CueSheetName), HOST_FIELD(Cues))

        std::string Name;
        std::string CueSheetName;  // for speech without the ending of the language
        std::vector<CueData> Cues;

        /// Null when there is none.
        const CueData* Find(std::string_view name) const;

        /// -1 when there is none.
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

    /// The first cue with this name; null when there is none.
    const CueData* FindAll(std::string_view cueName) const;
};

}  // namespace FNSound
