// How an entity moves to a new pose: along which ease, and for how long.
#pragma once

#include "host/objects/types/Type.h"
#include "host/tweens/Ease.h"

#include <fmt/format.h>

#include <string>

namespace Fennic::Velin {

struct ParamEntityEasing {
    HOST_TYPE(ParamEntityEasing, void, HOST_FIELD(EaseType), HOST_FIELD(Duration))

    /// Whether the move takes time. It is instant if its duration is 0 or its ease is `Unset`.
    bool IsEasing() const { return Duration > 0 && EaseType != Host::Ease::Unset; }

    /// Returns a text such as "EaseInOutCubic (dur:0.5)".
    std::string ToText() const { return fmt::format("Ease{} (dur:{})", Host::EnumText(EaseType), Duration); }

    Host::Ease EaseType = Host::Ease::InOutCubic;
    float Duration = 0.5f;  // seconds
};

}  // namespace Fennic::Velin
