// The code that runs while a timeline plays. A track creates one behaviour for each clip, and one that mixes the clips:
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

/// A clip as its mixer sees it. The weight is 0 while the time line is outside the clip.
struct TimelineInput {
    std::shared_ptr<TimelineBehaviour> behaviour;  // null when its content has none
    float weight = 0;
    double time = 0;    // seconds into the clip, limited to its ends
    double length = 0;  // of the clip
};

/// The time and inputs of a behaviour. For a clip: the time within the clip, without inputs. For a track mixer: all
/// clips of the track, in order. For a layer mixer: the mixers of the track and its layers.
struct TimelineNode {
    double time = 0;
    double length = 0;
    std::vector<TimelineInput> inputs;
};

struct TimelineFrame {
    double seconds = 0;  // since the previous frame
};

/// The object that the player has bound to a track.
struct TimelineBound {
    Ref<Object> object;  // a scene object, a component or an asset; empty for none

    /// Returns the bound object as type `T`: the object itself, the first such component of a bound scene object, or
    /// the scene object of a bound component. Empty if there is none.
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

    /// Called in each frame while the timeline plays; for a clip's behaviour only between the clip's start and end.
    virtual void ProcessFrame([[maybe_unused]] const TimelineNode& node, [[maybe_unused]] const TimelineFrame& frame,
                              [[maybe_unused]] const TimelineBound& bound) {}

    /// Called once when the behaviour is created. From here on, `Player` is set.
    virtual void OnCreated() {}

    /// Called when the clip ends, and when the player pauses or stops.
    virtual void OnPaused() {}

    virtual void OnGraphStopped() {}
    virtual void OnDestroyed() {}

protected:
    /// The player that runs the behaviour. Null before `OnCreated`.
    TimelinePlayer* Player() const { return m_player; }

private:
    friend class TimelineGraph;

    TimelinePlayer* m_player = nullptr;
};

}  // namespace Host
