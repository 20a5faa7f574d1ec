// Lists the sound banks, and the folder or expansion file that contains each of them.
#pragma once

#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <string>
#include <vector>

namespace FNSound {

class ADXFileData final : public Host::Object {
    HOST_TYPE(ADXFileData, Host::Object, HOST_FIELD(ObbCategories))

public:
    /// The sound banks in one folder or expansion file.
    struct ObbCategory {
        HOST_TYPE(ObbCategory, void, HOST_FIELD(ObbName), HOST_FIELD(AcfName), HOST_FIELD(CueSheetNames))

        std::string ObbName = "adx2";     // empty for the main expansion file
        std::string AcfName = "FNSTest";  // the sound project's settings, if they are there too; else empty
        std::vector<std::string> CueSheetNames;
    };

    std::vector<ObbCategory> ObbCategories;
};

}  // namespace FNSound
