// The part of a character's graph that closes and opens the eyes: an eyelid clip that takes over the lids, and an
// eyebrow clip that is added to the face. A blink plays both from their beginning and moves their common weight.
#pragma once

#include "host/animation/graphs/AnimationGraph.h"

#include <span>

namespace Fennic::Velin {

class BlinkLayer {
public:
    /// Closes the eyes and opens them again. All in seconds.
    struct Beat {
        float close;
        float hold;
        float open;
    };

    /// A layer that was not built, and never blinks.
    BlinkLayer() = default;

    /// Lays the clips over the graph's source, and becomes its new source.
    static BlinkLayer OnTopOf(Host::AnimationGraph& graph, Host::Ref<Host::MotionClip> lids,
                              Host::Ref<Host::MotionClip> brows);

    /// Starts a single or a double blink, in place of one that is under way.
    void Play(bool isDouble);

    /// Moves the blink on to the present time. To be called once a frame, before the animation step.
    void Update();

private:
    static constexpr int LidsInput = 1;
    static constexpr int BrowsInput = 2;

    void SetWeight(float weight);

    Host::LayerNode m_layer;
    Host::ClipNode m_lids;
    Host::ClipNode m_brows;
    std::span<const Beat> m_beats;  // of the blink under way
    double m_start = 0;
};

}  // namespace Fennic::Velin
