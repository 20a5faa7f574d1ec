// The animation part of a frame. All animators compute their poses in parallel on the workers, then the main thread
// writes the poses to the scene and steps the timelines. Part of the running host.
//
// This folder moves things by authored data. Begin with clips/MotionClip.h (a movement) and states/StateAnimator.h
// (plays clips by a chart of states). timelines/ holds scripted moments, graphs/ mixes poses by code, and
// Constraints.h hangs objects on others.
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

    /// Animators and timeline players are stepped in the order in which they were added.
    void Add(PoseAnimator& animator);
    void Add(TimelinePlayer& player);
    void Remove(PoseAnimator& animator);
    void Remove(TimelinePlayer& player);

    /// The timeline players that are switched on, whether they play or not.
    const std::vector<Ref<TimelinePlayer>>& Timelines() const { return m_players; }

    /// Whether the animation step of the current frame has begun. True until the next frame.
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
