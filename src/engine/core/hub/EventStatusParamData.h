// Numbers for events and the reactions to them. Authors may keep such a table; the engine does not read it.
#pragma once

#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <string>
#include <vector>

namespace Fennic::Velin {

struct EventStatusParam {
    HOST_TYPE(EventStatusParam, void, HOST_FIELD(EventID), HOST_FIELD(SubID), HOST_FIELD(Positive),
              HOST_FIELD(Negative), HOST_FIELD(NoReaction))

    std::string ToString() const;

    int EventID = 0;
    int SubID = 0;
    int Positive = 0;
    int Negative = 0;
    int NoReaction = 0;
};

class EventStatusParamData : public Host::Object {
    HOST_TYPE(EventStatusParamData, Host::Object, HOST_FIELD(List))

public:
    std::vector<EventStatusParam> List;
};

}  // namespace Fennic::Velin
