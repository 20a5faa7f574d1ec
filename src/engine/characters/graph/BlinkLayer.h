// The layer of a character's animation graph that blinks: an eyelid clip that replaces the pose of the lids, and an
// additive eyebrow clip. A blink plays both clips from their beginning, and fades their common weight in and out.
#pragma once

#include "host/animation/graphs/AnimationGraph.h"

#include <span>

namespace Fennic::Velin {

class BlinkLayer {
public:
    /// The timing of one blink, in seconds.
    struct Beat {
        float close;
        float hold;
        float open;
    };

    /// Creates an empty layer that does nothing.
    BlinkLayer() = default;

    /// Creates the layer on top of the graph's current source, and makes it the new source.
    static BlinkLayer OnTopOf(Host::AnimationGraph& graph, Host::Ref<Host::MotionClip> lids,
                              Host::Ref<Host::MotionClip> brows);

    /// Starts a single or a double blink. Replaces a blink that is still running.
    void Play(bool isDouble);

    /// Updates the running blink. Call this once a frame, before the animation step.
    void Update();

private:
    static constexpr int LidsInput = 1;
    static constexpr int BrowsInput = 2;

    void SetWeight(float weight);

    Host::LayerNode m_layer;
    Host::ClipNode m_lids;
    Host::ClipNode m_brows;
    std::span<const Beat> m_beats;  // the beats of the running blink
    double m_start = 0;
};

}  // namespace Fennic::Velin
