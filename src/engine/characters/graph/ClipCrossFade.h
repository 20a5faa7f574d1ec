// The part of an animation graph that plays one clip at a time, and cross-fades from each to the next:
//
//     m_motion = ClipCrossFade(graph, stand);
//     graph.SetSource(m_motion.Node());
//     m_motion.SwitchAsync({.clip = wave, .blendTime = 0.3f}, Lifetime()).Forget();
//
// A newer switch does not cancel an older one. While both fade, the weights of the newer one show.
#pragma once

#include "host/animation/graphs/AnimationGraph.h"
#include "host/frame/Task.h"

#include <optional>

namespace Fennic::Velin {

class ClipCrossFade {
public:
    /// Frames between the request for a switch and its beginning.
    static constexpr int ANIMATION_SWITCH_WAIT_FRAMES = 2;

    /// Where in the new clip a switch arrives. Both ways of skipping do without a cross-fade.
    enum class Skip {
        No,               // at its beginning, from where it plays
        ToEnd,            // at its last moment
        ToEndOrHoldLoop,  // the same, but a looping clip holds its first moment until the next switch
    };

    struct Switch {
        Host::Ref<Host::MotionClip> clip;  // without one, nothing is animated any more
        std::optional<float> blendTime{};  // in seconds; without one, the switch is instant
        Skip skip = Skip::No;
        int waitFrames = ANIMATION_SWITCH_WAIT_FRAMES;
    };

    /// Belongs to no graph, and ignores every switch.
    ClipCrossFade() = default;
    ClipCrossFade(const Host::AnimationGraph& graph, Host::Ref<Host::MotionClip> first);

    const Host::AnimationNode& Node() const { return m_mixer; }

    /// Ends when the new clip shows alone, or the graph is destroyed. `token` has to fire when this object goes.
    Host::Task<> SwitchAsync(Switch next, Host::CancellationToken token);

private:
    static constexpr int CurrentInput = 0;
    static constexpr int PreviousInput = 1;

    void Swap(Host::Ref<Host::MotionClip> clip);
    void ShowCurrent(float share);
    void SkipToEnd();

    Host::AnimationGraph m_graph;
    Host::MixNode m_mixer;
    Host::ClipNode m_current;
    Host::ClipNode m_previous;
};

}  // namespace Fennic::Velin
