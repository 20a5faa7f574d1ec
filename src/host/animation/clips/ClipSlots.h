// Replaces clips of a state chart for one animator only:
//
//     m_animator->Slots().SetClip("LipSync", clip);   // states that play "LipSync" continue with the new clip
#pragma once

#include "host/animation/states/StateChart.h"

#include <string>
#include <string_view>
#include <unordered_map>

namespace Host {

class ClipSlots {
public:
    /// `chart` refers to the animator's own member, so a later change of its chart is seen here.
    explicit ClipSlots(const Ref<StateChart>& chart) : m_chart(chart) {}
    ClipSlots(const ClipSlots&) = delete;
    ClipSlots& operator=(const ClipSlots&) = delete;

    /// Returns the clip that plays for the chart's clip of this name: the replacement, or the chart's own clip if none
    /// was set. Empty if the chart has no clip of this name.
    Ref<MotionClip> Clip(std::string_view name) const;

    /// Replaces the chart's clip of this name. With an empty reference, states that use it animate nothing.
    void SetClip(const std::string& name, Ref<MotionClip> clip);

    /// Returns the replacement for one of the chart's clips, or the clip itself if none was set.
    Ref<MotionClip> InPlaceOf(const Ref<MotionClip>& clip) const;

private:
    const Ref<StateChart>& m_chart;
    std::unordered_map<std::string, Ref<MotionClip>> m_clips;
};

}  // namespace Host
