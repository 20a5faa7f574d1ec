/*
 * Puts a weighted clip above the existing source of a graph, as input 1 of a layer node whose
 * input 0 is everything below. Fades change only the clip's weight, and `Play` replaces only the
 * clip's node, so a new clip takes over the current weight.
 */
#include "engine/characters/graph/ClipLayer.h"

#include "host/animation/graphs/BoneMask.h"
#include "host/base/Math.h"
#include "host/frame/EachFrameFor.h"

namespace Fennic::Velin {

ClipLayer ClipLayer::OnTopOf(Host::AnimationGraph& graph, Host::Ref<Host::MotionClip> clip, Mode mode, float weight,
                             Host::Ref<Host::BoneMask> mask) {
    ClipLayer layer;
    layer.m_graph = graph;
    layer.m_layer = Host::LayerNode(graph, 2);
    // The old source must be connected before the layer becomes the source, or the layer would
    // feed itself.
    layer.m_layer.Connect(BelowInput, graph.Source());
    layer.m_layer.SetWeight(BelowInput, 1);
    layer.m_layer.SetWeight(ClipInput, weight);
    layer.m_layer.SetAdditive(ClipInput, mode == Mode::Add);
    layer.m_layer.SetMask(ClipInput, std::move(mask));
    layer.Play(std::move(clip));
    graph.SetSource(layer.m_layer);
    return layer;
}

void ClipLayer::FadeWeight(float weight, std::optional<float> seconds, const Host::CancellationToken& token) {
    if (!m_layer.IsValid()) {
        return;
    }
    // Started before the early return, so that setting a weight at once also replaces a running
    // fade.
    const auto run = m_fading.Start(token);
    const float last = m_layer.Weight(ClipInput);
    if (!seconds || last == weight) {
        m_layer.SetWeight(ClipInput, weight);
        return;
    }
    // The start weight is captured once, which keeps the fade linear: from 0.4 to 0 it passes 0.2
    // halfway.
    const auto step = [this, last, weight](float progress) {
        if (m_layer.IsValid()) {
            m_layer.SetWeight(ClipInput, Host::Lerp(last, weight, progress));
        }
    };
    Host::EachFrameFor(*seconds, step, run.Token()).Forget();
}

void ClipLayer::Play(Host::Ref<Host::MotionClip> clip) {
    if (m_layer.IsValid()) {
        m_clip.Destroy();
        m_clip = Host::ClipNode(m_graph, std::move(clip));
        m_layer.Connect(ClipInput, m_clip);
    }
}

void ClipLayer::HoldEnd() {
    if (const auto clip = m_clip.IsValid() ? m_clip.Clip() : nullptr) {
        m_clip.Pause();
        m_clip.SetTime(clip->Length());
    }
}

}  // namespace Fennic::Velin
