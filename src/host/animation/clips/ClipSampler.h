// One playing of a clip on a puppet: shows any second of it, fastest when time moves on in small steps.
#pragma once

#include "host/animation/Puppet.h"
#include "host/animation/clips/MotionClip.h"

namespace Host {

class ClipSampler {
public:
    /// Without a clip: it animates nothing.
    ClipSampler() = default;
    explicit ClipSampler(Ref<MotionClip> clip) : m_clip(std::move(clip)) {}

    const Ref<MotionClip>& Clip() const { return m_clip; }

    /// Of the clip, in seconds; 0 without one.
    float Length() const { return m_bound ? m_bound->Length() : 0; }

    /// On the main thread, before each time that workers sample.
    void Bind(Puppet& puppet);

    /// Writes what the clip animates over what is in the pose: the values, or how far they have come since its first
    /// moment.
    void Show(PuppetPose& pose, double seconds, PoseKind kind = PoseKind::Values);

private:
    using Numbers = std::array<float, 4>;

    Numbers NumbersAt(std::size_t track, float time);

    Ref<MotionClip> m_clip;
    const MotionClip* m_bound = nullptr;  // the clip that workers read; null when it is gone
    const ClipPlaces* m_places = nullptr;
    std::vector<std::uint32_t> m_keys;  // for each track, between which keys it was
};

}  // namespace Host
