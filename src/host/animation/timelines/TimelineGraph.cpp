/*
 * Builds and runs the behaviours of one timeline run. The constructor turns each track into a
 * group, whose first layer is the track itself and whose others are the track's own layers.
 * Process works from the inside out: clips get their weight and local time, the layer's mixer is
 * handed these as inputs, and the group's mixer comes last. The active flags of the clips carry
 * over from frame to frame, so that leaving a clip can be noticed and Pause knows whom to tell.
 */
#include "host/animation/timelines/TimelineGraph.h"

#include "host/animation/timelines/TimelinePlayer.h"
#include "host/base/Guarded.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"

#include <algorithm>

namespace Host {
namespace {

using Clips = std::vector<std::shared_ptr<TimelineClip>>;

/// The end of the timeline still belongs to the clip that ends there.
bool Covers(const TimelineClip& clip, double time, double timelineLength) {
    const double end = clip.End();
    const bool isLast = end >= timelineLength - Clock::Tolerance;
    // At a cut only one clip counts: with clips from 0 to 2 and from 2 to 4, time 2 belongs to the
    // second. The tolerance moves both edges the same way, so rounding opens neither a gap nor an
    // overlap there.
    return time >= clip.start - Clock::Tolerance && time < (isLast ? end + Clock::Tolerance : end - Clock::Tolerance);
}

/// 1, but for its eases and where it fades into a neighbour or out of one.
float WeightOf(const TimelineClip& clip, const Clips& clips, double time) {
    const double end = clip.End();
    time = Clamp(time, clip.start, end);  // a clip covers moments that are a rounding error outside of it
    double full = clip.start + clip.easeIn;
    double falling = end - clip.easeOut;
    for (const auto& other : clips) {
        // Only a neighbour that overlaps one edge causes a fade; a clip well inside another
        // changes neither weight. With A from 0 to 3 and B from 2 to 5, A falls from 2 on and B is
        // full at 3, so at 2.5 both weigh 0.5.
        if (other->start < clip.start && other->End() <= end) {
            full = std::max(full, other->End());
        } else if (other->start > clip.start && other->End() >= end) {
            falling = std::min(falling, other->start);
        }
    }
    // Neither division is by zero: time is not before the start, so `time < full` puts full after
    // the start, and the same holds for the end.
    const double rise = time < full ? (time - clip.start) / (full - clip.start) : 1;
    const double fall = time > falling ? (end - time) / (end - falling) : 1;
    return static_cast<float>(std::clamp(std::min(rise, fall), 0.0, 1.0));
}

}  // namespace

TimelineGraph::TimelineGraph(TimelinePlayer& player, const Timeline& timeline) : m_player(player) {
    SceneObject& owner = *player.Self();
    for (const auto& track : timeline.tracks) {
        if (!track) {
            continue;  // of an unknown class
        }
        Group& group = m_groups.emplace_back();
        group.name = track->name;
        group.layers.push_back(MakeLayer(*track));
        for (const auto& layer : track->layers) {
            if (layer) {
                group.layers.push_back(MakeLayer(*layer));
            }
        }
        // Includes the track itself, to match the inputs that the group gets below.
        const int count = static_cast<int>(group.layers.size());
        Guarded([&] { group.mixer = Begin(track->CreateLayerMixer(*this, owner, count)); }, &player);
        for (const Layer& layer : group.layers) {
            group.node.inputs.push_back({.behaviour = layer.mixer, .weight = 1});
        }
    }
}

TimelineGraph::Layer TimelineGraph::MakeLayer(TimelineTrack& track) {
    SceneObject& owner = *m_player.Self();
    Layer layer;
    // Null clips are dropped first, so that one index serves clips, isActive and the node's
    // inputs.
    std::ranges::copy_if(track.clips, std::back_inserter(layer.clips),
                         [](const auto& clip) { return clip != nullptr; });
    layer.isActive.resize(layer.clips.size());
    const int count = static_cast<int>(layer.clips.size());
    Guarded([&] { layer.mixer = Begin(track.CreateTrackMixer(*this, owner, count)); }, &m_player);
    for (const auto& clip : layer.clips) {
        // A clip without content gets an input too, or the indexes after it would shift.
        TimelineInput& input = layer.node.inputs.emplace_back();
        if (clip->content) {
            Guarded([&] { input.behaviour = Begin(clip->content->CreatePlayable(*this, owner)); }, &m_player);
        }
    }
    return layer;
}

TimelineGraph::BehaviourPtr TimelineGraph::Begin(BehaviourPtr behaviour) {
    if (behaviour) {
        // Set before the hook, so that OnCreated already finds its player.
        behaviour->m_player = &m_player;
        behaviour->OnCreated();
    }
    return behaviour;
}

TimelineGraph::~TimelineGraph() {
    // Active clips hear OnPaused before anything else. The two separate passes that follow make
    // sure that no behaviour gets OnDestroyed until all have had OnGraphStopped.
    Pause();
    Tell(&TimelineBehaviour::OnGraphStopped);
    Tell(&TimelineBehaviour::OnDestroyed);
}

void TimelineGraph::Process(double time, double length, const TimelineFrame& frame) {
    m_isPaused = false;
    for (Group& group : m_groups) {
        // Looked up in each frame, so a new binding works without a new graph. All layers of the
        // track share it.
        const TimelineBound bound = m_player.Bound(group.name);
        for (std::size_t i = 0; i < group.layers.size(); ++i) {
            Layer& layer = group.layers[i];
            layer.node.time = group.node.inputs[i].time = time;
            layer.node.length = group.node.inputs[i].length = length;
            ProcessClips(layer, frame, bound);
            if (layer.mixer) {
                Guarded([&] { layer.mixer->ProcessFrame(layer.node, frame, bound); }, &m_player);
            }
        }
        if (group.mixer) {
            group.node.time = time;
            group.node.length = length;
            Guarded([&] { group.mixer->ProcessFrame(group.node, frame, bound); }, &m_player);
        }
    }
}

void TimelineGraph::ProcessClips(Layer& layer, const TimelineFrame& frame, const TimelineBound& bound) {
    const double time = layer.node.time;
    for (std::size_t i = 0; i < layer.clips.size(); ++i) {
        const TimelineClip& clip = *layer.clips[i];
        TimelineInput& input = layer.node.inputs[i];
        const bool wasActive = layer.isActive[i];
        const bool isActive = Covers(clip, time, layer.node.length);
        layer.isActive[i] = isActive;
        // Weight, length and time are filled in before the check for a behaviour, because the
        // mixer receives the inputs of inactive and empty clips as well.
        input.weight = isActive ? WeightOf(clip, layer.clips, time) : 0;
        input.length = clip.Duration();
        // A clip that starts at 2 with a clipIn of 0.5 stands at 2.5 when the timeline is at 4.
        input.time = clip.clipIn + std::clamp(time - clip.start, 0.0, input.length);
        if (!input.behaviour) {
            continue;
        }
        if (isActive) {
            const TimelineNode node{input.time, input.length, {}};
            Guarded([&] { input.behaviour->ProcessFrame(node, frame, bound); }, &m_player);
        } else if (wasActive) {
            // Reached only in the frame that leaves the clip. A clip that a jump skips altogether
            // hears nothing.
            Guarded([&] { input.behaviour->OnPaused(); }, &m_player);
        }
    }
}

void TimelineGraph::Pause() {
    // The flag starts as true and Process clears it, so a second Pause, or one before the first
    // frame, tells nobody.
    if (!std::exchange(m_isPaused, true)) {
        Tell(&TimelineBehaviour::OnPaused, true);
    }
}

void TimelineGraph::Tell(void (TimelineBehaviour::*hook)(), bool onlyActive) const {
    const auto tell = [&](const BehaviourPtr& behaviour) {
        if (behaviour) {
            Guarded([&] { ((*behaviour).*hook)(); }, &m_player);
        }
    };
    for (const Group& group : m_groups) {
        for (const Layer& layer : group.layers) {
            for (std::size_t i = 0; i < layer.clips.size(); ++i) {
                if (layer.isActive[i] || !onlyActive) {
                    tell(layer.node.inputs[i].behaviour);
                }
            }
            tell(layer.mixer);
        }
        tell(group.mixer);
    }
}

}  // namespace Host
