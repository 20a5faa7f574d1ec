// The part of an animation graph that lays one clip over everything built so far, with a weight that can fade:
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
        Add,      // adds what the clip has changed since its first moment
        Replace,  // takes over whatever the clip animates
    };

    /// A layer that was not built. Every call on it does nothing, as it does once a layer's graph is destroyed.
    ClipLayer() = default;

    /// Lays the clip over the graph's source, and becomes its new source. A mask limits what the clip moves.
    static ClipLayer OnTopOf(Host::AnimationGraph& graph, Host::Ref<Host::MotionClip> clip, Mode mode, float weight,
                             Host::Ref<Host::BoneMask> mask = nullptr);

    /// Moves the clip's weight evenly from where it stands, or sets it at once without `seconds`. Ends the fade before
    /// it. A weight above 1 is kept, and shows as 1. `token` has to fire when this object goes.
    void FadeWeight(float weight, std::optional<float> seconds, const Host::CancellationToken& token);

    /// Plays another clip from its beginning, without a fade.
    void Play(Host::Ref<Host::MotionClip> clip);

    /// Stops the clip at its last moment.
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
