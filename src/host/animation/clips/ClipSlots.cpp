/*
 * Looks up clips by name in the animator's chart and swaps in replacements, which are kept by clip
 * name, not by state.
 */
#include "host/animation/clips/ClipSlots.h"

namespace Host {

Ref<MotionClip> ClipSlots::Clip(std::string_view name) const {
    if (!m_chart) {
        return {};
    }
    for (const auto& layer : m_chart->layers) {
        for (const auto& state : layer.states) {
            for (const auto& motion : state.motions) {
                // The search compares the chart's own names, so a replacement with a different
                // name is still found under the original one.
                if (motion.clip && motion.clip->Name() == name) {
                    return InPlaceOf(motion.clip);
                }
            }
        }
    }
    return {};
}

void ClipSlots::SetClip(const std::string& name, Ref<MotionClip> clip) {
    m_clips.insert_or_assign(name, std::move(clip));
}

Ref<MotionClip> ClipSlots::InPlaceOf(const Ref<MotionClip>& clip) const {
    if (m_clips.empty() || !clip) {
        return clip;
    }
    const auto found = m_clips.find(clip->Name());
    // A stored empty reference is returned as it is and does not fall back to the chart's clip.
    return found == m_clips.end() ? clip : found->second;
}

}  // namespace Host
