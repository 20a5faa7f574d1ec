// The names that the sound project defines: selectors, snapshots, buses, categories and tags.
#pragma once

#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <string>
#include <vector>

namespace FNSound {

class ADXAcfData final : public Host::Object {
    HOST_TYPE(ADXAcfData, Host::Object, HOST_FIELD(Selectors), HOST_FIELD(SnapshotNames), HOST_FIELD(BusNames),
              HOST_FIELD(CategoryNames), HOST_FIELD(SeqCallbackNames))

public:
    struct SelectorData {
        HOST_TYPE(SelectorData, void, HOST_FIELD(Name), HOST_FIELD(LabelNames))

        std::string Name;
        std::vector<std::string> LabelNames;
    };

    std::vector<SelectorData> Selectors;
    std::vector<std::string> SnapshotNames;
    std::vector<std::string> BusNames;
    std::vector<std::string> CategoryNames;     // in the order in which pauses go through them
    std::vector<std::string> SeqCallbackNames;  // the tags that cues may carry
};

}  // namespace FNSound
