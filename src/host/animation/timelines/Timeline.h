// A scripted moment: tracks with clips along a time line, and markers on it. `TimelinePlayer` plays it.
//
//     { "$type": "Timeline",
//       "tracks": [
//         { "$type": "MotionTrack", "name": "Door",
//           "clips": [ { "start": 0, "content": { "clip": "Sample/Door/Open" } } ] } ],
//       "markers": [ { "$type": "CallMarker", "time": 1, "to": "Door", "call": "SePlay", "with": "SE_door" } ] }
//
// Own kinds of tracks, clip contents and markers are classes derived from those below, and named in content.
#pragma once

#include "host/animation/CallByName.h"
#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Host {

class SceneObject;
class TimelineBehaviour;
class TimelineGraph;
class TimelinePlayer;
struct TimelineNode;

/// What a clip stands for.
class TimelineContent : public Object {
    HOST_TYPE(TimelineContent, Object)

public:
    /// Of clips that name no duration, in seconds.
    virtual double DefaultLength() const { return 0; }

    /// What the clip does while it plays; null for nothing. `owner` is the player's object.
    virtual std::shared_ptr<TimelineBehaviour> CreatePlayable(TimelineGraph& graph, SceneObject& owner);
};

/// A stretch of the time line, in seconds. Where clips of one track overlap, one fades into the other.
struct TimelineClip {
    HOST_TYPE(TimelineClip, void, HOST_FIELD(start), HOST_FIELD(duration), HOST_FIELD(clipIn), HOST_FIELD(easeIn),
              HOST_FIELD(easeOut), HOST_FIELD(displayName), HOST_FIELD(content))

    double Duration() const { return duration ? *duration : content ? content->DefaultLength() : 0; }
    double End() const { return start + Duration(); }

    double start = 0;
    std::optional<double> duration;  // else that of the content
    double clipIn = 0;               // where in the content it begins
    double easeIn = 0;               // how long it takes to come to its full weight, and to lose it
    double easeOut = 0;
    std::string displayName;
    std::shared_ptr<TimelineContent> content;
};

class TimelineTrack : public Object {
    HOST_TYPE(TimelineTrack, Object, HOST_FIELD(name), HOST_FIELD(clips), HOST_FIELD(layers))

public:
    /// Adds a clip from code.
    TimelineClip& AddClip(std::shared_ptr<TimelineContent> content, double start);

    /// The class of the contents for clips that name none. Empty when there are several to choose from.
    virtual std::string_view ContentType() const { return {}; }

    /// What mixes the clips; null for nothing. Made before the clips' own behaviours. `owner` is the player's object.
    virtual std::shared_ptr<TimelineBehaviour> CreateTrackMixer(TimelineGraph& graph, SceneObject& owner,
                                                                int inputCount);

    /// What runs after the mixers of this track and all its layers; null for nothing.
    virtual std::shared_ptr<TimelineBehaviour> CreateLayerMixer(TimelineGraph& graph, SceneObject& owner,
                                                                int inputCount);

    std::string name;  // by which players bind it to something
    std::vector<std::shared_ptr<TimelineClip>> clips;
    std::vector<std::shared_ptr<TimelineTrack>> layers;  // further tracks on the same binding

protected:
    /// A clip was added by code.
    virtual void OnCreateClip([[maybe_unused]] TimelineClip& clip) {}
};

/// Tells somebody when play passes it: all `IMarkerListener`s on the player's object, unless a class has its own way.
class TimelineMarker : public Object {
    HOST_TYPE(TimelineMarker, Object, HOST_FIELD(time))

public:
    virtual void Tell(TimelinePlayer& player, const TimelineNode& origin) const;

    double time = 0;
};

/// Calls a listed operation of what is bound to a track, or of the player's own object.
class CallMarker final : public TimelineMarker {
    HOST_TYPE(CallMarker, TimelineMarker, HOST_FIELD(to), HOST_FIELD(call))

public:
    void Tell(TimelinePlayer& player, const TimelineNode& origin) const override;

    std::string to;  // the track's name; empty for the player's object
    std::string call;
    CallArgument with;
};

class Timeline final : public Object {
    HOST_TYPE(Timeline, Object, HOST_FIELD(tracks), HOST_FIELD(markers), HOST_FIELD(length))

public:
    const std::vector<std::shared_ptr<TimelineTrack>>& Tracks() const { return tracks; }
    double Length() const;

    std::vector<std::shared_ptr<TimelineTrack>> tracks;
    std::vector<std::shared_ptr<TimelineMarker>> markers;
    std::optional<double> length;  // else up to the end of the last clip
};

}  // namespace Host
