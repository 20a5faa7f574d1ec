// Components through which a timeline or an animation plays a sound effect at their object:
//
//     { "$type": "CallMarker", "time": 4, "to": "Boat", "call": "SePlay", "with": "SE_bell" }
#pragma once

#include "host/objects/Component.h"

#include <string>

namespace Fennic::Velin {

class BaseSeKicker : public Host::Component {
    HOST_TYPE(BaseSeKicker, Host::Component, HOST_OPERATION(SePlay))

public:
    /// The sound follows the object. Does nothing while there is no sound manager.
    void SePlay(const std::string& seName);
};

class TimelineSeKicker final : public BaseSeKicker {
    HOST_TYPE(TimelineSeKicker, BaseSeKicker)
};

class MonitorSeSoundCaller final : public BaseSeKicker {
    HOST_TYPE(MonitorSeSoundCaller, BaseSeKicker)
};

}  // namespace Fennic::Velin
