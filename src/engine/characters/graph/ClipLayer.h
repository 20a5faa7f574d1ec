// A layer of an animation graph that plays one clip on top of everything below it, with a weight that can fade:
//
//     m_sway = ClipLayer::OnTopOf(graph, sway, ClipLayer::Mode::Add, 0.4f);
//     m_sway.FadeWeight(0, 0.3f, Lifetime());
#pragma once

#include "host/animation/graphs/AnimationGraph.h"
#include "host/frame/RunSlot.h"

#include <optional>

namespace Fennic::Velin {

class ClipLayer {
public:
    enum class Mode {
        Add,      // adds the clip's difference to its first frame
        Replace,  // replaces the pose of everything that the clip animates
    };

    /// Creates an empty layer. All calls on it do nothing, as for a layer whose graph was destroyed.
    ClipLayer() = default;

    /// Creates the layer on top of the graph's current source, and makes it the new source. `mask` limits the bones
    /// that the clip moves.
    static ClipLayer OnTopOf(Host::AnimationGraph& graph, Host::Ref<Host::MotionClip> clip, Mode mode, float weight,
                             Host::Ref<Host::BoneMask> mask = nullptr);

    /// Fades the clip's weight linearly from its current value, or sets it at once if `seconds` is empty. Replaces a
    /// running fade. Weights above 1 are stored, but have the effect of 1. `token` must be cancelled before this object
    /// is destroyed.
    void FadeWeight(float weight, std::optional<float> seconds, const Host::CancellationToken& token);

    /// Plays another clip from its beginning, without a fade.
    void Play(Host::Ref<Host::MotionClip> clip);

    /// Jumps to the clip's end and stops there.
    void HoldEnd();

private:
    static constexpr int BelowInput = 0;
    static constexpr int ClipInput = 1;

    Host::AnimationGraph m_graph;
    Host::LayerNode m_layer;
    Host::ClipNode m_clip;
    Host::RunSlot m_fading;
};

}  // namespace Fennic::Velin
