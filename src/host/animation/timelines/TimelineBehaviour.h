// What a timeline does while it plays: tracks bring behaviours of their own, for each clip and for the mixing of them.
//
//     class FadeMixer : public Host::TimelineBehaviour {
//         void ProcessFrame(const Host::TimelineNode& node, const Host::TimelineFrame& frame,
//                           const Host::TimelineBound& bound) override {
//             for (const Host::TimelineInput& input : node.inputs) { ... input.weight ... }
//         }
//     };
#pragma once

#include "host/objects/SceneObject.h"

#include <memory>
#include <vector>

namespace Host {

class TimelineBehaviour;
class TimelinePlayer;

/// A clip as its mixer sees it. Outside of its clip the weight is 0.
struct TimelineInput {
    std::shared_ptr<TimelineBehaviour> behaviour;  // null when its content has none
    float weight = 0;
    double time = 0;    // seconds into the clip, held at its ends
    double length = 0;  // of the clip
};

/// The behaviour's place in the timeline: that of a clip with the clip's own time, or that of a mixer with all clips of
/// its track, in their order. A layer mixer has the track mixers of its layers.
struct TimelineNode {
    double time = 0;
    double length = 0;
    std::vector<TimelineInput> inputs;
};

struct TimelineFrame {
    double seconds = 0;  // since the frame before
};

/// What the player has bound to a track.
struct TimelineBound {
    Ref<Object> object;  // a scene object, a component or an asset; empty for none

    /// As a certain type: the object itself, the first such component of a bound scene object, or the scene object of a
    /// bound component. Empty when there is none.
    template <class T>
    Ref<T> As() const {
        if (const auto found = object.As<T>()) {
            return found;
        }
        if constexpr (std::is_same_v<T, SceneObject>) {
            const auto component = object.As<Component>();
            return component ? component->Self() : nullptr;
        } else {
            const auto scene = object.As<SceneObject>();
            return scene ? scene->template Get<T>() : Ref<T>();
        }
    }
};

class TimelineBehaviour {
public:
    virtual ~TimelineBehaviour() = default;

    /// Called in each frame in which the timeline plays, for a clip only between its start and end.
    virtual void ProcessFrame([[maybe_unused]] const TimelineNode& node, [[maybe_unused]] const TimelineFrame& frame,
                              [[maybe_unused]] const TimelineBound& bound) {}

    /// The player is known from here on.
    virtual void OnCreated() {}

    /// The clip was left, or the player has paused or stopped.
    virtual void OnPaused() {}

    virtual void OnGraphStopped() {}
    virtual void OnDestroyed() {}

protected:
    /// Whose timeline it is; null before the created hook.
    TimelinePlayer* Player() const { return m_player; }

private:
    friend class TimelineGraph;

    TimelinePlayer* m_player = nullptr;
};

}  // namespace Host
