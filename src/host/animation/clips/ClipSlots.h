// The clips of one animator by name, for those who put others in their place:
//
//     m_animator->Slots().SetClip("LipSync", clip);   // states that show it go on with the new one
#pragma once

#include "host/animation/states/StateChart.h"

#include <string>
#include <string_view>
#include <unordered_map>

namespace Host {

class ClipSlots {
public:
    /// `chart` is where the animator keeps what it runs.
    explicit ClipSlots(const Ref<StateChart>& chart) : m_chart(chart) {}
    ClipSlots(const ClipSlots&) = delete;
    ClipSlots& operator=(const ClipSlots&) = delete;

    /// What is in the place of the chart's clip of that name: the clip itself, until another is set. Empty when the
    /// chart has no such clip.
    Ref<MotionClip> Clip(std::string_view name) const;

    /// An empty one animates nothing.
    void SetClip(const std::string& name, Ref<MotionClip> clip);

    /// What is in the place of one of the chart's clips.
    Ref<MotionClip> InPlaceOf(const Ref<MotionClip>& clip) const;

private:
    const Ref<StateChart>& m_chart;
    std::unordered_map<std::string, Ref<MotionClip>> m_clips;
};

}  // namespace Host
