// A node of an animation graph that plays one clip at a time, and cross-fades to the next one:
//
//     m_motion = ClipCrossFade(graph, stand);
//     graph.SetSource(m_motion.Node());
//     m_motion.SwitchAsync({.clip = wave, .blendTime = 0.3f}, Lifetime()).Forget();
//
// The last switch counts: it sets the weights, and an older one that is still fading only lets its time pass.
#pragma once

#include "host/animation/graphs/AnimationGraph.h"
#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"

#include <optional>

namespace Fennic::Velin {

class ClipCrossFade {
public:
    /// The number of frames between the request for a switch and its beginning.
    static constexpr int ANIMATION_SWITCH_WAIT_FRAMES = 2;

    /// Where the new clip starts. Both ways of skipping switch without a cross-fade.
    enum class Skip {
        No,               // plays from its beginning
        ToEnd,            // jumps to its end
        ToEndOrHoldLoop,  // jumps to its end, but a looping clip stops at its beginning
    };

    struct Switch {
        Host::Ref<Host::MotionClip> clip;  // if empty, nothing is animated
        std::optional<float> blendTime{};  // in seconds; if empty, the switch is instant
        Skip skip = Skip::No;
        int waitFrames = ANIMATION_SWITCH_WAIT_FRAMES;
    };

    /// Creates an empty object without a graph. It ignores every switch.
    ClipCrossFade() = default;
    ClipCrossFade(const Host::AnimationGraph& graph, Host::Ref<Host::MotionClip> first);

    const Host::AnimationNode& Node() const { return m_mixer; }

    /// Switches to another clip. Completes at the end of the cross-fade, or when the graph is destroyed. `token` must
    /// be cancelled before this object is destroyed.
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
    Host::RunSlot m_fading;
};

}  // namespace Fennic::Velin
