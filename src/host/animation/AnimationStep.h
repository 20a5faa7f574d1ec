// The animation part of a frame: all animators find their poses side by side on the workers, and write them. Part of
// the running host.
#pragma once

#include "host/base/HostPart.h"
#include "host/frame/Subscription.h"
#include "host/objects/Ref.h"

#include <cstdint>
#include <vector>

namespace Host {

class PoseAnimator;
class TimelinePlayer;

class AnimationStep : public HostPart<AnimationStep> {
public:
    /// Hooks into the running frame loop.
    AnimationStep();

    /// They are served in the order in which they were added.
    void Add(PoseAnimator& animator);
    void Add(TimelinePlayer& player);
    void Remove(PoseAnimator& animator);
    void Remove(TimelinePlayer& player);

    /// All that are switched on, playing or not.
    const std::vector<Ref<TimelinePlayer>>& Timelines() const { return m_players; }

    /// True from the step of a frame up to the next frame.
    bool HasRunInThisFrame() const;

private:
    void Run();
    static void Evaluate(const std::vector<Ref<PoseAnimator>>& animators);

    std::vector<Ref<PoseAnimator>> m_animators;
    std::vector<Ref<TimelinePlayer>> m_players;
    Subscription m_hook;
    std::int64_t m_lastFrame = 0;
    double m_lastTime = 0;
};

}  // namespace Host
