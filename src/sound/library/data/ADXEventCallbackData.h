// The names of the events that cues can trigger, in the order of the sound project.
#pragma once

#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <string>
#include <vector>

namespace Fennic {

class ADXEventCallbackData final : public Host::Object {
    HOST_TYPE(ADXEventCallbackData, Host::Object, HOST_FIELD(EventCallbackDataList))

public:
    struct EventCallbackData {
        HOST_TYPE(EventCallbackData, void, HOST_FIELD(Name))

        std::string Name;
    };

    std::vector<EventCallbackData> EventCallbackDataList;
};

}  // namespace Fennic
