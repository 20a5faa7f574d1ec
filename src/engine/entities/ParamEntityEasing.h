// How an entity moves to a new pose: along which ease, and for how long.
#pragma once

#include "host/objects/types/Type.h"
#include "host/tweens/Ease.h"

#include <fmt/format.h>

#include <string>

namespace Fennic::Velin {

struct ParamEntityEasing {
    HOST_TYPE(ParamEntityEasing, void, HOST_FIELD(EaseType), HOST_FIELD(Duration))

    /// False when the move is instant: it takes no time, or has no ease.
    bool IsEasing() const { return Duration > 0 && EaseType != Host::Ease::Unset; }

    /// "EaseInOutCubic (dur:0.5)"
    std::string ToText() const { return fmt::format("Ease{} (dur:{})", Host::EnumText(EaseType), Duration); }

    Host::Ease EaseType = Host::Ease::InOutCubic;
    float Duration = 0.5f;  // seconds
};

}  // namespace Fennic::Velin
