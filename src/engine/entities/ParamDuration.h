// A duration in content: a named speed, or a number of seconds.
//
//     "Duration": {"Preset": "Fast"}
//     "Duration": {"Preset": "Custom", "Custom": 2.5}
#pragma once

#include "engine/core/data/VelinPreset.h"
#include "host/objects/types/Type.h"

namespace Fennic::Velin {

struct ParamDuration {
    HOST_TYPE(ParamDuration, void, HOST_FIELD(Preset), HOST_FIELD(Custom))

    static const ParamDuration Default;

    /// The duration in seconds. `Normal` is one second.
    float GetDuration() const {
        return Preset == VelinPreset::Duration::Custom ? Custom : VelinPreset::DurationToValue(Preset, 1);
    }

    VelinPreset::Duration Preset = VelinPreset::Duration::Normal;
    float Custom = 1;  // seconds; used only with the preset `Custom`
};

inline constexpr ParamDuration ParamDuration::Default;

}  // namespace Fennic::Velin
