// Samples a motion clip at any time and writes the result into a pose. It remembers the last keys, so sampling is
// fastest when time advances in small steps.
#pragma once

#include "host/animation/Puppet.h"
#include "host/animation/clips/MotionClip.h"

namespace Host {

class ClipSampler {
public:
    /// A sampler without a clip animates nothing.
    ClipSampler() = default;
    explicit ClipSampler(Ref<MotionClip> clip) : m_clip(std::move(clip)) {}

    const Ref<MotionClip>& Clip() const { return m_clip; }

    /// The length of the clip in seconds; 0 without a clip.
    float Length() const { return m_bound ? m_bound->Length() : 0; }

    /// Binds the clip to the puppet. Call it on the main thread in each step, before workers call `Show`.
    void Bind(Puppet& puppet);

    /// Writes the clip's values at `seconds` into the pose, or their differences from its first moment. Entries that
    /// the clip does not animate stay as they are.
    void Show(PuppetPose& pose, double seconds, PoseKind kind = PoseKind::Values);

private:
    using Numbers = std::array<float, 4>;

    Numbers NumbersAt(std::size_t track, float time);

    Ref<MotionClip> m_clip;
    const MotionClip* m_bound = nullptr;  // the clip that workers read; null if it was destroyed
    const ClipPlaces* m_places = nullptr;
    std::vector<std::uint32_t> m_keys;  // the last key positions, as hints for `Curve::Evaluate`
};

}  // namespace Host
